/*
 * Checks which cleanings stand after guests' stays, jobs and settings change. setUp builds one
 * account with one address on a server with sample data, under a mocked clock, and returns helpers
 * bound to them. A test typically changes stays or jobs through these helpers, then calls work(),
 * which runs the scheduler and lists the uncancelled jobs as sorted strings to compare. State
 * carries over within a test, so later day numbers and jobs depend on the earlier steps, and
 * moving a step changes what follows.
 */
import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { payPro } from '../bills/settling.ts';
import { createJob } from '../jobs/new-jobs.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import { replaceOldWork } from '../jobs/handing-over.ts';
import { requestPro } from '../jobs/pro-requests.ts';
import { addDays } from '../jobs/times.ts';
import { saveCard } from '../money/methods.ts';
import { acceptRequest } from '../outside/pros-asked.ts';
import { callOut } from '../outside/pros-at-work.ts';
import { createPro } from '../pros/private-pros.ts';
import { saveAutoSchedule, updateAutoSchedule, type AutoSchedule } from '../records/auto-schedule.ts';
import { bookingOf, limitsOf } from '../records/booking.ts';
import { changeJob, isCancelled, jobs, startOf, type Job } from '../records/job.ts';
import { sharesOf } from '../records/job-pro.ts';
import { notifications } from '../records/notification.ts';
import { proPriorities } from '../records/pro-priority.ts';
import { proRequests } from '../records/pro-request.ts';
import { pros } from '../records/pro.ts';
import type { Reservation } from '../records/reservation.ts';
import { cardToken } from '../samples/cards.ts';
import { autoSchedule } from '../stays/auto-schedule.ts';
import { addStay, changeStay, removeStay } from '../stays/stays.ts';
import { platform, type Stored } from '../store.ts';
import { signUp, start } from './client.ts';

const cleaning = 'regular_cleaning.two_and_a_half_hours';
/**
 * Days are written as offsets from January 4, 2027: day(5) is 2027-01-09, day(31) is February 4,
 * and a negative offset lies before the mocked present.
 */
const day = (offset: number) => addDays('2027-01-04', offset);

async function setUp(t: TestContext, setting: Partial<AutoSchedule> = {}) {
  // Only Date is mocked, so real timers and network calls go on working. It is set before the
  // server starts, and 08:00 at -08:00 is the local morning of the San Diego address in winter.
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T08:00-08:00') });
  const server = await start(t, { samples: true });
  const { store } = server;
  const owner = await signUp(server);
  const { id: account } = await owner.get('api/v1/customer/me');
  const place = {
    address1: '1 Main Street',
    city: 'San Diego',
    zip: '92101',
    add_state: 'CA',
    country_code: 'US',
  };
  const { id: address_id } = await owner.post('api/v1/customer/addresses', place);
  // The setting is spread last, so a test can override these defaults, the list of services
  // included.
  saveAutoSchedule(store, account, {
    address_id,
    automatic_booking_enabled: true,
    service_keys: [cleaning],
    ...setting,
  });
  const use = (change: Partial<AutoSchedule>) => updateAutoSchedule(store, account, address_id, change);
  // The pro comes from the sample data, stored under platform and not under the account. The 0
  // merely keeps the type a number.
  const homekeeper_id = store.list(pros, platform)[0]?.id ?? 0;
  const follow = () => autoSchedule(server, account, [address_id]);
  // This list is in the store's order, not by date. Tests that take at(-1) mean the job that was
  // added last, while work() below sorts.
  const standing = () =>
    store.where(jobs, account, 'address_id', address_id).filter((job) => !isCancelled(job));
  const hasPro = (job: Stored<Job>) => sharesOf(store, account, job).length > 0;
  saveCard(store, account, cardToken());
  return {
    server,
    account,
    owner,
    address_id,
    use,
    follow,
    standing,
    hasPro,
    // Guests arrive at 16:00 and leave at 11:00 unless told otherwise, which is why most expected
    // jobs start at 11:00 and a gap on one day lasts five hours. Two and a half hours of cleaning
    // fit into it.
    add: (from: number, until: number, more: Partial<Reservation> = {}) =>
      addStay(server, account, {
        address_id,
        check_in_date: day(from),
        check_out_date: day(until),
        check_in_time: '16:00',
        check_out_time: '11:00',
        ...more,
      }),
    // Without a time the pro agrees to the start that was requested. An undefined job is let
    // through as id 0, so that the result of a find can be passed directly.
    accept: (job: { id: number } | undefined, time?: { date: string; time: string }) =>
      acceptRequest(server, account, { job_id: job?.id ?? 0, homekeeper_id, ...time }),
    // The pro calls out, after which the job still stands but without " agreed" in work().
    lose: (job: { id: number }) => callOut(server, account, { job_id: job.id, homekeeper_id }),
    /** The host books a pro, on their own. */
    book: (date: string, time: string, service_type_key = cleaning) => {
      const work = createJob(
        server,
        account,
        { address_id, service_type_key },
        { date, time, homekeeper_ids: [homekeeper_id] },
      );
      // Nothing is handed over from an older booking, hence the empty from. This step lets the new
      // job take the place of an open cleaning.
      replaceOldWork(server, account, { from: [], to: [work] });
      return work;
    },
    // Given a job, the request names its booking under replaces; without one it asks for an
    // additional job.
    ask: (date: string, time: string, job?: Job) =>
      requestPro(server, account, {
        address_id,
        homekeeper_id,
        service_type_key: cleaning,
        request_times: [{ date, times: [time] }],
        ...(job && { replaces: [job.booking_id] }),
      }),
    // Runs the scheduler before reading. An entry looks like "2027-01-09T11:00 agreed"; with dates
    // and hours of fixed width, sorting the text sorts by time, and an open job comes before an
    // agreed one with the same start.
    work: () => {
      follow();
      return standing()
        .map((job) => `${startOf(job)}${hasPro(job) ? ' agreed' : ''}`)
        .sort();
    },
    news: () => store.list(notifications, account).map(({ title }) => title),
  };
}

