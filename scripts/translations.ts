/**
 * Lists the texts of the application, by file, that have no wording in some language. With folders as arguments, it
 * looks only into these. With `--sort`, it first puts every `translations.json` in order.
 */
import { globSync, readFileSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { main } from './main.ts';
import { LANGUAGES, readTranslations, sortTranslations } from './merge-translations.ts';
import { textsOfCode, textsOfTemplate } from './shown-texts.ts';

/** Files whose texts stay English: pages for developers, document titles, and the names and letters of examples. */
const ENGLISH = [
  'src/**/*.spec.ts',
  // The onboarding routes also hold texts of their page, so these files are looked through.
  'src/!(onboarding)/**/*.routes.ts',
  'src/{index.html,main.ts,test-*.ts}',
  'src/app/{component-showcase,components-demo,device-self-test}/**',
  'src/onboarding/demo-data/**',
];

await main(() => {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: { sort: { type: 'boolean' } },
  });
  if (values.sort) sortTranslations();

  const known = readTranslations();
  const isMissing = (text: string) => LANGUAGES.some((language) => !known.get(text)?.[language]);
  const patterns = (positionals.length ? positionals : ['src']).map((folder) => `${folder}/**/*.{html,ts}`);
  const english = new Set(globSync(ENGLISH));
  let count = 0;
  for (const file of globSync(patterns).sort()) {
    if (english.has(file)) continue;
    const read = file.endsWith('.html') ? textsOfTemplate : textsOfCode;
    const missing = new Set(read(readFileSync(file, 'utf8'), file).filter(isMissing));
    if (missing.size) console.log(`\n${file}\n  ${[...missing].join('\n  ')}`);
    count += missing.size;
  }
  if (!count) return console.log('Every text has its translations.');
  throw new Error(
    `\n${count} texts lack a translation. Above one that nobody gets to see, write "// Not translated: " and why.`,
  );
});
