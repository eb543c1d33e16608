import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { test, type TestContext } from 'node:test';
import { acceptProposal } from '../bills/proposals.ts';
import { createPlan } from '../jobs/new-plans.ts';
import { requestPro } from '../jobs/pro-requests.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { paidFor } from '../money/ledger.ts';
import { saveCard } from '../money/methods.ts';
import { publishFeed } from '../outside/calendar-feeds.ts';
import { addReservation } from '../outside/guests.ts';
import { acceptRequest } from '../outside/pros-asked.ts';
import { sendProposal } from '../outside/pros.ts';
import { blockPro } from '../pros/blocking.ts';
import { categoryNamed } from '../inventory/catalogue.ts';
import { addresses } from '../records/address.ts';
import { saveAutoSchedule } from '../records/auto-schedule.ts';
import { bookings } from '../records/booking.ts';
import { credits, debits } from '../records/credit.ts';
import { items } from '../records/item.ts';
import { sharesOf } from '../records/job-pro.ts';
import { isCancelled, jobs } from '../records/job.ts';
import { notifications } from '../records/notification.ts';
import { proRequests, type ProRequest } from '../records/pro-request.ts';
import { findPro, prosOfAccount } from '../records/pro.ts';
import { reservations } from '../records/reservation.ts';
import { sourceType } from '../records/source-type.ts';
import { cardToken } from '../samples/cards.ts';
import { startServer } from '../server.ts';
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
    connect: (name: string, url: string) =>
      client.post(`${api}/guest-reservation-sources`, {
        guest_reservation_source_type_id: sourceType(name, 'icalendar').id,
        data: { address_id: home.id, url },
      }),
    cleanAfterStays: () =>
      client.post(`${api}/automatic-booking-settings/create-many`, {
        address_ids: [home.id],
        automatic_booking_enabled: true,
        booking_start_time_no_earlier_than: '10:00',
        booking_end_time_no_later_than: '17:00',
        book_when_days_left_to_check_in_date_is_within: 28,
        max_days_to_perform_job_after_checkout: 0,
        bookable_service_keys: 'regular_cleaning.four_hours',
      }),
    coming: () =>
      store
        .where(jobs, account, 'address_id', home.id)
        .filter((job) => job.date > todayAt(home))
        .sort((a, b) => a.date.localeCompare(b.date)),
  };
}

