import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { mergeTranslations, sortTranslations } from './merge-translations.ts';

test('the tables of all folders become one per language, with one wording for each text', () => {
  process.chdir(mkdtempSync(join(tmpdir(), 'translations-')));
  const write = (folder: string, table: object) => {
    mkdirSync(`src/${folder}`, { recursive: true });
    writeFileSync(`src/${folder}/translations.json`, JSON.stringify(table));
  };
  const save = { pt: 'Salvar', es: 'Guardar', ru: 'Сохранить', fr: 'Enregistrer', de: 'Speichern' };
  write('core', { Save: save });
  write('bills', { Save: save, Bill: { ...save, de: 'Rechnung' } });
  mergeTranslations();
  assert.deepEqual(JSON.parse(readFileSync('generated/i18n/de.json', 'utf8')), {
    Save: 'Speichern',
    Bill: 'Rechnung',
  });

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
