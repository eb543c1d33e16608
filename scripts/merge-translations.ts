import { globSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { followFromStart, importsOf, laterImportsOf, read, templateOf } from './imports.mjs';

export const LANGUAGES = ['pt', 'es', 'ru', 'fr', 'de'];

type Wording = Partial<Record<string, string>>;

/** Folders that all others use come first, so that a text of several folders ends up in them. */
const GROUND = /^src.(core|ui-kit|shell)\b/;

function readTables(): [file: string, table: Record<string, Wording>][] {
  const files = globSync('src/**/translations.json').sort();
  files.sort((a, b) => Number(GROUND.test(b)) - Number(GROUND.test(a)));
  return files.map((file) => {
    try {
      return [file, JSON.parse(readFileSync(file, 'utf8')) as Record<string, Wording>];
    } catch (error) {
      throw new Error(`${file} can't be read: ${(error as Error).message}`);
    }
  });
}

const placesOf = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort().join();

/** All texts with their wording by language. Fails if two folders word a text differently. */
export function readTranslations(): Map<string, Wording> {
  const texts = new Map<string, Wording>();
  const owners = new Map<string, string>();
  const faults: string[] = [];
  for (const [file, table] of readTables()) {
    for (const [text, wording] of Object.entries(table)) {
      const other = texts.get(text);
      const differing = LANGUAGES.filter((language) => other && other[language] !== wording[language]);
      if (differing.length) {
        faults.push(
          `"${text}" has two wordings (${differing.join(', ')}), in ${owners.get(text)} and ${file}. ` +
            '"npm run translations -- --sort" keeps the first.',
        );
      }
      const lossy = LANGUAGES.filter((language) => placesOf(wording[language] || text) !== placesOf(text));
      if (lossy.length) faults.push(`"${text}" has other {values} in ${lossy.join(', ')}, in ${file}.`);
      texts.set(text, wording);
      owners.set(text, file);
    }
  }
  if (faults.length) throw new Error(faults.join('\n'));
  return texts;
}

/** Sorts every table, and leaves each text in the first table that has it. */
export function sortTranslations(): void {
  const seen = new Set<string>();
  const { compare } = new Intl.Collator('en');
  for (const [file, table] of readTables()) {
    const entries = Object.entries(table).filter(([text]) => !seen.has(text));
    for (const [text] of entries) seen.add(text);
    entries.sort(([a], [b]) => compare(a, b));
    writeFileSync(file, `${JSON.stringify(Object.fromEntries(entries), null, 2)}\n`);
  }
}

/**
 * The code of all that a person can see before a page other than the Overview opens: the first screen, and what it
 * fetches later. Route tables name the other pages, whose texts come with the second table.
 */
function readFirstScreen(): string {
  const files = followFromStart((file) =>
    file.endsWith('.routes.ts') ? importsOf(file) : [...importsOf(file), ...laterImportsOf(file)],
  );
  const code = [...files.keys()].map((file) => read(file) + templateOf(file));
  return [...code, read('public/assets/unsupported-version.js')]
    .join('\n')
    .replace(/\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm, '')
    .replace(/\s+/g, ' ');
}

/** Whether the code holds this text as a whole, in quotes or between tags, and not only inside a longer text. */
function stands(text: string, code: string): boolean {
  for (let at = code.indexOf(text); at >= 0; at = code.indexOf(text, at + 1)) {
    const end = at + text.length;
    if (/['"`>}] ?$/.test(code.slice(at - 2, at)) && /^ ?['"`<{]/.test(code.slice(end, end + 2))) return true;
  }
  return false;
}

/** Writes two tables for each language: one for the first screen, and one that loads with the first page. */
export function mergeTranslations(): void {
  const firstScreen = readFirstScreen();
  const { first = [], pages = [] } = Object.groupBy(readTranslations(), ([text]) =>
    stands(text, firstScreen) ? 'first' : 'pages',
  );
  mkdirSync('generated/i18n', { recursive: true });
  for (const language of LANGUAGES) {
    for (const [name, texts] of Object.entries({ [language]: first, [`${language}-pages`]: pages })) {
      const table = Object.fromEntries(texts.map(([text, wording]) => [text, wording[language]]));
      writeFileSync(`generated/i18n/${name}.json`, JSON.stringify(table));
    }
  }
}
