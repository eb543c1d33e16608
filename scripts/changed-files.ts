import { execFileSync } from 'node:child_process';
import { globSync } from 'node:fs';
import { relative, resolve } from 'node:path';
import { importsOf, laterImportsOf } from './imports.mjs';

const CHECKED = /\.(ts|js|mjs|html|scss|json|md)$/;

/** What differs from the last commit, also deleted files, and the tests that the changes may break. */
export function changedFiles(): string[] {
  const git = (...command: string[]) => execFileSync('git', command, { encoding: 'utf8' }).split('\0');
  const changed = [
    ...git('diff', 'HEAD', '--name-only', '--no-renames', '--relative', '-z'),
    ...git('ls-files', '--others', '--exclude-standard', '-z'),
  ].filter((file) => CHECKED.test(file));
  // The back end's tests send requests, so each of them runs code from all over the back end.
  const folders = ['backend', 'scripts'].filter((folder) =>
    changed.some((file) => file.startsWith(`${folder}/`) && /(?<!\.test)\.(ts|mjs)$/.test(file)),
  );
  return [
    ...changed,
    ...unitTestsOf(changed),
    ...folders.flatMap((folder) => globSync(`${folder}/**/*.test.ts`)),
    ...changed.flatMap(browserTestsOf),
  ];
}

/** The unit tests that load a changed file, also through other files. */
function unitTestsOf(changed: string[]): string[] {
  const sources = globSync('src/**/*.ts').map((file) => resolve(file));
  const imports = new Map(sources.map((file) => [file, [...importsOf(file), ...laterImportsOf(file)]]));
  // A template or a style belongs to the code beside it.
  const users = new Set(changed.map((file) => resolve(file.replace(/\.(html|scss)$/, '.ts'))));
  for (const user of users) {
    for (const [file, imported] of imports) if (imported.includes(user)) users.add(file);
  }
  return [...users].filter((file) => file.endsWith('.spec.ts')).map((file) => relative('', file));
}

/** The browser tests that are named after the application's area, or after the back end's file or folder. */
function browserTestsOf(file: string): string[] {
  const [path = ''] = /^(?:src|backend\/[\w-]+)\/[\w-]+/.exec(file) ?? [];
  const [, ...names] = path.split('/');
  return names.flatMap((name) => globSync(`e2e/${name}*.spec.ts`));
}
