/** Builds the application: its deployment settings, the table of each language, then the code. */
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, globSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { minify } from 'rolldown/utils';
import subsetFont from 'subset-font';
import packageJson from '../package.json' with { type: 'json' };
import { main } from './main.ts';
import { cutMapTiles } from './map-tiles.ts';
import { mergeTranslations } from './merge-translations.ts';
import { writeSampleFloorPlan } from './sample-floor-plan.ts';
import { readSettings } from './settings.ts';

// These two files lie in the output, so that they disappear when the output is replaced.
const KEY_FILE = 'dist/build-key.txt';
const SHRUNK_FILE = 'dist/build-shrunk.txt';
const PAGE = 'dist/index.html';
const SOURCES = [
  'src/**',
  'public/**',
  'scripts/{build,map-*,sample-*}.ts',
  'angular.json',
  'tsconfig*.json',
  'package*.json',
];

/** Writes the generated files, and returns the compiler's options besides `angular.json`. */
export async function compilerOptions(): Promise<string[]> {
  mergeTranslations();
  cutMapTiles();
  await writeSampleFloorPlan();
  const constants = { VESK_SETTINGS: readSettings(), VESK_VERSION: packageJson.version };
  return Object.entries(constants).flatMap(([name, value]) => [
    '--define',
    `${name}=${JSON.stringify(value)}`,
  ]);
}

/** Fills `dist` with the files to deploy. */
export async function build(): Promise<void> {
  await compile();
  if (existsSync(SHRUNK_FILE)) return;
  await shortenCode();
  await thinFonts();
  await splitOffLetters();
  await compress();
  writeFileSync(SHRUNK_FILE, '');
}

/** Fills `dist` with an application that runs, unless it already fits these sources and settings. */
async function compile(): Promise<void> {
  const key = sourceKey();
  if (existsSync(KEY_FILE) && readFileSync(KEY_FILE, 'utf8') === key) return;
  console.log('Building the application …');
  const options = await compilerOptions();
  const command = ['node_modules/@angular/cli/bin/ng.js', 'build', '--progress=false', ...options];
  const { status, stdout, stderr } = spawnSync(process.execPath, command, { encoding: 'utf8' });
  if (status !== 0) throw new Error(`${stdout}${stderr}\nThe application could not be built.`);
  // The compiler's warnings.
  process.stderr.write(stderr);
  completePage();
  writeFileSync(KEY_FILE, key);
}

function edit(file: string, change: (text: string) => string): void {
  writeFileSync(file, change(readFileSync(file, 'utf8')));
}

const addToHead = (tag: string) => edit(PAGE, (page) => page.replace('</head>', `${tag}</head>`));

function completePage(): void {
  const secureApp = encodeURI(decodeURI(readSettings().secure_app_url));
  edit(PAGE, (page) => page.replace(/(?<=name="secure-app" content)(="")?/, () => `="${secureApp}"`));
  // Lets the browser load the code early. Otherwise a script fetches it, because of the content security policy, and
  // scripts wait for the styles.
  const [code] = globSync('main-*.js', { cwd: 'dist' });
  if (!code) throw new Error('The build has left no code.');
  addToHead(`<link rel="modulepreload" href="${code}">`);
  edit(join('dist', code), takeOwnParts);
}

/**
 * Code that is imported on demand may still be in the main file, beside a small file that only passes it on. The first
 * screen would wait for three such files, one after the other, so the main file takes the code from itself.
 */
