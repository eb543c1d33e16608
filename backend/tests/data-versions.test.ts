import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { test } from 'node:test';
import { Store } from '../store.ts';

const gap = { from: '2026-12-20T11:00', until: null };
const visit = { time: '10:00', homekeeper_ids: [50] };
const anyTimeOn = (date: string) => ({
  start_date_no_earlier_than: date,
  start_time_no_earlier_than: '09:00',
  end_date_no_later_than: date,
  end_time_no_later_than: '17:00',
});
const open = { search: 'asked_for', job_progress: 'request_waiting_reply' };
const service_type_key = 'regular_cleaning.turnover_two_and_a_half_hours';
const look = { language: 'es', theme_mode: 'light' };
const suggestion = { status: 'waiting', data: { booking_id: 5 } };

/** Each record as version 0 of a data file kept it, and what becomes of it. Their ids are their places, from 1 on. */
const records: [kind: string, before: object, after?: object][] = [
  ['user', { email: 'ana@example.com', role: 'owner' }, { email: 'ana@example.com', role: 'owner', ...look }],
  ['user', { email: 'ben@example.com', role: 'admin' }, { email: 'ben@example.com', role: 'admin', ...look }],
  ['reservation', { gap }, { dates_changed_at: '' }],
  ['booking', { reservation_id: 3 }, { free_time: gap }],
  ['booking', { reservation_id: null, plan_id: 8 }, { plan_id: 8, free_time: null }],
  ['job', { booking_id: 5, date: '2026-12-21', start_time: '10:00' }],
  ['job-pro', { job_id: 6, homekeeper_id: 50, left: null }],
  [
    'plan',
    { plan_frequency: 'every_week' },
    { plan_frequency: 'every_week', next: { days: 28, starts: [{ date: '2027-01-18', ...visit }] } },
  ],
  ['plan', { plan_frequency: 'once' }],
  ['notification', { is_read: true, user_id: 2 }, { unread_by: [] }],
  ['notification', { is_read: false }, { unread_by: [1, 2] }],
  [
    'employee',
    { employee_customer_id: 7, source_user_email: 'Ben@example.com' },
    { employee_customer_id: 7, source_user_email: 'Ben@example.com', was_invited: false, user_id: 2 },
  ],
  ['api-key', {}, { user_id: 1 }],
  ['item', {}, { counted_at: '2026-12-23T05:00:00.000Z' }],
  ['message', { job_id: 6, suggestion }, { job_id: 6, suggestion: { ...suggestion, date: '2026-12-21' } }],
  ['pro-request', {}, { replaces: [] }],
  ['pro-request', { replaces: 5 }, { replaces: [5] }],
  ['reservation-source', { last_sync_at: '2026' }, { last_sync_at: '2026', last_read_at: '2026' }],
  ['workflow-run', {}, { version_id: 0 }],
  ['answered-suggestion', {}, { until: '9999-12-31' }],
  [
    'booking',
    { plan_id: 23, ...anyTimeOn('2026-12-22'), former: { price: 9500 } },
    { plan_id: 23, ...anyTimeOn('2026-12-22'), previous_offer: { price: 9500 }, free_time: null },
  ],
  ['job', { booking_id: 21, date: '2026-12-22', requested_until: '2026-12-22T17:00', ...open }],
  [
    'plan',
    { plan_frequency: 'every_other_week' },
    { plan_frequency: 'every_other_week', next: { days: 28, starts: [anyTimeOn('2027-01-19')] } },
  ],
  ['job', { date: '2026-12-01', ...open }, { date: '2026-12-01', ...open, search: 'failed' }],
  ['pro', { is_private: true }],
  ['booking', { service_type_key, price: 9500 }, { service_type_key, price: 25000, free_time: null }],
  [
    'job',
    { booking_id: 26, is_private: true, job_progress: 'scheduled', pros_needed: 1 },
    { booking_id: 26, is_private: true, job_progress: 'scheduled', pros_needed: 2 },
  ],
  ['job-pro', { job_id: 27, homekeeper_id: 25 }, { job_id: 27, homekeeper_id: 25, rate: 9500 }],
  ['booking', { is_replaced: true }, { free_time: null }],
  ['job', { booking_id: 29, job_progress: 'scheduled' }],
  ['booking', { is_replaced: true }, { is_replaced: true, free_time: null }],
  ['auto-schedule', { has_lost_job: true }, { needs_new_look: true }],
  ['job', { booking_id: 31, job_progress: 'client_cancelled' }],
];

test('an older data file holds the records of today once it is opened, and a start that fails or is refused changes none', (t) => {
  const folder = mkdtempSync(join(tmpdir(), 'backend-'));
  t.after(() => rmSync(folder, { recursive: true }));
  const data = join(folder, 'data.sqlite');
  using file = new DatabaseSync(data);
  file.exec('CREATE TABLE records (id INTEGER PRIMARY KEY, kind TEXT, owner INTEGER, key TEXT, data TEXT)');
  const add = file.prepare('INSERT INTO records (kind, owner, data) VALUES (?, 7, ?)');
  for (const [kind, before] of records) add.run(kind, JSON.stringify(before));
  add.run('day', JSON.stringify({ ends_at: Date.parse('2026-12-24T05:00Z') }));
  for (const [name, value] of Object.entries(look)) add.run('metadata', JSON.stringify({ name, value }));
  const content = () => file.prepare('SELECT * FROM records').all();

  add.run('item', 'torn');
  const former = content();
  assert.throws(() => new Store(data), /malformed JSON/);
  assert.deepEqual(content(), former);

  file.exec("DELETE FROM records WHERE data = 'torn'");
  new Store(data).close();
  assert.deepEqual(
    content().map((row) => [row['kind'], JSON.parse(String(row['data']))]),
    records.map(([kind, before, after = before]) => [kind, after]),
  );

  file.exec('PRAGMA user_version = 1000');
  const newer = content();
  assert.throws(() => new Store(data), /newer version/);
  assert.deepEqual(content(), newer);
});
