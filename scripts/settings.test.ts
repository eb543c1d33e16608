import assert from 'node:assert/strict';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { readSettings } from './settings.ts';

test('settings come from the file and from variables, and secrets of the local back end are drawn only once', () => {
  process.chdir(mkdtempSync(join(tmpdir(), 'settings-')));
  const local = readSettings();
  assert.ok(local.guest_password);
  assert.deepEqual(readSettings(), local);

  writeFileSync('settings.json', JSON.stringify({ api_url: 'https://api.example/', stripe_key: 'file' }));
  process.env.VESK_STRIPE_KEY = 'variable';
  process.env.VESK_PRODUCTION = 'true';
  const { api_url, stripe_key, production, guest_password } = readSettings();
  assert.deepEqual(
    [api_url, stripe_key, production, guest_password],
    ['https://api.example/', 'variable', true, ''],
  );

  writeFileSync('settings.json', JSON.stringify({ stripe_kye: '' }));
  assert.throws(readSettings, /there is no setting "stripe_kye"/);
});