test('a plan goes on in its rhythm and with its pro, or with a search once that pro is blocked', async (t) => {
  const { server, store, account, home, returnAfter, coming } = await setUp(t, 'weekly@example.com');
  const prosOf = (job = coming().at(-1) ?? assert.fail()) =>
    sharesOf(store, account, job).map((share) => findPro(store, account, share.homekeeper_id)?.name);

  for (const days of [95, 1, 7, 100]) {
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

test('a plan with a private pro keeps its price, whatever the pro asks for new work', async (t) => {
  const { server, store, account, home, returnAfter, coming } = await setUp(t, 'home@example.com');
  const { id: homekeeper_id } =
    prosOfAccount(store, account).find(({ is_private }) => is_private) ?? assert.fail();
  const service_type_key = 'regular_cleaning.two_and_a_half_hours';
  const work = { address_id: home.id, service_type_key };
  const start = { date: addDays(todayAt(home), 9), time: '18:30', homekeeper_ids: [homekeeper_id] };
  createPlan(server, account, work, { frequency: 'every_week', starts: [start] });
  const offer = { homekeeper_id, address_ids: [home.id], service_type_key, price: 24_000 };
  const words = { service_name: 'spring cleaning', description: '' };
  acceptProposal(store, sendProposal(server, account, { ...offer, ...words }));

  await returnAfter(100);
  const visits = coming().filter(({ start_time }) => start_time === '18:30');
  const rates = visits.flatMap((job) => sharesOf(store, account, job).map(({ rate }) => rate));
  assert.deepEqual([rates.length > 9, new Set(rates)], [true, new Set([9500])]);
});

test('a stay gets its cleaning once it is near enough', async (t) => {
  const { home, client, returnAfter, cleanAfterStays, coming } = await setUp(t, 'home@example.com');
  await cleanAfterStays();
  const [check_in_date, check_out_date] = ['2027-02-15', '2027-02-17'];
  await client.post(`${api}/guest-reservations`, { address_id: home.id, check_in_date, check_out_date });
  const requested = () => coming().filter((job) => job.date === check_out_date).length;
  assert.equal(requested(), 0);
  await returnAfter(20);
  assert.equal(requested(), 1);
});

test('nobody waits for an answer that would come too late, and a plan goes on while a pro is asked to take it over', async (t) => {
  const { server, store, account, home, returnAfter, coming } = await setUp(t, 'weekly@example.com');
  const [pro = assert.fail()] = prosOfAccount(store, account);
  const visits = coming().filter(({ start_time }) => start_time === '09:30');
  // The first has lost its pro.
  const [lost = 0, done = 0, ...later] = visits.map(({ booking_id }) => booking_id);
  const replaced_plan_id = store.get(bookings, account, done)?.plan_id;
  const ask = (days: number[], more: Partial<ProRequest> = {}) =>
    requestPro(server, account, {
      address_id: home.id,
      homekeeper_id: pro.id,
      service_type_key: 'regular_cleaning.one_hour',
      request_times: days.map((day) => ({ date: addDays(todayAt(home), day), times: ['10:00'] })),
      ...more,
    });
  const forPlan = { replaces: [lost, done, ...later], replaced_plan_id };
  const asked = [
    ask([1, 2]),
    ask([16], { replaces: [lost] }),
    ask([16], { replaces: [done] }),
    ask([16], forPlan),
  ];
  const openAfter = async (days: number) => {
    await returnAfter(days);
    return asked.map(({ id }) => store.get(proRequests, account, id)?.status === 'pending');
  };
  assert.deepEqual(await openAfter(2), [true, true, true, true]);
  assert.deepEqual(await openAfter(1), [false, true, true, true]);
  assert.deepEqual(await openAfter(8), [false, true, false, true]);

  acceptRequest(server, account, {
    request_id: asked[3]?.id ?? 0,
    date: addDays(todayAt(home), 5),
    time: '10:00',
  });
  const hasSuccessor = [done, ...later].map((id) => !!store.get(bookings, account, id)?.successor_id);
  assert.deepEqual(hasSuccessor, [false, ...later.map(() => true)]);
});

test('the host hears once of a calendar that fails, which is tried each day; one that is suddenly empty is read twice', async (t) => {
  const { server, store, account, connect, returnAfter } = await setUp(t, 'home@example.com');
  const guests = [{ uid: 'a', check_in_date: '2027-02-15', check_out_date: '2027-02-17' }];
  await connect('Airbnb', publishFeed(server, 'house', guests));
  const dayLater = async (feed: Parameters<typeof publishFeed>[2]) => {
    publishFeed(server, 'house', feed);
    await returnAfter(1);
    const told = store.list(notifications, account).filter(({ title }) => title.includes('could not read'));
    return [store.list(reservations, account).at(-1)?.status, told.length];
  };
  const failing = [
    await dayLater('Oops'),
    await dayLater('Oops'),
    await dayLater('Oops'),
    await dayLater('Oops'),
  ];
  assert.deepEqual(
    failing,
    [0, 0, 1, 1].map((told) => ['active', told]),
  );
  // One that works in between begins anew.
  for (const feed of [[], guests, []]) assert.deepEqual(await dayLater(feed), ['active', 1]);
  assert.deepEqual(await dayLater([]), ['inactive', 1]);
});

test('a guest who is there stays one guest, even if a calendar reports only the remaining days, each day as a new stay', async (t) => {
  const { server, store, account, home, connect, returnAfter } = await setUp(t, 'home@example.com');
  // Guests come later than the calendar is read.
  saveAutoSchedule(store, account, { address_id: home.id, booking_end_time_no_later_than: '23:00' });
  const publish = (check_in_date: string, check_out_date = '2027-01-09', name = 'house') =>
    publishFeed(server, name, [{ uid: `${name} ${check_in_date}`, check_in_date, check_out_date }]);
  await connect('Airbnb', publish('2027-01-05'));
  // In the evening of their first day some are a day ahead.
  for (const [day, later] of [
    ['2027-01-06', 1.5],
    ['2027-01-07', 1.5],
    ['2027-01-08', 1],
  ] as const) {
    publish(day);
    await returnAfter(later);
  }
  const stays = () =>
    store
      .list(reservations, account)
      .filter(({ source_id }) => source_id)
      .map((stay) => [stay.check_in_date, stay.check_out_date, stay.status]);
  const first = ['2027-01-05', '2027-01-09', 'active'];
  assert.deepEqual(stays(), [first]);

  // Where past days are told too, somebody else has come.
  publish('2027-01-10', '2027-01-16');
  await returnAfter(4);
  publish('2027-01-13', '2027-01-16');
  await returnAfter(1);
  assert.deepEqual(stays(), [
    first,
    ['2027-01-10', '2027-01-16', 'inactivated_after_check_in'],
    ['2027-01-13', '2027-01-16', 'active'],
  ]);

  // A second calendar, connected while they are there, doesn't tell when they have come.
  await returnAfter(1);
  await connect('Vrbo', publish('2027-01-14', '2027-01-16', 'other'));
  assert.deepEqual(stays().at(-1), ['2027-01-13', '2027-01-16', 'active']);

  // In the morning no site is ahead: who is told for tomorrow comes in place of who has left.
  publish('2027-01-19', '2027-01-24');
  await returnAfter(5);
  publish('2027-01-21', '2027-01-24');
  await returnAfter(1);
  assert.deepEqual(stays().at(-1), ['2027-01-21', '2027-01-24', 'active']);
});

test("a second calendar can shorten a stay at once, but no longer counts once it can't be read", async (t) => {
  const { server, store, account, home, connect, returnAfter, cleanAfterStays } = await setUp(
    t,
    'home@example.com',
  );
  await cleanAfterStays();
  const publish = (name: string, ...stays: string[][]) =>
    publishFeed(
      server,
      name,
      stays.map(([from = '', until = '']) => ({
        uid: `${name}-${from}`,
        check_in_date: `2027-01-${from}`,
        check_out_date: `2027-01-${until}`,
      })),
    );
  const cleaned = () =>
    store
      .where(jobs, account, 'address_id', home.id)
      .filter((job) => job.service_type_key === 'regular_cleaning.four_hours' && !isCancelled(job))
      .map(({ date }) => date.slice(8))
      .sort();
  await connect('Airbnb', publish('joins', ['06', '16'], ['18', '22']));
  await connect('Vrbo', publish('tells', ['06', '11'], ['18', '22']));
  assert.deepEqual(cleaned(), ['11', '16', '22']);
  publishFeed(server, 'tells', 'gone');
  publish('joins', ['06', '16'], ['18', '27']);
  for (let count = 0; count < 4; count++) await returnAfter(1);
  assert.deepEqual(cleaned(), ['11', '16', '27']);
});

test('what a guest uses is taken off the counts once, but not off later counts', async (t) => {
  const { server, store, account, home, client, returnAfter } = await setUp(t, 'home@example.com');
  const add = (): Promise<{ id: number }> =>
    client.post(`${api}/room-objects/create-many`, {
      address_id: home.id,
      category_id: categoryNamed('Toilet Paper').id,
      current_quantity: 10,
      inventory_settings: { strategies: [{ type: 'auto', amount_per_reservation: 4 }] },
    });
  const kept = [await add(), await add()];
  await returnAfter(1);
  // The guests have left this morning, and their calendars are read in the afternoon.
  await client.put(`${api}/room-objects/${kept[1]?.id}`, { current_quantity: 10 });
  kept.push(await add());
  const stay = { address_id: home.id, check_in_date: '2027-01-03', check_out_date: '2027-01-05' };
  for (const check_out_time of ['08:00', '09:00'])
    addReservation(server, account, { ...stay, check_out_time });
  await returnAfter(1);
  assert.deepEqual(
    kept.map(({ id }) => store.get(items, account, id)?.current_quantity),
    [6, 10, 10],
  );
});

test('an older data file goes on from the day on which it was last used', async (t) => {
  const folder = mkdtempSync(join(tmpdir(), 'backend-'));
  t.after(() => rmSync(folder, { recursive: true }));
  const data = join(folder, 'data.sqlite');
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T18:00Z') });
  const former = await startServer({ samples: true, data });
  const client = await signInAs(former, 'weekly@example.com');
  const { id: account } = await client.get(`${api}/me`);
  await former.close();
  {
    using file = new DatabaseSync(data);
    file.exec('PRAGMA user_version = 0; DROP INDEX records_by_due; ALTER TABLE records DROP COLUMN due');
    file
      .prepare("INSERT INTO records (kind, owner, data) VALUES ('day', ?, ?)")
      .run(account, JSON.stringify({ ends_at: Date.parse('2027-01-05T08:00Z') }));
  }

  t.mock.timers.setTime(Date.parse('2027-04-14T18:00Z'));
  const { store } = await start(t, { data });
  const visits = store
    .list(jobs, account)
    .filter((job) => job.start_time === '09:30' && '2027-01-07' < job.date && job.date < '2027-04-14');
  assert.equal(visits.length, 13);
  for (const { id, date } of visits) {
    const paid = store.where(debits, account, 'job_id', id).map(({ created_at }) => created_at.slice(0, 10));
    assert.deepEqual(paid, [date]);
  }
});

test('a person who has invited a newcomer gets their gift, even if the newcomer never comes back', async (t) => {
  const { server, store, account, client, home, returnAfter } = await setUp(t, 'weekly@example.com');
  const newcomer = await signInAs(server, 'realtor@example.com');
  const [{ id: address_id }] = await newcomer.get(`${api}/addresses`);
  const { referral_code } = (await client.get(`${api}/me`)).customer_account;
  await newcomer.post(`${api}/billing/gift/redeem`, { gift_code: referral_code });
  saveCard(store, (await newcomer.get(`${api}/me`)).customer_account.id, cardToken());
  const [service_type_key, from] = ['regular_cleaning.two_and_a_half_hours', addDays(todayAt(home), 3)];
  const search = `address_id=${address_id}&frequency=once&start_date=${from}&end_date=${addDays(from, 3)}`;
  const { available_times } = await newcomer.get(
    `api/v1/calendar/available-times-for-range?${search}&filter=all&service_type_key=${service_type_key}`,
  );
  const [{ date, times }] = available_times;
  const booking = { service_type_key, preferred_start_date: date, preferred_start_time: times[0].time };
  await newcomer.post(`${api}/bookings`, {
    address_id,
    booking,
    homekeeper_ids: times[0].hk_ids.slice(0, 1),
  });

  const thanks = () =>
    store.list(credits, account).filter(({ label }) => label.startsWith('gift for')).length;
  const after = [];
  for (const days of [2, 6, 2]) {
    await returnAfter(days);
    after.push(thanks());
  }
  assert.deepEqual(after, [0, 1, 1]);
});
