import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { mergeTranslations } from './merge-translations.ts';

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
  assert.throws(mergeTranslations, /"Save" has two wordings \(de\), in .*core.* and .*job/);
});
