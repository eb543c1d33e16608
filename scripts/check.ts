/**
 * Checks what has changed, or some folders, as `npm test` checks everything, but one step after the other, which needs
 * less memory.
 */
import { existsSync, globSync, mkdirSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { parseArgs } from 'node:util';
import { changedFiles } from './changed-files.ts';
import { check, ESLINT, NG, PLAYWRIGHT, PRETTIER, sumUp, TSC } from './checks.ts';
import { main } from './main.ts';

const USAGE = `npm run check -- [FOLDER …] [--browser] [--fix]

Without a folder, checks what has changed since the last commit: the types of everything, and the tests that run
changed code.

  FOLDER      a folder under src (schedule, core/http), with the browser tests and the back end's files and
              folders whose names begin with its name; or backend, scripts, e2e
  --browser   also builds the application and runs those browser tests
  --fix       mends format and style where that takes no thought`;

const OUTSIDE_SOURCES = ['backend', 'scripts', 'e2e'];
const NGC = 'node_modules/@angular/compiler-cli/bundles/src/bin/ngc.js';

/** The files that belong to a folder. */
function filesOf(folder: string): string[] {
  if (OUTSIDE_SOURCES.includes(folder)) return globSync(`${folder}/**/*.{ts,md}`);
  const names = [folder.replaceAll('/', '-'), basename(folder)];
  const files = globSync([
    `src/${folder}/**/*.{ts,html,scss,json}`,
    ...names.flatMap((name) => [`{backend/*,e2e,e2e/bench}/${name}*.ts`, `backend/${name}*/**/*.ts`]),
  ]);
  if (!files.length) throw new Error(`There is no folder "${folder}".\n\n${USAGE}`);
  return files;
}

/** Writes a project for only these files: the compiler then reads nothing but them and their imports. */
function project(name: 'spec' | 'node', files: string[]): string {
  const path = `.cache/tsconfig.check-${name}.json`;
  const include = [...files, ...(name === 'spec' ? ['src/test-setup.ts', 'src/**/*.d.ts'] : [])];
  mkdirSync('.cache', { recursive: true });
  writeFileSync(
    path,
    JSON.stringify({
      extends: `../tsconfig.${name}.json`,
      compilerOptions: { rootDir: '..' },
      include: include.map((file) => `../${file}`),
    }),
  );
  return path;
}

async function checkApplication(files: string[], tsconfig = project('spec', files)): Promise<void> {
  const tests = files.filter((file) => file.endsWith('.spec.ts')).map((file) => `--include=${file}`);
  const typed = await check('types', NGC, '-p', tsconfig, '--noEmit');
  if (typed && tests.length) await check('unit tests', NG, 'test', `--ts-config=${tsconfig}`, ...tests);
}

async function checkNode(files: string[], tsconfig = project('node', files)): Promise<void> {
  await check('types of back end and browser tests', TSC, '-p', tsconfig);
  const tests = files.filter((file) => file.endsWith('.test.ts'));
  if (tests.length) await check('back-end tests', '--test', '--test-concurrency=2', ...tests);
}

async function checkInBrowser(tests: string[]): Promise<void> {
  const isWeighed = tests.some((file) => file.includes('first-screen'));
  const built = await check('build', 'scripts/build.ts', ...(isWeighed ? [] : ['--quick']));
  if (!tests.length) return console.log('No browser test is named after these files or their folders.');
  if (built && (await check('browser', 'scripts/browser.ts'))) {
    await check('browser tests', PLAYWRIGHT, 'test', '--workers=1', ...tests);
  }
}

await main(async () => {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: { browser: { type: 'boolean' }, fix: { type: 'boolean' } },
  });
  const folders = positionals.map((folder) => folder.replace(/^(\.\/)?src\/|\/$/g, ''));
  const found = folders.length ? folders.flatMap(filesOf) : changedFiles();
  if (!found.length) return console.log('Nothing has changed since the last commit.');
  const all = [...new Set(found)].map((file) => file.replaceAll('\\', '/'));
  const files = all.filter((file) => existsSync(file));
  const matching = (pattern: RegExp) => files.filter((file) => pattern.test(file));
  const application = matching(/^src\/.*\.ts$/);
  const node = matching(/^(?!src\/).*\.ts$/);
  const sources = folders.map((folder) => `src/${folder}`).filter((folder) => existsSync(folder));

  // Without these limits, the compiler and the test runner each start a worker for every core.
  Object.assign(process.env, { NG_BUILD_MAX_WORKERS: '2', VITEST_MAX_WORKERS: '2' });

  if (folders.length) {
    if (application.length) await checkApplication(application);
    if (node.length) await checkNode(node);
  } else {
    // A changed type can break any file, even one that does not import it.
    const hasChanged = (pattern: RegExp) => all.some((file) => pattern.test(file));
    if (hasChanged(/^src\/.*\.(ts|html)$/)) await checkApplication(application, 'tsconfig.spec.json');
    if (hasChanged(/\.ts$/)) await checkNode(node, 'tsconfig.node.json');
    if (hasChanged(/^src\//)) sources.push('src');
  }
  if (sources.length) await check('translations', 'scripts/translations.ts', ...sources);
  const styled = matching(/\.(ts|html)$/);
  if (styled.length) await check('style', ...ESLINT, ...(values.fix ? ['--fix'] : []), ...styled);
  if (files.length) await check('format', ...PRETTIER, values.fix ? '--write' : '--check', ...files);
  if (values.browser) await checkInBrowser(matching(/^e2e\/[^/]+\.spec\.ts$/));
  sumUp();
});
