import assert from 'node:assert/strict';
import { test } from 'node:test';
import { addDays } from '../jobs/times.ts';
import type { Reservation } from '../records/reservation.ts';
import { sources } from '../records/source.ts';
import { guestsAt } from '../stays/guests.ts';
import { addStay } from '../stays/stays.ts';
import { start } from './client.ts';

const date = (day: number) => addDays('2027-01-01', day - 1);

const [long, now] = ['2026-12-01T08:00:00.000Z', new Date().toISOString()];
/** When each site was last read. */
const readings = [now, now, long];

/** What is told of a stay: its days in January, by which site or 0 for the host, and what else matters. */
const told = (from: number, until: number, site: number, more: Partial<Reservation> = {}) => ({
  check_in_date: date(from),
  check_out_date: date(until),
  site,
  dates_changed_at: long,
  ...more,
});

const early = { check_in_time: '14:00', check_out_time: '10:00' };
const late = { check_in_time: '16:00', check_out_time: '12:00' };
const left = { status: 'inactivated_after_check_in' } as const;

const cases: [what: string, entries: ReturnType<typeof told>[], guests: string, cleaned?: number][] = [
  ['one calendar tells each', [told(1, 5, 1), told(3, 5, 1), told(5, 8, 1)], '1-5 3-5 5-8'],
  ['of two that tell one guest the first holds', [told(1, 5, 1), told(1, 6, 2)], '1-5'],
  ['unless the host enters that they stay longer', [told(1, 5, 1), told(1, 7, 0)], '1-7'],
  ['or it runs past the next arrival', [told(1, 6, 1), told(1, 5, 2), told(5, 8, 2)], '1-5 5-8'],
  ['of their hours the widest', [told(1, 5, 1, late), told(1, 5, 2, early)], '1T14:00-5T12:00'],
  ['a site joins two guests, and another tells the second', [told(1, 9, 1), told(5, 9, 2)], '1-5 5-9'],
  ['or the first', [told(1, 9, 1), told(1, 5, 2)], '1-5 5-9'],
  [
    'who may stay longer, as one site has just told',
    [told(1, 9, 1, { dates_changed_at: now }), told(1, 5, 2)],
    '1-9',
  ],
  ['and the other was not read since', [told(1, 9, 1), told(1, 5, 3)], '1-9'],
  ['a day or two around a guest are preparation', [told(1, 9, 1), told(1, 7, 2)], '1-9'],
  ['two stays that cross each other are two guests', [told(1, 7, 1), told(4, 9, 2)], '1-7 4-9'],
  ['the first leaves early if a pro has agreed to clean then', [told(1, 7, 1), told(4, 9, 2)], '1-4 4-9', 4],
  ['or the host has entered who was there before', [told(4, 9, 1), told(1, 5, 0)], '1-5 4-9'],
  ['of whom a site may tell only the days to come', [told(4, 9, 1), told(1, 5, 2)], '1-5 5-9'],
  ['what the host enters is one guest', [told(1, 9, 0), told(5, 9, 2)], '1-9 5-9'],
  ['who left early is gone when the next comes', [told(1, 8, 1, left), told(6, 9, 1)], '1-6 6-9'],
  ['or a pro to clean', [told(1, 8, 1, left)], '1-4', 4],
  ['a stay that ended is told anew, and is longer', [told(1, 5, 1, left), told(1, 7, 1)], '1-7'],
  ['unless another site has ended it', [told(1, 5, 1, left), told(1, 7, 2)], '1-5'],
];

test('several calendars together tell which guest is at a home when', async (t) => {
  const server = await start(t);
  const { store } = server;
  const sites = readings.map((last_sync_at) => {
    const fetched = { state: 'active', guest_reservation_fetch_status: 'success', last_sync_at } as const;
    return store.create(sources, 1, { name: 'Calendar', format: 'icalendar', ...fetched }).id;
  });
  for (const [index, [what, entries, guests, cleaned]] of cases.entries()) {
    const address_id = index + 1;
    for (const { site, ...entry } of entries)
      addStay(server, 1, { address_id, source_id: sites[site - 1] ?? null, ...entry });
    const found = guestsAt(store, 1, address_id, cleaned ? [date(cleaned)] : []);
    // Without the year, the month and the hours that nobody has told.
    const short = (local: string) => local.replace(/^2027-01-0|T23:59$|T00:00$/g, '');
    const days = found.map(({ comes, leaves }) => `${short(comes)}-${short(leaves)}`);
    assert.equal(days.join(' '), guests, what);
  }
});
