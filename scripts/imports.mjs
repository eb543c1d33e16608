/** Follows the imports of the application's files. Plain JavaScript, because the lint rules run on any Node. */
import { existsSync, readFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';

const WITH_THE_FILE = /^(?:import (?!type )(?:[^';]* from )?|export [*{][^';]* from )'([^']+)'/gm;
const WHEN_NEEDED = /\bimport\(\s*'([^']+)'/g;

/**
 * The file's text. Empty if there is no such file.
 * @param {string} file
 */
export const read = (file) => (existsSync(file) ? readFileSync(file, 'utf8') : '');

/** @param {string} file */
export const templateOf = (file) => read(file.replace(/\.ts$/, '.html'));

/**
 * The file that an import names. A package stays as it is.
 * @param {string} name
 * @param {string} importer
 */
export function locate(name, importer) {
  if (name.startsWith('~/')) return resolve('src', `${name.slice(2)}.ts`);
  return name.startsWith('.') ? resolve(dirname(importer), `${name}.ts`) : name;
}

/** @type {(pattern: RegExp) => (file: string) => string[]} */
const importsBy = (pattern) => (file) =>
  [...read(file).matchAll(pattern)].map(([, name = '']) => locate(name, file));

/** The files that load together with a file, and those that its template puts into `@defer`. */
export const importsOf = importsBy(WITH_THE_FILE);

/** The files that a file loads only when it needs them. */
export const laterImportsOf = importsBy(WHEN_NEEDED);

/**
 * All files that can be reached from the application's start, each with its imports.
 * @param {(file: string) => string[]} importsOf
 */
export function followFromStart(importsOf) {
  /** @type {Map<string, string[]>} */
  const imports = new Map([[resolve('src/main.ts'), []]]);
  for (const file of imports.keys()) {
    const found = importsOf(file);
    imports.set(file, found);
    for (const imported of found) if (!imports.has(imported)) imports.set(imported, []);
  }
  return imports;
}
