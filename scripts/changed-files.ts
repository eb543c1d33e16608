import { execFileSync } from 'node:child_process';
import { existsSync, globSync, readFileSync } from 'node:fs';
import { relative } from 'node:path';
import { locate } from './imports.mjs';

const CHECKED = /\.(ts|js|mjs|html|scss|json|md)$/;
const TEST = /\.(spec|test)\.ts$/;
const IMPORT = /\b(?:from|import\()\s*'([~.][^']+?)(?:\.ts)?'/g;

/** What differs from the last commit, the files that import it, and their tests. */
export function changedFiles(): string[] {
  const git = (...command: string[]) => execFileSync('git', command, { encoding: 'utf8' }).split('\0');
  const changed = [
    ...git('diff', 'HEAD', '--name-only', '--no-renames', '--relative', '-z'),
    ...git('ls-files', '--others', '--exclude-standard', '-z'),
  ].filter((file) => CHECKED.test(file));

  const all = globSync('{src,backend,scripts,e2e}/**/*.ts').map(withSlashes);
  const imports = new Map(all.map((file) => [file, importsOf(file)]));
  const importersOf = (imported: string[]) =>
    all.filter((file) => imports.get(file)?.some((name) => imported.includes(name)));

  const concerned = changed.flatMap((file) => {
    // A template, a style or a table belongs to the code beside it.
    const code = file.replace(/\.\w+$/, '.ts');
    const users = [code, ...importersOf([code])];
    const tests = [...importersOf(users), ...testsNamedAfter(file, all)].filter((user) => TEST.test(user));
    const isUntested = file.startsWith('backend/') && !tests.some((test) => test.startsWith('backend/'));
    return [file, ...users, ...tests, ...(isUntested ? globSync('backend/tests/*.test.ts') : [])];
  });
  return [...new Set(concerned)].filter((file) => existsSync(file));
}

/** The browser tests of the application's area, or the back-end tests that begin with the same word as the file. */
function testsNamedAfter(file: string, all: string[]): string[] {
  const beginning = file
    .replace(/^src\/([\w-]+)\/.*/, 'e2e/$1')
    .replace(/^backend\/(?:.*\/)?([a-z]+).*/, 'backend/tests/$1');
  return all.filter((test) => test.startsWith(beginning));
}

const importsOf = (file: string): string[] =>
  [...readFileSync(file, 'utf8').matchAll(IMPORT)].map(([, name = '']) =>
    withSlashes(relative('', locate(name, file))),
  );

const withSlashes = (file: string): string => file.replaceAll('\\', '/');