test('a pro who has agreed to clean keeps the job, as long as it still lies between guests', async (t) => {
  // Three days after a check-out on day 5 reach to day 8, so the pro may choose day 7 below while
  // nobody else has come.
  const { server, account, add, accept, standing, work, news } = await setUp(t, {
    max_days_to_perform_job_after_checkout: 3,
  });
  const first = add(1, 5);
  work();
  accept(standing()[0], { date: day(7), time: '11:00' });
  // Somebody comes in between, and the pro cleans after them.
  const between = add(5, 7);
  // The agreed job on day 7 now follows the guests of days 5 to 7, so those who leave on day 5
  // need a new one.
  assert.deepEqual(work(), [`${day(5)}T11:00`, `${day(7)}T11:00 agreed`]);
  // Another calendar tells a day more, and one knows a later hour.
  add(5, 8, { source_id: 1 });
  // The entry from source 1 overlaps the same guest and must not pull the agreed job to day 8. The
  // later check-out moves its start by half an hour, from 11:00 to 11:30, and no notice about the
  // guests' times is sent.
  changeStay(server, account, between, { check_out_time: '11:30' });
  assert.deepEqual(work(), [`${day(5)}T11:00`, `${day(7)}T11:30 agreed`]);
  assert.deepEqual(
    news().filter((title) => /guests' times/.test(title)),
    [],
  );
  // A guest who cancels takes the cleaning along: its notes are not for others.
  removeStay(server, account, first);
  const stays = add(10, 12);
  assert.deepEqual(work(), [`${day(7)}T11:30 agreed`, `${day(12)}T11:00`]);
  // Who stays in place of the next guest takes the pro along, as nobody has agreed to clean after that one.
  accept(standing().find(({ date }) => date === day(12)));
  const next = add(12, 14);
  work();
  // Once the guest of days 10 to 12 stays until day 14 and the next one is gone, a single
  // departure is left on day 14. The job accepted for day 12 moves there and loses its " agreed",
  // since the pro had said yes to another day.
  changeStay(server, account, stays, { check_out_date: day(14) });
  removeStay(server, account, next);
  assert.deepEqual(work(), [`${day(7)}T11:30 agreed`, `${day(14)}T11:00`]);
  assert.match(news().at(-1) ?? '', /moves to .+ its pro is asked again/);
  // Who comes weeks later does not.
  accept(standing().find(({ date }) => date === day(14)));
  add(24, 27);
  work();
  // The guest goes to days 40 to 44, for which no cleaning is listed. The job agreed for day 14 is
  // cancelled, and it does not become the cleaning of day 27 either.
  changeStay(server, account, stays, { check_in_date: day(40), check_out_date: day(44) });
  assert.deepEqual(work(), [`${day(7)}T11:30 agreed`, `${day(27)}T11:00`]);
  assert.match(news().at(-1) ?? '', /It was cancelled/);

  // The pro cleans after the next guest, and nobody can after the first.
  add(28, 31);
  work();
  accept(standing().at(-1), { date: day(33), time: '11:00' });
  // Check-out at 11:00 and check-in at 12:00 on day 31 leave one hour for two and a half hours of
  // work. The pro's job on day 33 therefore serves the new guests, and the notice names February
  // 4, which is day 31.
  add(31, 33, { check_in_time: '12:00' });
  assert.deepEqual(work().at(-1), `${day(33)}T11:00 agreed`);
  assert.match(news().at(-1) ?? '', /no room for a job on Feb 4/);
});

test('two guests whom one calendar reports as one each get a cleaning, if another calendar reports one of them', async (t) => {
  const { server, account, owner, add, accept, standing, work } = await setUp(t);
  // Moves the clock to 08:00 on the given day and then sends a request as the owner, so that the
  // server has contact with the customer at the new time.
  const comesBack = (count: number) => {
    t.mock.timers.setTime(Date.parse(`${day(count)}T08:00-08:00`));
    return owner.get('api/v1/customer/me');
  };
  const [joins, tells] = [{ source_id: 1 }, { source_id: 2 }];
  // Source 1 tells one stay from day 1 to 8, while source 2 knows of an arrival on day 5. Together
  // they mean two guests, with cleanings on days 5 and 8.
  const both = add(1, 8, joins);
  add(5, 8, tells);
  const longer = add(10, 14, joins);
  add(10, 14, tells);
  // Some sites take nobody for a day or two before and after a guest.
  add(18, 24, joins);
  // Here the later start in source 2 must not be read as a second guest: day 20 gets no cleaning,
  // and day 24 gets one.
  add(20, 24, tells);
  work();
  accept(standing()[0]);
  // One calendar is the first to know who stays longer.
  changeStay(server, account, both, { check_out_date: day(9) });
  // Source 1 now says 10 to 17 while source 2 still says 10 to 14. At first this is one guest who
  // stays longer, so there is a job on day 17 and none on day 14.
  changeStay(server, account, longer, { check_out_date: day(17) });
  const after = (...days: number[]) => [
    `${day(5)}T11:00 agreed`,
    ...days.map((count) => `${day(count)}T11:00`),
  ];
  assert.deepEqual(work(), after(8, 17, 24));
  // The other goes on telling that somebody leaves sooner, so somebody does.
  await comesBack(5);
  // By day 5 source 2 still tells of a departure on day 14, so 10 to 14 and 14 to 17 now count as
  // two guests, and day 14 gets its cleaning as well.
  const all = after(8, 14, 17, 24);
  assert.deepEqual(work(), all);

  // Of a guest who is there, a site may tell only the days to come, by a clock that is ahead, and another may know first
  // that they stay longer.
  const present = add(26, 32, joins);
  add(26, 32, tells);
  work();
  await comesBack(29);
  // Entries that begin on day 29 or 30 lie within a stay that started on day 26, so they are not
  // new arrivals. The departure moves from day 32 to 36, and the slice drops the five earlier
  // jobs.
  add(29, 32, { source_id: 3 });
  add(30, 32, { source_id: 4 });
  changeStay(server, account, present, { check_out_date: day(36) });
  assert.deepEqual(work().slice(all.length), [`${day(36)}T11:00`]);
});

test('overlapping stays are not taken for one, unless a pro has agreed to clean between them', async (t) => {
  const { server, account, owner, add, accept, standing, work } = await setUp(t);
  for (const [from, until] of [
    [1, 5],
    [6, 10],
    [10, 15],
    [20, 27],
  ] as const)
    add(from, until, { source_id: 1 });
  // Source 1 has days 20 to 27 and source 2 has 23 to 27, so a cleaning on day 23 is requested
  // between them, and the pro accepts it with the others.
  const second = add(23, 27, { source_id: 2 });
  work();
  for (const job of standing()) accept(job);
  const agreed = work();
  // Two entries by hand, and a guest who stays longer, of which the other site has yet to hear.
  add(4, 7);
  add(9, 11);
  changeStay(server, account, second, { check_out_date: day(28) });
  // Keeps the agreed jobs that still stand at their old start and leaves out new requests. The one
  // for day 27 drops out of the list because that guest now stays until day 28.
  const after = () => work().filter((job) => agreed.includes(job));
  const all = [5, 10, 15, 23].map((count) => `${day(count)}T11:00 agreed`);
  assert.deepEqual(after(), all);
  // The same comparison is made two days on, because entries that still disagree after some time
  // can be read differently.
  t.mock.timers.setTime(Date.parse(`${day(2)}T08:00-08:00`));
  await owner.get('api/v1/customer/me');
  assert.deepEqual(after(), all);
});

test('after a late check-out there is time until 10:00pm, unless the next guests come', async (t) => {
  const { server, account, add, standing, work } = await setUp(t);
  const stay = add(1, 5);
  work();
  changeStay(server, account, stay, { check_out_time: '11:30' });
  work();
  const [request] = standing().map((job) => limitsOf(bookingOf(server.store, account, job)));
  // The window opens at the check-out and ends at 16:00 while the work fits before that hour: from
  // 11:30 it would take until 14:00.
  assert.deepEqual(request, [`${day(5)}T11:30`, `${day(5)}T16:00`]);
  changeStay(server, account, stay, { check_out_time: '15:00' });
  // From 15:00 the cleaning lasts until 17:30, which is allowed as nobody arrives on day 5. With
  // the next guests at 16:00 there is one hour left, so only their own departure on day 8 gets a
  // job.
  assert.deepEqual(work(), [`${day(5)}T15:00`]);
  add(5, 8);
  assert.deepEqual(work(), [`${day(8)}T11:00`]);
  // Of the hours that are told for that day the latest counts.
  add(1, 8, { check_out_time: '12:30' });
  assert.deepEqual(work(), [`${day(8)}T12:30`]);
});

test('a job that a host books between guests replaces a cleaning without a pro', async (t) => {
  const { server, account, add, accept, lose, book, ask, standing, work, news } = await setUp(t);
  add(1, 5);
  work();
  accept(standing()[0]);
  const early = `${day(5)}T08:00 agreed`;
  // At 08:00 the guests are still there until 11:00, and the cleaning at 11:00 has its pro, so the
  // two jobs stand side by side.
  book(day(5), '08:00');
  assert.deepEqual(work(), [early, `${day(5)}T11:00 agreed`]);
  // assert.fail throws, so the test stops here if the job is absent, and its type is no longer
  // undefined from here on.
  const automatic = standing().find(({ start_time }) => start_time === '11:00') ?? assert.fail();
  lose(automatic);
  // One pro is asked during the first search for a substitute and another request is made during
  // the second. Booking the job at 12:00 has to end both, along with the open cleaning at 11:00.
  const first = ask(day(5), '13:00');
  accept(automatic);
  lose(automatic);
  const second = ask(day(5), '13:00');
  book(day(5), '12:00');
  for (const { id } of [first, second])
    assert.equal(server.store.get(proRequests, account, id)?.status, 'cancelled');
  assert.deepEqual(work(), [early, `${day(5)}T12:00 agreed`]);
  assert.match(news().at(-1) ?? '', /search for a substitute .+ has ended/);

  // One pro is asked, and a substitute says yes first. Who keeps their own job, too, has both.
  const job = standing().find(({ start_time }) => start_time === '12:00');
  if (job) lose(job);
  // The first request names the job that it replaces and the second does not. When a substitute
  // takes that job, the first has lost its purpose and is cancelled, while the second stays
  // pending.
  const [{ id }, { id: another }] = [ask(day(5), '13:00', job), ask(day(5), '13:00')];
  accept(job);
  assert.equal(server.store.get(proRequests, account, id)?.status, 'cancelled');
  assert.equal(server.store.get(proRequests, account, another)?.status, 'pending');
  if (job) lose(job);
  // The 12:00 job was booked by the host and not requested by auto-schedule, so it stays in the
  // list without a pro beside the new one at 14:00.
  book(day(5), '14:00');
  assert.deepEqual(work(), [early, `${day(5)}T12:00`, `${day(5)}T14:00 agreed`]);
});

test("a shorter job doesn't replace the cleaning that auto-schedule requests, and a job that the customer keeps stays when another one is moved", async (t) => {
  const { owner, address_id, add, standing, work } = await setUp(t);
  add(1, 5);
  add(5, 8);
  work();
  const [first, second] = [`${day(5)}T11:00`, `${day(8)}T11:00`];
  const [kept] = standing().filter(({ date }) => date === day(5));
  const order = (date: string, time: string) => ({
    address_id,
    booking: {
      service_type_key: 'regular_cleaning.one_hour',
      preferred_start_date: date,
      preferred_start_time: time,
    },
  });
  const path = 'api/v1/customer/bookings';
  // The customer names the cleaning of day 5 as one to keep, so it remains at 11:00 next to the
  // shorter job at 12:00.
  const keep_booking_ids = [kept?.booking_id];
  const { id } = await owner.post(path, { ...order(day(5), '12:00'), keep_booking_ids });
  assert.deepEqual(work(), [first, `${day(5)}T12:00 agreed`, second]);
  // Neither this move to 14:00 nor the next one to 13:00 repeats keep_booking_ids, yet the 11:00
  // cleaning has to survive both.
  await owner.post(`${path}/${id}/reschedule`, order(day(5), '14:00'));
  assert.deepEqual(work(), [first, `${day(5)}T14:00 agreed`, second]);
  const { booking_id } = await owner.post(path, {
    ...order(day(5), '13:00'),
    reschedule_booking_id: id,
  });
  assert.deepEqual(work(), [first, `${day(5)}T13:00 agreed`, second]);
  // What comes from another day does that day's cleaning.
  await owner.post(`${path}/${booking_id}/reschedule`, order(day(8), '12:00'));
  // On day 8 the moved job takes the place of the 11:00 cleaning even though it is shorter, and
  // the kept one on day 5 is untouched.
  assert.deepEqual(work(), [first, `${day(8)}T12:00 agreed`]);
});

test('the search for a cleaning ends when the host pays a pro for it without a bill', async (t) => {
  const { server, account, address_id, add, work } = await setUp(t);
  add(1, 5);
  work();
  const rosa = createPro(server.store, account, {
    name: 'Rosa Diaz',
    email: null,
    phone: null,
    address_ids: [],
    service_type_ids: [],
  });
  // The payment describes a job of the same service at 12:00 on day 5, after the check-out. It
  // counts as that day's cleaning, with its pro, and the open request for 11:00 goes.
  payPro(server, account, rosa, {
    amount: 9000,
    address_id,
    payment_method: { type: 'default_payment_method' },
    job: { date: day(5), start_time: '12:00', service_type_key: cleaning },
  });
  assert.deepEqual(work(), [`${day(5)}T12:00 agreed`]);
});

test('a cleaning that is requested for a day with a check-out is done between the guests', async (t) => {
  const { owner, address_id, add, standing, work } = await setUp(t);
  add(0, 5, { check_in_time: '08:00' });
  add(5, 8);
  work();
  const times = { start_time_no_earlier_than: '08:00', end_time_no_later_than: '18:30' };
  // A cleaning asked for day 5 alone is narrowed to the gap from 11:00 to 16:00. A range of two
  // days or another kind of service keeps the hours as asked. At 14:00 two hours are left before
  // the check-in, less than the two and a half needed, so the hours stay as asked there too.
  const cases: [now: string, service: string, last: string, window: [from: string, until: string]][] = [
    [day(0), cleaning, day(5), ['11:00', '16:00']],
    [day(0), cleaning, day(6), ['08:00', '18:30']],
    [day(0), 'window_washing.one_hour', day(5), ['08:00', '18:30']],
    // By now there is no time for it between them.
    [`${day(5)}T14:00-08:00`, cleaning, day(5), ['08:00', '18:30']],
  ];
  for (const [now, service_type_key, last, [from, until]] of cases) {
    // A bare date parses as midnight UTC, which is 16:00 on January 3 in San Diego and still days
    // ahead of the gap. The last case gives an hour and an offset because there the time of day
    // decides.
    t.mock.timers.setTime(Date.parse(now));
    const days = { start_date_no_earlier_than: day(5), end_date_no_later_than: last };
    await owner.post('api/v1/customer/bookings', {
      address_id,
      booking: { service_type_key, ...days, ...times },
    });
    const job = standing().at(-1);
    // The start of an open request is the earliest limit and requested_until is the latest end, so
    // the pair shows the whole window.
    assert.deepEqual([job && startOf(job), job?.requested_until], [`${day(5)}T${from}`, `${last}T${until}`]);
  }
  // It takes the place of auto-schedule's.
  assert.equal(work().filter((job) => job === `${day(5)}T11:00`).length, 1);
});

test('each service of the setting is done once in the hours of the host, also two of one kind', async (t) => {
  const { add, book, use, work } = await setUp(t);
  add(1, 5);
  work();
  use({ service_keys: [cleaning, 'regular_cleaning.one_hour'] });
  const both = [`${day(5)}T11:00`, `${day(5)}T11:00`];
  // Two services of one kind give two jobs with the same start; neither may be taken for the
  // other.
  assert.deepEqual(work(), both);
  // What is booked stays good when the setting asks for more.
  use({ service_keys: ['regular_cleaning.four_hours', 'regular_cleaning.one_hour'] });
  // The booked job of two and a half hours goes on counting for the service that is now four hours
  // long, so no third job appears.
  assert.deepEqual(work(), both);
  use({ service_keys: [cleaning] });
  add(5, 8);
  // Window washing is another kind of service, so it leaves the 11:00 cleaning of day 8 in place.
  book(day(8), '12:00', 'window_washing.one_hour');
  const all = [...both, `${day(8)}T11:00`, `${day(8)}T12:00 agreed`];
  assert.deepEqual(work(), all);
  // Two hours between 14:00 and 16:00 are too few for the cleaning, so the departure on day 12
  // gets none for now. The jobs that were requested under the old hours stay.
  use({ booking_start_time_no_earlier_than: '14:00', booking_end_time_no_later_than: '16:00' });
  add(8, 12);
  assert.deepEqual(work(), all);
  // Who leaves today is cleaned up after from the next half hour on.
  use({ booking_start_time_no_earlier_than: '08:00' });
  // This guest left at 07:00 today and the clock says 08:00, so the start is 08:30. With the
  // earlier opening hour, day 12 gets its cleaning as well.
  add(-2, 0, { check_out_time: '07:00' });
  assert.deepEqual(work(), [`${day(0)}T08:30`, ...all, `${day(12)}T11:00`]);
});

test('a pro who can begin up to an hour later is not asked again', async (t) => {
  const { server, account, add, accept, book, standing, work, news } = await setUp(t);
  // From 11:00 to 12:00 the pro is kept, and to 12:30 a new yes is needed. Cleaning from 12:00
  // takes until 14:30, which collides with the pro's other job at 14:00 but not with one that ends
  // at 12:00. In the last case 14:00 plus two and a half hours is 16:30, past the next check-in,
  // so no job is left.
  const cases: [starts: string, leave: string, jobs: string[], other?: string][] = [
    ['11:00', '12:00', ['12:00 agreed']],
    ['11:00', '12:30', ['12:30']],
    ['11:00', '12:00', ['12:00', '14:00 agreed'], '14:00'],
    ['11:00', '12:00', ['11:00 agreed', '12:00 agreed'], '11:00'],
    // They were to come later anyway.
    ['13:00', '11:30', ['13:00 agreed']],
    // The next guests come at 4:00pm.
    ['13:30', '14:00', []],
  ];
  // Each case has three days to itself: index 0 uses days 0 to 3 with the departure on day 2,
  // index 1 has it on day 5. Only jobs on that day are compared, so those of the following guests
  // don't matter.
  for (const [index, [time, check_out_time, jobs, other]] of cases.entries()) {
    const last = 3 * index + 2;
    const stay = add(last - 2, last);
    add(last, last + 1);
    work();
    accept(
      standing().find(({ date }) => date === day(last)),
      { date: day(last), time },
    );
    if (other) book(day(last), other, 'window_washing.one_hour');
    changeStay(server, account, stay, { check_out_time });
    assert.deepEqual(
      work().filter((job) => job.startsWith(day(last))),
      jobs.map((job) => `${day(last)}T${job}`),
    );
  }
  // Who gets jobs unasked has this one for the later time, too.
  const stay = add(20, 22);
  work();
  accept(standing().at(-1));
  for (const { id } of server.store.list(proPriorities, account))
    server.store.update(proPriorities, account, id, { ignore_homekeeper_availability: true });
  // The shift from 11:00 to 13:00 is longer than an hour, yet the job stays agreed, because this
  // pro now gets jobs whatever their availability.
  changeStay(server, account, stay, { check_out_time: '13:00' });
  assert.equal(work().at(-1), `${day(22)}T13:00 agreed`);
  assert.match(news().at(-1) ?? '', /another time on Jan 26, 2027, and .+ does it then/);
});

test('every guest who leaves gets a cleaning, whatever happened to another guest or job on that day', async (t) => {
  const { server, account, owner, address_id, add, accept, book, standing, work } = await setUp(t);
  const skipped = add(1, 5);
  work();
  const [job = assert.fail()] = standing();
  // The host's cancelling holds for this guest: running the scheduler again requests nothing.
  cancelJob(server, account, { job_id: job.id });
  assert.deepEqual(work(), []);
  removeStay(server, account, skipped);
  const stay = add(2, 6);
  assert.deepEqual(work(), [`${day(6)}T11:00`]);
  // The new guest now leaves on the same day 5 for which the host had cancelled a job, but that
  // was for somebody else, so this departure gets its own.
  changeStay(server, account, stay, { check_out_date: day(5) });
  assert.deepEqual(work(), [`${day(5)}T11:00`]);

  add(7, 9);
  const { booking } = book(day(9), '12:00');
  assert.deepEqual(work(), [`${day(5)}T11:00`, `${day(9)}T12:00 agreed`]);
  const later = { preferred_start_date: day(11), preferred_start_time: '12:00' };
  await owner.post(`api/v1/customer/bookings/${booking.id}/reschedule`, {
    address_id,
    booking: { service_type_key: cleaning, ...later },
  });
  // The list is read with standing(), without work(), so the schedule has to catch up through the
  // owner's requests alone. Moving the booked job to day 11 left the departure on day 9 without a
  // cleaning, and it has one again.
  t.mock.timers.setTime(Date.parse(`${day(1)}T09:00-08:00`));
  await owner.get('api/v1/customer/me');
  assert.deepEqual(
    standing()
      .map(({ date }) => date)
      .sort(),
    [day(5), day(9), day(11)],
  );

  // A cleaning was moved to the next free day, on which somebody stays now.
  add(13, 16);
  work();
  accept(standing().at(-1));
  await owner.post('api/v1/customer/bookings', {
    address_id,
    reschedule_booking_id: standing().at(-1)?.booking_id,
    booking: { service_type_key: cleaning, preferred_start_date: day(17), preferred_start_time: '12:00' },
  });
  // Day 17 now lies inside a stay, so nothing may remain there. The departures on days 16 and 18
  // each have an open job.
  add(16, 18);
  assert.deepEqual(work().slice(-2), [`${day(16)}T11:00`, `${day(18)}T11:00`]);

  // One was put off until tomorrow afternoon, and in the evening somebody books for tomorrow.
  accept(
    standing().find(({ date }) => date === day(18)),
    { date: day(19), time: '15:00' },
  );
  t.mock.timers.setTime(Date.parse(`${day(18)}T19:00-08:00`));
  await owner.get('api/v1/customer/me');
  // Cleaning from 15:00 on day 19 would last until 17:30, past the check-in at 16:00. It comes
  // forward to this evening: the next half hour after 19:00 is 19:30, and two and a half hours
  // later it is 22:00, the latest end.
  add(19, 21);
  assert.deepEqual(work().slice(-2), [`${day(18)}T19:30`, `${day(21)}T11:00`]);
});

test('asking a pro to clean a day later never leaves other guests in an uncleaned home', async (t) => {
  const { server, account, owner, add, accept, ask, standing, work } = await setUp(t);
  const on = (offset: number) => standing().find(({ date }) => date === day(offset)) ?? assert.fail();
  // Asks the pro to replace one day's job with one on another day, and returns what acceptRequest
  // needs for a later yes.
  const putOff = (from: number, to: number) => ({
    request_id: ask(day(to), '13:00', on(from)).id,
    date: day(to),
    time: '13:00',
  });
  const cleanedOn = async () => {
    // One day in milliseconds. The result is read without work(), so the owner's request has to be
    // enough to bring the schedule up to date.
    t.mock.timers.tick(86_400_000);
    await owner.get('api/v1/customer/me');
    return standing()
      .map(({ date }) => date)
      .sort();
  };
  add(2, 4);
  work();
  accept(on(4));
  putOff(4, 5);
  cancelJob(server, account, { job_id: on(4).id });
  add(4, 5);
  work();
  // The pro agrees to clean after the next guests on that day.
  accept(on(5));
  // Day 4 is listed again although its job was cancelled, since the job on day 5 now comes after
  // other guests and no longer serves those who left on day 4.
  assert.deepEqual(await cleanedOn(), [4, 5].map(day));
  // They come as asked, and by now somebody is there.
  const request = putOff(5, 6);
  add(5, 8);
  work();
  // The yes would take the cleaning from day 5 to day 6, in the middle of the stay from day 5 to
  // 8. Day 5 has to be in the list all the same, and day 6 must not be.
  acceptRequest(server, account, request);
  assert.deepEqual(await cleanedOn(), [4, 5, 8].map(day));
});

test("a pro who was asked to replace a cleaning doesn't come if the guests have moved that cleaning or it was cancelled with them", async (t) => {
  const { server, account, add, accept, ask, standing, work } = await setUp(t);
  const leaving = add(2, 4);
  const next = add(4, 8);
  work();
  for (const [offset, change, left] of [
    [
      4,
      () => {
        // With this change and the next one the turnover moves from day 4 to day 3, so the agreed
        // cleaning goes along and is open again.
        changeStay(server, account, leaving, { check_out_date: day(3) });
        changeStay(server, account, next, { check_in_date: day(3) });
      },
      [`${day(3)}T11:00`, `${day(8)}T11:00`],
    ],
    [8, () => removeStay(server, account, next), [`${day(3)}T11:00`]],
  ] as const) {
    const job = standing().find(({ date }) => date === day(offset));
    accept(job);
    // The answer is prepared before the stays change, like a pro who replies to a request that has
    // since been closed. Were it accepted, a job would stand at 13:00 on the old day.
    const yes = { request_id: ask(day(offset), '13:00', job).id, date: day(offset), time: '13:00' };
    change();
    assert.deepEqual(work(), left);
    assert.throws(() => acceptRequest(server, account, yes), /already been answered/);
  }
});

test('a guest gets no cleaning if the host wants none, but guests who leave on other days do', async (t) => {
  const { add, work } = await setUp(t);
  // The host's no is given on this entry alone. The second calendar's entry for days 2 to 5 has no
  // such setting, but it is the same guest, so the no holds for it too.
  add(1, 5, { automatic_booking: { [cleaning]: false } });
  // Another calendar tells only the days to come.
  add(2, 5, { check_out_time: '12:00' });
  assert.deepEqual(work(), []);
  // This entry overlaps the first but ends on day 8, so the no for the departure on day 5 does not
  // cover it.
  add(3, 8);
  assert.deepEqual(work(), [`${day(8)}T11:00`]);
});

test("a cleaning during a stay, or a request for one, doesn't end the stay", async (t) => {
  const { server, account, add, book, work } = await setUp(t);
  // Some sites tell no more of who is there.
  add(1, 20, { status: 'inactivated_after_check_in' });
  // The job on day 8 falls inside the stay from day 1 to 20, and the cleaning after the check-out
  // on day 20 is still requested.
  book(day(8), '12:00');
  const first = [`${day(8)}T12:00 agreed`, `${day(20)}T11:00`];
  const stay = add(21, 24, { source_id: 1 });
  add(24, 29, { source_id: 2 });
  assert.deepEqual(work(), [...first, `${day(24)}T11:00`, `${day(29)}T11:00`]);
  // Days 21 to 26 and 24 to 29 now overlap. The request for day 24 has no pro and is no reason to
  // see a departure there, so it goes and day 29 remains.
  changeStay(server, account, stay, { check_out_date: day(26) });
  assert.deepEqual(work(), [...first, `${day(29)}T11:00`]);
});

test('a job that has lost its time replaces neither another request nor a cleaning that the host has cancelled', async (t) => {
  const { server, account, add, accept, book, standing, work, news } = await setUp(t);
  // Nor is it done after somebody who left before auto-schedule was on.
  add(-4, -1);
  const early = add(1, 3);
  work();
  accept(standing()[0]);
  changeStay(server, account, early, { check_in_date: day(40), check_out_date: day(43) });
  assert.deepEqual(work(), []);

  const stay = add(1, 5);
  add(7, 9);
  work();
  const next = standing().find(({ date }) => date === day(9)) ?? assert.fail();
  // The stay now runs into the one from day 7 to 9, so the job of day 5 has lost its time. Day 9
  // has a request already, and comparing the whole record shows that it was left as it was.
  changeStay(server, account, stay, { check_out_date: day(8) });
  work();
  assert.deepEqual(standing(), [next]);
  changeStay(server, account, stay, { check_out_date: day(5) });
  work();
  accept(standing().find(({ date }) => date === day(5)));
  cancelJob(server, account, { job_id: next.id });
  // The agreed job of day 5 loses its time again, but it must not move to day 9, where the host
  // has just cancelled the cleaning.
  changeStay(server, account, stay, { check_out_date: day(8) });
  assert.deepEqual(work(), []);

  book(day(10), '12:00');
  changeStay(server, account, stay, { check_out_date: day(5) });
  work();
  accept(standing().find(({ date }) => date === day(5)));
  // On day 10 the host's own job at 12:00 already does the cleaning, so the agreed one of day 5 is
  // not moved there beside it.
  changeStay(server, account, stay, { check_out_date: day(10) });
  assert.deepEqual(work(), [`${day(10)}T12:00 agreed`]);

  // Of two that have lost theirs at once, one pro is asked.
  const longer = add(11, 15);
  add(15, 17);
  work();
  // requested_until is set on the jobs that still wait for a pro, so this passes over the host's
  // booked job on day 10.
  for (const job of standing().filter(({ requested_until }) => requested_until)) accept(job);
  // Staying until day 18 swallows the departures on days 15 and 17, both with a pro. One job moves
  // to day 18 and the other is cancelled, which the last two notices tell in this order.
  changeStay(server, account, longer, { check_out_date: day(18) });
  assert.equal(work().at(-1), `${day(18)}T11:00`);
  assert.match(news().slice(-2).join(), /moves to .+ leave no room .+ cancelled/);
});

test('a cleaning moves with its guest, even if guests who leave earlier still need one', async (t) => {
  const { server, account, add, accept, use, standing, work } = await setUp(t);
  const off = { automatic_booking: { [cleaning]: false } };
  // A case gives changes to the earlier guest of days 1 to 3, the new days of the second guest,
  // and the days that then have a job. Leaving at 14:30 gives an hour and a half before 16:00, too
  // little for the cleaning.
  const cases: [before: Partial<Reservation>, from: number, until: number, jobs: number[]][] = [
    // Nobody has agreed yet to clean after the guest before.
    [{}, 3, 10, [3, 10]],
    // Nobody is to.
    [off, 3, 10, [10]],
    // Nobody can.
    [{ check_out_time: '14:30' }, 3, 10, [10]],
    [off, 13, 15, [15]],
  ];
  for (const [before, from, until, jobs] of cases) {
    const other = add(1, 3, before);
    const stay = add(3, 5);
    work();
    const job = standing().at(-1) ?? assert.fail();
    accept(job);
    changeStay(server, account, stay, { check_in_date: day(from), check_out_date: day(until) });
    assert.deepEqual(
      work(),
      jobs.map((count) => `${day(count)}T11:00`),
    );
    // The id shows that the accepted job itself was moved, and not cancelled and replaced by a new
    // one. In the first case it must not be used for the open departure on day 3.
    assert.equal(standing().find(({ id }) => id === job.id)?.date, day(until));
    // Removing both stays takes their jobs along, so the next case starts with an empty list.
    for (const entry of [other, stay]) removeStay(server, account, entry);
  }
  // What is booked follows its guest also when no other would be requested yet, or ever.
  const stay = add(1, 9);
  work();
  use({ book_when_days_left_to_check_in_date_is_within: 10 });
  // The check-in on day 11 is eleven days away, beyond the limit of ten, so no new cleaning would
  // be requested for it. The existing one moves from day 9 to 14 all the same.
  changeStay(server, account, stay, { check_in_date: day(11), check_out_date: day(14) });
  assert.deepEqual(work(), [`${day(14)}T11:00`]);
  use({ automatic_booking_enabled: false });
  add(9, 11);
  // With auto-schedule off the guest of days 9 to 11 gets nothing, while the job booked earlier
  // follows its own guest to day 24 and then back to day 12.
  for (const last of [24, 12]) {
    changeStay(server, account, stay, { check_out_date: day(last) });
    assert.deepEqual(work(), [`${day(last)}T11:00`]);
  }
});

test('a job stays where the customer has moved it, and while its pro is on the way', async (t) => {
  const { server, account, owner, address_id, add, accept, standing, work } = await setUp(t);
  const stay = add(1, 5);
  add(5, 8);
  work();
  const next = `${day(8)}T11:00`;
  accept(standing().find(({ date }) => date === day(5)));
  // At 09:00 the guests are still there until 11:00, and from 15:00 the work runs past the
  // check-in at 16:00. The scheduler leaves both alone because the customer chose them.
  for (const preferred_start_time of ['09:00', '15:00']) {
    const job = standing().find(({ date }) => date === day(5));
    const booking = { service_type_key: cleaning, preferred_start_date: day(5), preferred_start_time };
    await owner.post(`api/v1/customer/bookings/${job?.booking_id}/reschedule`, { address_id, booking });
    assert.deepEqual(work(), [`${day(5)}T${preferred_start_time} agreed`, next]);
  }
  const job = standing().find(({ date }) => date === day(5)) ?? assert.fail();
  // Once the pro is on the way, the earlier check-out on day 4 no longer moves the job from day 5.
  changeJob(server.store, account, job.id, { job_progress: 'on_the_way' });
  changeStay(server, account, stay, { check_out_date: day(4) });
  assert.ok(work().includes(`${day(5)}T15:00 agreed`));
});

test('moving a whole plan neither takes a cleaning from later guests nor brings a cancelled one back', async (t) => {
  const { owner, address_id, add, standing, work } = await setUp(t);
  const api = 'api/v1/customer/plans';
  const weekly = (first: number) => ({
    address_id,
    frequency: 'every_week',
    service_type_key: cleaning,
    dates: [{ date: day(first), time: '12:00', homekeeper_ids: [] }],
  });
  add(1, 5);
  work();
  const reschedule_booking_id = standing()[0]?.booking_id;
  // The plan's first visit takes the place of the cleaning requested for day 5, and the whole plan
  // is then moved to begin on day 6.
  const first = await owner.post(api, { ...weekly(5), reschedule_booking_id });
  const next = await owner.post(`${api}/${first.id}/reschedule`, weekly(6));
  add(5, 7);
  // Day 6 lies within the stay from day 5 to 7, so that visit is gone and the plan goes on with
  // day 13, a week later. Both departures have cleanings of their own.
  assert.deepEqual(work().slice(0, 3), [`${day(5)}T11:00`, `${day(7)}T11:00`, `${day(13)}T12:00 agreed`]);
  await owner.post(`${api}/${next.id}/reschedule`, weekly(20));
  assert.deepEqual(work().slice(0, 2), [`${day(7)}T11:00`, `${day(20)}T12:00 agreed`]);
});

test('through a season of changes each guest leaves one cleaning', async (t) => {
  const { server, account, add, accept, lose, hasPro, standing, follow } = await setUp(t);
  // A fixed seed makes the same changes in each run, so a failing step can be repeated.
  let seed = 7;
  // A multiplicative generator: the product stays below 2^53 and is therefore exact, and a seed
  // that starts above 0 never becomes 0. The first draw is 7 * 16807 = 117649, which leaves 0 when
  // divided by 7, so the first step adds a guest.
  const any = (count: number) => (seed = (seed * 16807) % 2147483647) % count;
  const guests: { from: number; until: number; stay: Stored<Reservation> }[] = [];
  // Two stays may touch, as one guest can arrive on the day another leaves. The guest passed as
  // but is skipped, so that a stay isn't in its own way when it is lengthened.
  const isFree = (from: number, until: number, but?: object) =>
    guests.every((guest) => guest === but || until <= guest.from || guest.until <= from);
  for (let step = 0; step < 250; step++) {
    // The || 1 avoids a remainder by zero while there are no guests. An index past the end gives
    // undefined, and the step then changes nothing but is still checked.
    const [act, from, guest, job] = [
      any(7),
      1 + any(25),
      guests[any(guests.length || 1)],
      standing()[any(9)],
    ];
    const until = from + 1 + any(4);
    if (act < 3 && isFree(from, until)) guests.push({ from, until, stay: add(from, until) });
    else if (act === 3 && guest)
      removeStay(server, account, guests.splice(guests.indexOf(guest), 1)[0]!.stay);
    else if (act === 4 && guest && isFree(guest.from, guest.until + 1, guest)) {
      // The model and the stored stay are changed together. The copy in guest.stay is renewed by
      // hand, so that later steps pass on the present check-out date.
      guest.until++;
      changeStay(server, account, guest.stay, { check_out_date: day(guest.until) });
      guest.stay = { ...guest.stay, check_out_date: day(guest.until) };
    } else if (act === 5 && job?.requested_until) accept(job);
    else if (act === 6 && job && hasPro(job)) lose(job);
    follow();
    // Sorted lists of equal length catch a missing cleaning as well as a second one. As stays
    // don't overlap and last at least a night, no two guests leave on the same day, and the five
    // hours before a check-in always leave room for the work.
    assert.deepEqual(
      standing()
        .map(({ date }) => date)
        .sort(),
      guests.map((guest) => day(guest.until)).sort(),
      `step ${step}`,
    );
  }
});
