import { globSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';

export const LANGUAGES = ['pt', 'es', 'ru', 'fr', 'de'];

type Wording = Partial<Record<string, string>>;

/** All texts with their wording by language, gathered from the folders. A text has one wording. */
export function readTranslations(): Map<string, Wording> {
  const texts = new Map<string, Wording>();
  const owners = new Map<string, string>();
  for (const file of globSync('src/**/translations.json').sort()) {
    let entries: Record<string, Wording>;
    try {
      entries = JSON.parse(readFileSync(file, 'utf8')) as Record<string, Wording>;
    } catch (error) {
      throw new Error(`${file} can't be read: ${(error as Error).message}`);
    }
    for (const [text, wording] of Object.entries(entries)) {
      const other = texts.get(text);
      const differing = LANGUAGES.filter((language) => other && other[language] !== wording[language]);
      if (differing.length) {
        throw new Error(
          `"${text}" has two wordings (${differing.join(', ')}), in ${owners.get(text)} and ${file}`,
        );
      }
      texts.set(text, wording);
      owners.set(text, file);
    }
  }
  return texts;
}

/** Writes the table of each language, which the application loads when somebody chooses it. */
export function mergeTranslations(): void {
  const texts = readTranslations();
  mkdirSync('generated/i18n', { recursive: true });
  for (const language of LANGUAGES) {
    const table = Object.fromEntries([...texts].map(([text, wording]) => [text, wording[language]]));
    writeFileSync(`generated/i18n/${language}.json`, JSON.stringify(table));
  }
}