function takeOwnParts(code: string): string {
  return code.replace(/import\(`\.\/(chunk-[^`]+)`\)/g, (call, file: string) => {
    const handsOn = /^import\{(\S+) as (\S+)\}from("\.\/main-[^"]+");export\{\2 as (\w+)\};\s*$/;
    const [, exported, , main, name] = handsOn.exec(readFileSync(join('dist', file), 'utf8')) ?? [];
    return name ? `import(${main}).then(own=>({${name}:own.${exported}}))` : call;
  });
}

/** The compiler leaves the first screen's code 8 kB longer than necessary. */
async function shortenCode(): Promise<void> {
  await Promise.all(
    globSync('dist/*.js').map(async (file) => {
      const options = { module: true, compress: true, mangle: { toplevel: true } };
      const { code, errors } = await minify(file, readFileSync(file, 'utf8'), options);
      if (errors.length) throw new Error(`${file} could not be shortened: ${errors[0]?.message}`);
      writeFileSync(file, code);
    }),
  );
}

/** What the screens use of the font: their weights, kerning, and figures of equal width. */
const SHOWN_TYPE = { variationAxes: { wght: { min: 400, max: 700 } }, keepFeatures: ['kern', 'tnum'] };
const ALL_LETTERS = Array.from({ length: 0xd800 }, (_, code) => String.fromCharCode(code)).join('');

/** Removes from the fonts what no screen shows: half of the font data for which the first screen waits. */
async function thinFonts(): Promise<void> {
  for (const file of globSync('dist/media/*.woff2')) {
    writeFileSync(file, await subsetFont(readFileSync(file), ALL_LETTERS, SHOWN_TYPE));
  }
}

/** The letters that each language needs. The package's font files contain those of many languages. */
const LETTERS = {
  russian: { script: 'cyrillic', letters: `${lettersBetween('А', 'я')}Ёё№` },
  // Letters of Spanish, Portuguese, French and German that English does not have.
  accented: { script: 'latin', letters: `${lettersBetween('À', 'ÿ')}Œœ¡¿«»„²ªº` },
  english: { script: 'latin', letters: `${lettersBetween(' ', '~')}\u00a0°·×–—‘’“”•…` },
};

function lettersBetween(first: string, last: string): string {
  return ALL_LETTERS.slice(first.charCodeAt(0), last.charCodeAt(0) + 1);
}

/** Puts the letters of our languages into small files of their own. The package's files only load for other letters. */
async function splitOffLetters(): Promise<void> {
  const [styles] = globSync('dist/styles-*.css');
  if (!styles) throw new Error('The build has left no styles.');
  for (const [name, { script, letters }] of Object.entries(LETTERS)) {
    const [whole] = globSync(`dist/media/inter-${script}-wght-*.woff2`);
    if (!whole) throw new Error(`The build has left no ${script} font.`);
    const font = await subsetFont(readFileSync(whole), letters, SHOWN_TYPE);
    const file = `media/inter-${name}-${createHash('sha256').update(font).digest('hex').slice(0, 8)}.woff2`;
    writeFileSync(`dist/${file}`, font);
    const range = [...letters].map((letter) => `U+${letter.charCodeAt(0).toString(16)}`).join();
    // If several font rules cover a letter, browsers use the last one. So this rule comes last.
    const rule = `font-family:Inter Variable;font-display:swap;font-weight:100 900;unicode-range:${range}`;
    edit(styles, (css) => `${css}@font-face{${rule};src:url("${file}")}`);
    if (name === 'english') addToHead(`<link rel="preload" as="font" href="${file}" crossorigin>`);
  }
}

/** Compresses each file as far as possible, because a web server has no time for that. */
async function compress(): Promise<void> {
  const files = globSync(['dist/*.{js,css}', 'dist/assets/i18n/*.json']);
  await Promise.all(
    files.map(async (file) =>
      writeFileSync(`${file}.br`, await promisify(brotliCompress)(readFileSync(file))),
    ),
  );
}

function sourceKey(): string {
  const hash = createHash('sha256').update(JSON.stringify(readSettings()));
  const files = globSync(SOURCES, { withFileTypes: true }).filter((entry) => entry.isFile());
  for (const file of files.map((entry) => join(entry.parentPath, entry.name)).sort()) {
    if (!file.endsWith('.spec.ts')) hash.update(file).update(readFileSync(file));
  }
  return hash.digest('hex');
}

// `--quick` leaves out the steps that only make the files smaller.
if (import.meta.main) await main(process.argv.includes('--quick') ? compile : build);
