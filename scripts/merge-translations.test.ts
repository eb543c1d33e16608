import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { mergeTranslations, sortTranslations } from './merge-translations.ts';

test('the tables of all folders become two per language, with one wording for each text', () => {
  process.chdir(mkdtempSync(join(tmpdir(), 'translations-')));
  const write = (folder: string, table: object) => {
    mkdirSync(`src/${folder}`, { recursive: true });
    writeFileSync(`src/${folder}/translations.json`, JSON.stringify(table));
  };
  const save = { pt: 'Salvar', es: 'Guardar', ru: 'Сохранить', fr: 'Enregistrer', de: 'Speichern' };
  write('core', { Save: save });
  write('bills', { Save: save, Bill: { ...save, de: 'Rechnung' } });
  // The first screen fetches a question, and its routes name the page of the bills.
  writeFileSync(
    'src/main.ts',
    "import './bills/bills.routes';\nconst ask = () => import('./core/question');",
  );
  writeFileSync('src/core/question.ts', "const label = 'Save';");
  writeFileSync('src/bills/bills.routes.ts', "page('bills', () => import('./bills-page'));");
  writeFileSync('src/bills/bills-page.ts', "const title = 'Bill';");
  mergeTranslations();
  const tableOf = (name: string) => JSON.parse(readFileSync(`generated/i18n/${name}.json`, 'utf8')) as object;
  assert.deepEqual([tableOf('de'), tableOf('de-pages')], [{ Save: 'Speichern' }, { Bill: 'Rechnung' }]);

  write('job', { Save: { ...save, de: 'Sichern' } });
  assert.throws(mergeTranslations, /"Save" has two wordings \(de\), in .*bills.* and .*job/);

  write('bills', { Save: save, Paid: save, Bill: save });
  sortTranslations();
  const textsOf = (folder: string) =>
    Object.keys(JSON.parse(readFileSync(`src/${folder}/translations.json`, 'utf8')));
  assert.deepEqual(['core', 'bills', 'job'].map(textsOf), [['Save'], ['Bill', 'Paid'], []]);

  write('job', { 'Pay {name}': { pt: 'Pagar {name}', de: '{Name} bezahlen' } });
  assert.throws(mergeTranslations, /"Pay {name}" has other {values} in de,/);
});
