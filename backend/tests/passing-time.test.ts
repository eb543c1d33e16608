import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { requestPro } from '../jobs/pro-requests.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { paidFor } from '../money/ledger.ts';
import { blockPro } from '../pros/blocking.ts';
import { addresses } from '../records/address.ts';
import { sharesOf } from '../records/job-pro.ts';
import { jobs } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { proRequests } from '../records/pro-request.ts';
import { findPro, prosOfAccount } from '../records/pro.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';

async function setUp(t: TestContext, email: string) {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T18:00Z') });
  const server = await start(t, { samples: true });
  const { store } = server;
  const client = await signInAs(server, email);
  const { id: account } = await client.get(`${api}/me`);
  const [home = assert.fail()] = store.list(addresses, account);
  return {
    server,
    store,
    account,
    home,
    client,
    /** Somebody of the account uses it so many days later. */
    returnAfter: async (days: number) => {
      t.mock.timers.setTime(Date.now() + days * 86_400_000);
      await (await signInAs(server, email)).get(`${api}/me`);
    },
    coming: () =>
      store
        .where(jobs, account, 'address_id', home.id)
        .filter((job) => job.date > todayAt(home))
        .sort((a, b) => a.date.localeCompare(b.date)),
  };
}

test('a plan goes on in its rhythm, with its pro, and with a search once that one is blocked', async (t) => {
  const { server, store, account, home, returnAfter, coming } = await setUp(t, 'weekly@example.com');
  const prosOf = (job = coming().at(-1) ?? assert.fail()) =>
    sharesOf(store, account, job).map((share) => findPro(store, account, share.homekeeper_id)?.name);

  const [plan = assert.fail()] = store.list(plans, account);
  for (const days of [95, 1, 7, 100]) {
    // An older data file does not tell what comes next.
    if (days === 100) store.unset(plans, account, plan.id, 'next');
    await returnAfter(days);
    const visits = store
      .where(jobs, account, 'address_id', home.id)
      .filter((job) => job.start_time === '09:30');
    const past = visits.filter((job) => job.date < todayAt(home) && prosOf(job).length);
    assert.ok(past.every(({ id: job_id }) => paidFor(store, account, { purpose: 'job', job_id })));
    const dates = visits.map(({ date }) => date).sort();
    assert.ok((dates.at(-1) ?? '') > addDays(todayAt(home), 63), `until ${dates.at(-1)}`);
    // Also while nobody used the account.
    assert.deepEqual(
      dates,
      dates.map((_, week) => addDays(dates[0] ?? '', 7 * week)),
    );
  }
  assert.ok(coming().every((job) => job.start_time === '09:30' && prosOf(job)[0] === 'Ingrid Olsen'));

  const [regular = assert.fail()] = sharesOf(store, account, coming()[0] ?? assert.fail());
  blockPro(server, account, regular.homekeeper_id);
  await returnAfter(7);
  assert.deepEqual([prosOf(), coming().at(-1)?.job_progress], [[], 'substitute_requested']);
});

test('a stay that has come near enough gets its cleaning', async (t) => {
  const { home, client, returnAfter, coming } = await setUp(t, 'home@example.com');
  await client.post(`${api}/automatic-booking-settings/create-many`, {
    address_ids: [home.id],
    automatic_booking_enabled: true,
    booking_start_time_no_earlier_than: '10:00',
    booking_end_time_no_later_than: '17:00',
    book_when_days_left_to_check_in_date_is_within: 28,
    max_days_to_perform_job_after_checkout: 0,
    bookable_service_keys: 'regular_cleaning.four_hours',
  });
  const [check_in_date, check_out_date] = ['2027-02-15', '2027-02-17'];
  await client.post(`${api}/guest-reservations`, { address_id: home.id, check_in_date, check_out_date });
  const requested = () => coming().filter((job) => job.date === check_out_date).length;
  assert.equal(requested(), 0);
  await returnAfter(20);
  assert.equal(requested(), 1);
});

test('nobody waits for a pro whose answer would come too late', async (t) => {
  const { server, store, account, home, returnAfter } = await setUp(t, 'weekly@example.com');
  const [pro = assert.fail()] = prosOfAccount(store, account);
  const { id } = requestPro(server, account, {
    address_id: home.id,
    homekeeper_id: pro.id,
    service_type_key: 'regular_cleaning.one_hour',
    request_times: [1, 2].map((days) => ({ date: addDays(todayAt(home), days), times: ['10:00'] })),
  });
  const statusAfter = async (days: number) => {
    await returnAfter(days);
    return store.get(proRequests, account, id)?.status;
  };
  assert.deepEqual([await statusAfter(2), await statusAfter(1)], ['pending', 'cancelled']);
});
