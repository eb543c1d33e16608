import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { reportNoShow } from '../feedback/no-show.ts';
import { assignPro } from '../jobs/assignment.ts';
import { acceptBid } from '../jobs/bids.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import { requestAgain } from '../jobs/new-jobs.ts';
import { createPlan } from '../jobs/new-plans.ts';
import { chargeJob } from '../jobs/payment.ts';
import { requestPro } from '../jobs/pro-requests.ts';
import { startSearch } from '../jobs/search.ts';
import { paidFor } from '../money/ledger.ts';
import { addReservation } from '../outside/guests.ts';
import { acceptRequest, counterRequest, declineJob, sendQuote } from '../outside/pros-asked.ts';
import { callOut, completeJob, reportNoAccess, reportProgress } from '../outside/pros-at-work.ts';
import { addToList, openList } from '../pros/lists.ts';
import { accounts } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { saveAutoSchedule } from '../records/auto-schedule.ts';
import { windowOf } from '../records/booking.ts';
import { jobOfBooking, jobs } from '../records/job.ts';
import { proPriorities } from '../records/pro-priority.ts';
import { pros } from '../records/pro.ts';
import { stepsOf } from '../records/search-step.ts';
import { Place } from '../samples/place.ts';
import { addSamples } from '../samples/samples.ts';
import { changeStay } from '../stays/stays.ts';
import { platform, Store } from '../store.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';
const cleaning = 'regular_cleaning.two_and_a_half_hours';

const template = new Store(':memory:');
await addSamples(template);

/** The rental account of the samples, with one more property at which nothing happens yet. */
async function setUp(t: TestContext) {
  const server = await start(t, { template });
  const { store } = server;
  const owner = await signInAs(server, 'rental@example.com');
  const { id: account } = await owner.get(`${api}/me`);
  const [model] = store.list(addresses, account);
  assert.ok(model);
  const place = new Place(server, account, store.create(addresses, account, { ...model, id: undefined }));
  const address_id = place.property.id;
  const pro = (name: string) =>
    store.list(pros, account).find(({ first_name }) => first_name === name) ?? assert.fail(name);
  const calendar = async (filter = `&filters[address_ids]=${address_id}`) => {
    const days = await owner.get(
      `${api}/calendar-view?calendar_start_date=${place.day(-14)}&calendar_end_date=${place.day(100)}${filter}`,
    );
    const all = (list: string) => days.flatMap((day: Record<string, unknown>) => day[list]);
    return { jobs: all('jobs'), requests: all('availability_requests') };
  };
  return {
    server,
    owner,
    account,
    place,
    address_id,
    pro,
    calendar,
    paid: ({ job }: { job: { id: number } }) =>
      (['job', 'cancellation_fee'] as const).map((purpose) =>
        paidFor(store, account, { purpose, job_id: job.id }),
      ),
    progress: async (): Promise<string[]> => pluck((await calendar()).jobs, 'job_progress'),
    cards: (property = address_id) => owner.get(`${api}/addresses/${property}/cards/list`),
    details: ({ booking }: { booking: { id: number } }) => owner.get(`${api}/booking-details/${booking.id}`),
    status: async (method: string, path: string, body = {}) =>
      (await owner.send(method, `${api}/${path}`, body)).status,
  };
}

const pluck = <T>(list: Record<string, T>[], field: string) => list.map((item) => item[field] as T);

test('the samples show every state of a job and every card, and all views of a job agree', async (t) => {
  const { server, owner, account, calendar, cards } = await setUp(t);
  const work = (await calendar('')).jobs;
  const shown = (await Promise.all(server.store.ids(addresses, account).map((id) => cards(id)))).flat();
  const data = shown.map((card) => card.template_data);
  const seen = new Set([
    ...pluck(work, 'job_progress'),
    ...work.map((job: { potential_homekeeper?: { status: string } }) => job.potential_homekeeper?.status),
    ...pluck(shown, 'template'),
    ...['scenario_name', 'scenario_type', 'request_type', 'job_request_status'].flatMap((field) =>
      pluck(data, field),
    ),
  ]);
  const expected =
    `scheduled checked_in on_the_way arrived_at_home in_progress having_issues completed client_cancelled
    homekeeper_cancelled request_cancelled request_waiting_reply substitute_requested request_failed homekeeper_call_out
    homekeeper_no_show accepted_by_customer accepted_by_both declined_by_homekeeper
    cleaning job_request pending_availability_request guest_reservations feedback address_alerts
    hk_initiated_no_access hk_confirmed_no_access hk_reported_client_cancellation customer_reported_hk_no_showed
    unassigned manual_request pending countered failed`.split(/\s+/);
  assert.deepEqual(
    expected.filter((state) => !seen.has(state)),
    [],
  );

  for (const { updates = [] } of data) {
    for (const { id } of updates)
      assert.ok((await owner.get(`${api}/cleaning-updates/${id}/page`)).buttons.length);
  }
  const examples = new Map(work.map((job: { job_progress: string }) => [job.job_progress, job]));
  for (const job of examples.values() as Iterable<(typeof work)[number]>) {
    const { current_job } = (await owner.get(`${api}/booking-details/${job.booking.id}`)).booking;
    const detail = await owner.get(`api/v1/me/jobs/cards/${job.id}`);
    for (const view of [current_job, detail.job]) {
      assert.deepEqual(
        [view.id, view.job_progress, view.start_time],
        [job.id, job.job_progress, job.start_time],
      );
    }
  }
});

test("only a marketplace job with a pro finishes by the clock, and a pro who can't get in is more urgent than its rating", async (t) => {
  const { server, account, place, pro, progress, cards } = await setUp(t);
  const { job } = place.book(cleaning, -3, '10:00', [pro('Nina')]);
  place.book(cleaning, -2, '10:00', [pro('Rosa')]);
  place.book(cleaning, -1, '10:00', []);
  assert.deepEqual(await progress(), ['completed', 'scheduled', 'scheduled']);
  assert.deepEqual(pluck(await cards(), 'id'), [`feedback-${job.id}`]);

  const { job: locked } = place.bookIn(-10, cleaning, [pro('Omar')]);
  reportNoAccess(server, account, { job_id: locked.id });
  assert.deepEqual(pluck(await cards(), 'id'), [`cleaning-${locked.id}`, `feedback-${job.id}`]);
});

test('cancelling a booking ends its job, and cancelling a plan ends its coming jobs', async (t) => {
  const { server, account, owner, place, address_id, pro, progress, cards, status } = await setUp(t);
  const starts = [{ date: place.day(-7), time: '00:00', homekeeper_ids: [pro('Rosa').id] }];
  const [done, next, last] = createPlan(
    server,
    account,
    { address_id, service_type_key: cleaning },
    { frequency: 'every_four_weeks', starts },
  );
  completeJob(server, account, { job_id: done.job.id });

  const cancel = (work = done) => status('POST', `bookings/${work.booking.id}/cancel`);
  assert.deepEqual([await cancel(done), await cancel(next), await cancel(next)], [422, 200, 200]);
  assert.deepEqual(await progress(), ['completed', 'client_cancelled', 'scheduled']);
  assert.deepEqual(pluck(await cards(), 'id'), [`cleaning-${last?.job.id}`]);

  await owner.post(`${api}/plans/${done.booking.plan_id}/cancel`);
  assert.deepEqual(await progress(), ['completed', 'client_cancelled', 'client_cancelled']);
  assert.deepEqual((await owner.get(`${api}/addresses/${address_id}?includes=plans`)).plans, []);
});

test("a pro's proposal is booked once, at a proposed time, under its own property", async (t) => {
  const { server, account, place, address_id, pro, calendar, status } = await setUp(t);
  const asked = { date: place.day(2), time: '09:00' };
  const proposed = { date: place.day(3), time: '14:00' };
  const { id } = requestPro(server, account, {
    address_id,
    homekeeper_id: pro('Rosa').id,
    service_type_key: cleaning,
    frequency: 'every_four_weeks',
    request_times: [{ date: asked.date, times: [asked.time] }],
  });
  const path = (property = address_id) => `addresses/${property}/availability-requests/${id}`;
  assert.equal(await status('PUT', `${path()}/accept`, asked), 422);

  counterRequest(server, account, {
    request_id: id,
    request_times: [{ date: proposed.date, times: [proposed.time] }],
  });
  assert.deepEqual(pluck((await calendar()).requests, 'initiated_by'), ['homekeeper']);
  const [elsewhere] = server.store.ids(addresses, account);
  assert.equal(await status('PUT', `${path()}/accept`, asked), 422);
  assert.equal(await status('PUT', `${path(elsewhere)}/accept`, proposed), 422);
  assert.equal(await status('DELETE', path(elsewhere)), 422);

  // Rosa gets other work at that time, which is then cancelled.
  const other = place.book(cleaning, 3, '15:00', [pro('Rosa')]);
  assert.equal(await status('PUT', `${path()}/accept`, proposed), 422);
  cancelJob(server, account, { job_id: other.job.id });
  place.book(cleaning, 31, '15:00', [pro('Rosa')]);
  const twice = await Promise.all([1, 2].map(() => status('PUT', `${path()}/accept`, proposed)));
  assert.deepEqual(twice.sort(), [200, 422]);
  const { requests } = await calendar();
  const planned = server.store
    .list(jobs, account)
    .filter((job) => job.address_id === address_id && job.start_time === '14:00');
  assert.deepEqual(
    [planned.map(({ date }) => date), requests],
    [[3, 31, 59].map((days) => place.day(days)), []],
  );
  const isSought = ({ search }: { search: unknown }) => !!search;
  assert.deepEqual(planned.map(isSought), [false, true, false], 'On the second day Rosa has other work.');
});

test('a search moves on with each refusal, and a quote books the job at its own time and price', async (t) => {
  const { server, account, owner, place, pro, details, progress } = await setUp(t);
  const work = place.request(cleaning, 3, { price: 12500 });
  const job_id = work.job.id;
  const offer = { date: place.day(4), time: '13:00', amount: 14000 };
  const homekeeper_id = pro('Nina').id;
  const offers = [offer, { ...offer, time: '17:00' }];
  sendQuote(server, account, { job_id, homekeeper_id, offers, instant_booking: false });
  declineJob(server, account, { job_id, homekeeper_id: null });
  assert.deepEqual(await progress(), ['request_failed']);
  const [news] = await owner.get(`${api}/notifications`);
  assert.match(news.title, /^We could not find a pro/);
  assert.equal(news.page_data.data.booking_id, work.booking.id);

  const accept = (change = {}) =>
    owner.post(`${api}/bookings/${work.booking.id}/accept-potential-homekeeper`, {
      ...offer,
      homekeeper_id,
      ...change,
    });
  await assert.rejects(accept({ amount: 1 }), /price of this quote has changed/);
  place.book(cleaning, 4, '16:00', [pro('Nina')]);
  await assert.rejects(accept({ time: '17:00' }), /time is not available any more/);
  await accept();
  assert.equal((await details(work)).assignment_status, 'unassigned');
  acceptRequest(server, account, { job_id, homekeeper_id });
  const { booking, assignment_status, job_request_status } = await details(work);
  assert.deepEqual(
    [booking.price, booking.current_job.start_datetime_local, assignment_status, job_request_status],
    [14000, `${offer.date}T13:00`, 'assigned', undefined],
  );

  // The pages for another time name the price of the list.
  const booked = {
    service_type_key: cleaning,
    preferred_start_date: place.day(5),
    preferred_start_time: '13:00',
  };
  const moved = { booking: booked, homekeeper_ids: [homekeeper_id] };
  await owner.post(`${api}/bookings/${work.booking.id}/reschedule`, moved);
  assert.equal((await details(work)).booking.price, 13800);
});

test('two pros quote for a job: each comes at the same time, for their own price', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T18:00Z') });
  const { server, account, owner, place, pro, details, paid } = await setUp(t);
  const work = place.request('regular_cleaning.turnover_one_hour', 3, { price: 10000 });
  const { job, booking } = work;
  const morning = { date: place.day(3), time: '09:00', amount: 6000 };
  const send = (name: string, instant_booking: boolean, ...offers: (typeof morning)[]) =>
    sendQuote(server, account, { job_id: job.id, homekeeper_id: pro(name).id, offers, instant_booking });
  const take = (name: string, offer: typeof morning) =>
    owner.post(`${api}/bookings/${booking.id}/accept-potential-homekeeper`, {
      ...offer,
      homekeeper_id: pro(name).id,
    });
  const state = async () => {
    const { booking: shown } = await details(work);
    const { homekeepers, start_time } = shown.current_job;
    return [pluck(homekeepers, 'first_name'), start_time, shown.price, paid(work)[0]];
  };
  const afternoon = { ...morning, time: '14:00', amount: 5000 };
  send('Nina', false, morning, afternoon);
  send('Omar', true, { ...morning, amount: 7000 }, afternoon);
  for (const offer of [afternoon, morning]) await take('Nina', offer);
  await assert.rejects(take('Omar', afternoon), /not available any more/);
  assert.throws(() => send('Omar', true, afternoon), /at another time/);
  const offered = async () => {
    const quotes = await owner.get(`${api}/bookings/${booking.id}/homekeeper-bids`);
    const { rates } = quotes.find(({ first_name }: { first_name: string }) => first_name === 'Omar');
    return pluck(rates[0].times, 'time').map((time, place) => [time, rates[0].times[place].price_of_others]);
  };
  assert.deepEqual(await offered(), [['09:00', 6000]]);
  // Nina has not confirmed in time. She comes only if Omar is taken for the same hour.
  t.mock.timers.setTime(Date.parse('2027-01-05T19:00Z'));
  assert.deepEqual(await offered(), [
    ['09:00', 6000],
    ['14:00', 5000],
  ]);
  await take('Omar', { ...morning, amount: 7000 });
  // Another device still shows the afternoon.
  await assert.rejects(take('Omar', afternoon), /not available any more/);
  acceptRequest(server, account, { job_id: job.id, homekeeper_id: pro('Nina').id });
  chargeJob(server, account, job, {});
  assert.deepEqual(await state(), [['Omar', 'Nina'], '09:00', 13000, 13000]);

  callOut(server, account, { job_id: job.id, homekeeper_id: pro('Omar').id });
  assert.deepEqual(await state(), [['Nina'], '09:00', 11000, 6000]);
  assert.equal((await details(work)).booking.price_with_one_pro, 6000);
  acceptRequest(server, account, { job_id: job.id, homekeeper_id: pro('Chloé').id });
  chargeJob(server, account, job, {});
  assert.deepEqual(await state(), [['Nina', 'Chloé'], '09:00', 11000, 11000]);
});

test('a search does not wait for a pro who is blocked while they are asked, nor keep their quote', async (t) => {
  const { server, owner, account, place, address_id, pro, details, progress } = await setUp(t);
  const names = ['Rosa', 'Nina'];
  for (const name of names) addToList(server.store, account, { address_id, service_type_id: 1 }, pro(name));
  const work = place.request(cleaning, 3);
  const asked = () =>
    stepsOf(server.store, account, work.job)
      .filter((step) => step.contacted_at && !step.resolved_at)
      .map(({ homekeeper_id }) => homekeeper_id);
  const offers = [{ date: place.day(3), time: '13:00', amount: 14000 }];
  sendQuote(server, account, { job_id: work.job.id, homekeeper_id: pro('Rosa').id, offers });
  assert.deepEqual(asked(), [pro('Rosa').id]);

  const block = (name: string) =>
    owner.post(`${api}/blacklisted-homekeepers`, { homekeeper_ids: [pro(name).id] });
  await block('Rosa');
  assert.deepEqual([asked(), (await details(work)).quotes.quotes], [[pro('Nina').id], []]);
  declineJob(server, account, { job_id: work.job.id, homekeeper_id: pro('Nina').id });
  assert.deepEqual(asked(), [null]);
  await block('Nina');
  assert.deepEqual(await progress(), ['request_waiting_reply']);
});

test('a search without an answer in time has failed on every screen, and the customer is told', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T18:00Z') });
  const { server, account, owner, place, address_id, pro, details, progress } = await setUp(t);
  addToList(server.store, account, { address_id, service_type_id: 1 }, pro('Rosa'));
  const request = place.request(cleaning, 0);
  const quote = { job_id: request.job.id, homekeeper_id: pro('Nina').id, instant_booking: false };
  const offer = { date: place.day(0), time: '14:00', amount: 14000 };
  sendQuote(server, account, { ...quote, offers: [{ ...offer, time: '10:30' }, offer] });
  acceptBid(server, account, { ...quote, ...offer });
  const lost = place.book(cleaning, 0, '15:00', [pro('Omar')]);
  callOut(server, account, { job_id: lost.job.id, homekeeper_id: pro('Omar').id });
  assert.deepEqual((await progress()).sort(), ['request_waiting_reply', 'substitute_requested']);
  t.mock.timers.setTime(Date.parse('2027-01-04T19:00Z'));
  const [{ rates }] = (await details(request)).quotes.quotes;
  assert.deepEqual(pluck(rates[0].times, 'time'), ['14:00']);

  t.mock.timers.setTime(Date.parse('2027-01-05T08:00Z'));
  assert.deepEqual((await progress()).sort(), ['homekeeper_call_out', 'request_failed']);
  for (const { job } of [request, lost])
    assert.throws(
      () => acceptRequest(server, account, { job_id: job.id, homekeeper_id: pro('Nina').id }),
      /already passed/,
    );
  const [asked, substitute] = [await details(request), await details(lost)];
  assert.deepEqual(
    [asked.job_request_status, asked.booking.current_job.homekeepers, substitute.substitute_search.status],
    ['failed', [], 'failed'],
  );
  const [{ waterfall_notification_history: steps }] = substitute.waterfall_notification_history;
  assert.ok(steps.at(-1).data.contacted_at, 'the last pro was asked, too');
  const past = await owner.get(`${api}/cleanings/history?per_page=100`);
  const ids = [request.job.id, lost.job.id];
  assert.deepEqual(
    pluck(
      past.filter(({ cleaning_id }: { cleaning_id: number }) => ids.includes(cleaning_id)),
      'status',
    ).sort(),
    ['Cancelled by the pro', 'Not accepted'],
  );
  const told = await owner.get(`${api}/notifications?filters[template_key]=customers.sa.unassigned.4`);
  assert.equal(pluck(told, 'address_id').filter((id) => id === address_id).length, ids.length);
});

test('giving a job to a pro ends its search; a cancelled job and a stranger are refused', async (t) => {
  const { server, account, owner, place, pro, details, status } = await setUp(t);
  const work = place.book(cleaning, 3, '10:00', [pro('Nina')]);
  callOut(server, account, { job_id: work.job.id, homekeeper_id: pro('Nina').id, reason: 'of the flu.' });
  assert.equal((await details(work)).substitute_search.status, 'initiated');

  const give = (team_id: number) => status('POST', `bookings/${work.booking.id}/replace-team`, { team_id });
  const stranger = server.store.everywhere(pros).find(({ first_name }) => first_name === 'Amara');
  assert.equal(await give(stranger?.main_team_id ?? 0), 422);
  for (const name of ['Rosa', 'Marcus', 'Marcus']) assert.equal(await give(pro(name).main_team_id), 200);
  const { booking, substitute_search } = await details(work);
  assert.deepEqual(
    [
      pluck(booking.current_job.homekeepers, 'first_name'),
      booking.current_job.is_private,
      substitute_search.status,
    ],
    [['Marcus'], true, null],
  );

  await owner.post(`${api}/bookings/${work.booking.id}/cancel`);
  assert.equal(await give(pro('Rosa').main_team_id), 422);
});

test('keeping one pro halves the price once, and only while one of two pros is missing', async (t) => {
  const { server, account, place, pro, details, status, paid } = await setUp(t);
  const work = place.book('regular_cleaning.turnover_one_hour', 3, '10:00', [pro('Nina')], { price: 10000 });
  const keep = () => status('POST', `cleanings/${work.job.id}/mark-half-cleaning-as-ok`);
  const omar = { job_id: work.job.id, homekeeper_id: pro('Omar').id };
  assignPro(server, account, omar);
  chargeJob(server, account, work.job, {});
  assert.equal(await keep(), 422);
  callOut(server, account, omar);
  assert.equal((await details(work)).assignment_status, 'partially_unassigned');
  assert.deepEqual([await keep(), await keep()], [200, 422]);
  const { booking, assignment_status } = await details(work);
  assert.deepEqual([booking.price, paid(work)[0], assignment_status], [5000, 5000, 'assigned']);

  const neverFound = place.request('regular_cleaning.turnover_one_hour', 4, { price: 10000 });
  acceptRequest(server, account, { job_id: neverFound.job.id, homekeeper_id: pro('Nina').id });
  declineJob(server, account, { job_id: neverFound.job.id, homekeeper_id: null });
  assert.equal(await status('POST', `cleanings/${neverFound.job.id}/mark-half-cleaning-as-ok`), 200);
});

test('if one pro does a job for two alone, half is charged, whether they report the end or the clock ends it', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T18:00Z') });
  const { server, account, owner, place, pro, details, paid } = await setUp(t);
  const [reported, byTheClock] = [1, 2].map((day) => {
    const work = place.book('regular_cleaning.turnover_one_hour', day, '10:00', [pro('Nina'), pro('Omar')], {
      price: 10000,
    });
    chargeJob(server, account, work.job, {});
    callOut(server, account, { job_id: work.job.id, homekeeper_id: pro('Omar').id });
    return work;
  });
  assert.ok(reported && byTheClock);
  completeJob(server, account, { job_id: reported.job.id });
  t.mock.timers.setTime(Date.parse('2027-01-07T08:00Z'));
  owner.token = (await signInAs(server, 'rental@example.com')).token;
  for (const work of [reported, byTheClock]) {
    const { booking, assignment_status } = await details(work);
    assert.deepEqual([booking.price, paid(work)[0], assignment_status], [5000, 5000, 'assigned']);
  }
});

test("a private pro takes the free place in a job for two, and only the platform's pro is paid here", async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T18:00Z') });
  const { server, account, owner, place, pro, details, status, paid } = await setUp(t);
  const crew = [pro('Nina'), pro('Omar')];
  const work = place.book('regular_cleaning.turnover_one_hour', 3, '10:00', crew, { price: 10000 });
  const job_id = work.job.id;
  callOut(server, account, { job_id, homekeeper_id: pro('Omar').id });
  const { buttons } = await owner.get(`${api}/cleaning-updates/${job_id}/page`);
  assert.deepEqual(pluck(buttons, 'text'), ['Keep One Pro', 'Reschedule Job', 'Skip Job']);

  const team_id = pro('Rosa').main_team_id;
  assert.equal(await status('POST', `bookings/${work.booking.id}/replace-team`, { team_id }), 200);
  const { booking, assignment_status, substitute_search } = await details(work);
  assert.deepEqual(
    [pluck(booking.current_job.homekeepers, 'first_name'), assignment_status, substitute_search.status],
    [['Nina', 'Rosa'], 'assigned', null],
  );
  t.mock.timers.setTime(Date.parse('2027-01-07T20:00Z'));
  completeJob(server, account, { job_id });
  assert.equal(paid(work)[0], 5000);
  for (const [name, rest] of [
    ['Rosa', 5000],
    ['Nina', 0],
  ] as const) {
    reportNoShow(server, account, { job_id, homekeeper_id: pro(name).id, credit: 0, block: false });
    assert.equal(paid(work)[0], rest);
  }
});

test('after private pros drop out, as many pros as the job needs come for the list price', async (t) => {
  const { server, account, owner, place, address_id, pro, details } = await setUp(t);
  const rosa = pro('Rosa');
  addToList(server.store, account, { address_id, service_type_id: 1 }, rosa);
  const booked = {
    service_type_key: `${rosa.main_team_id}.${cleaning}`,
    preferred_start_date: place.day(3),
    preferred_start_time: '10:00',
  };
  const order = { address_id, booking: booked, homekeeper_ids: [rosa.id] };
  const { booking_id } = await owner.post(`${api}/bookings`, order);
  const single = { booking: { id: booking_id }, job: jobOfBooking(server.store, account, booking_id) };
  const forTwo = place.request('regular_cleaning.turnover_one_hour', 4, { price: 10000 });
  acceptRequest(server, account, { job_id: forTwo.job.id, homekeeper_id: rosa.id });
  const state = async (work: typeof single) => {
    const { booking, assignment_status } = await details(work);
    assert.equal((await owner.get(`${api}/bookings/${work.booking.id}`)).price, booking.price);
    return [booking.price, assignment_status];
  };
  for (const [name, next] of [
    ['Rosa', 'Marcus'],
    ['Marcus', 'Nina'],
  ] as const) {
    for (const [work, price] of [
      [single, 13800],
      [forTwo, 10000],
    ] as const) {
      assert.deepEqual(await state(work), [null, 'assigned']);
      callOut(server, account, { job_id: work.job.id, homekeeper_id: pro(name).id });
      assert.deepEqual(await state(work), [price, 'unassigned']);
      acceptRequest(server, account, { job_id: work.job.id, homekeeper_id: pro(next).id });
    }
  }
  assert.deepEqual(await state(single), [13800, 'assigned']);
  assert.deepEqual(await state(forTwo), [10000, 'partially_unassigned']);
});

test('the charge for the platform’s pro stays the same if a private pro helps them for a quote', async (t) => {
  const { server, account, owner, place, pro, details, paid } = await setUp(t);
  const pay = (type: string) => owner.put(`${api}/settings`, { billing: { charge: { type } } });
  await pay('before_cleaning');
  const work = place.request('regular_cleaning.turnover_one_hour', 3, { price: 10000 });
  const { id: job_id, date, start_time: time } = work.job;
  const [nina, rosa] = ['Nina', 'Rosa'].map((name) => ({ job_id, homekeeper_id: pro(name).id }));
  assert.ok(nina && rosa);
  const getHelp = () => {
    const offer = { date, time, amount: 8000 };
    sendQuote(server, account, { ...rosa, offers: [offer] });
    acceptBid(server, account, { ...rosa, ...offer });
  };
  const money = async () => [(await details(work)).booking.price, paid(work)[0]];
  acceptRequest(server, account, nina);
  getHelp();
  assert.deepEqual(await money(), [13000, 5000]);
  requestAgain(server, account, { job_id, price: 9000 }, windowOf(work.booking));
  acceptRequest(server, account, nina);
  assert.deepEqual(await money(), [10000, 10000]);
  getHelp();
  await pay('after_cleaning');
  assert.deepEqual(await money(), [13000, 5000]);
  completeJob(server, account, { job_id });
  const { amount_cleaning, details: payments } = await owner.get(`${api}/cleanings/${job_id}/billing/info`);
  assert.deepEqual([amount_cleaning, payments.length], [5000, 1]);
});

test('a private pro who has helped for a quote does a moved job alone, at that price', async (t) => {
  const { server, account, owner, place, pro, details, paid } = await setUp(t);
  await owner.put(`${api}/settings`, { billing: { charge: { type: 'before_cleaning' } } });
  const service_type_key = 'regular_cleaning.turnover_one_hour';
  const work = place.request(service_type_key, 3, { price: 10000 });
  const { id: job_id, date, start_time: time } = work.job;
  const rosa = { job_id, homekeeper_id: pro('Rosa').id };
  const offer = { date, time, amount: 8000 };
  acceptRequest(server, account, { job_id, homekeeper_id: pro('Nina').id });
  sendQuote(server, account, { ...rosa, offers: [offer] });
  acceptBid(server, account, { ...rosa, ...offer });
  const booked = { service_type_key, preferred_start_date: place.day(4), preferred_start_time: '10:00' };
  const moved = { booking: booked, homekeeper_ids: [rosa.homekeeper_id] };
  await owner.post(`${api}/bookings/${work.booking.id}/reschedule`, moved);
  const { booking, assignment_status } = await details(work);
  assert.deepEqual([booking.price, assignment_status, paid(work)[0]], [8000, 'assigned', 0]);
});

test("a stay's statuses follow the jobs, the other stays and its switch", async (t) => {
  const { server, account, owner, place, address_id, pro, cards } = await setUp(t);
  saveAutoSchedule(server.store, account, {
    address_id,
    automatic_booking_enabled: true,
    service_keys: [cleaning],
  });
  const add = (from: number, to: number) =>
    addReservation(server, account, {
      address_id,
      check_in_date: place.day(from),
      check_out_date: place.day(to),
    });
  const [stay, next] = [add(2, 5), add(5, 7)];
  const path = `${api}/guest-reservations/${stay.id}`;
  const statuses = async ({ id } = stay) => {
    const { automatic_booking_statuses } = await owner.get(`${api}/guest-reservations/${id}/details`);
    return pluck(automatic_booking_statuses, 'key');
  };
  assert.deepEqual(await statuses(), ['not_booked']);

  const { job } = place.book(cleaning, 5, '11:00', [pro('Rosa')]);
  assert.deepEqual(pluck(await cards(), 'id'), [
    `guest_reservation-${stay.id}`,
    `cleaning-${job.id}`,
    `guest_reservation-${next.id}`,
  ]);
  const twin = add(4, 6);
  assert.deepEqual(await statuses(), ['blocked_by_other_job', 'overlapped_by_other_reservation']);

  changeStay(server, account, twin, { status: 'inactive' });
  assert.deepEqual(await statuses(twin), ['disabled', 'overlapped_by_other_reservation']);
  const automatic_booking_settings = [
    { bookable_service_key: cleaning, is_automatic_booking_enabled: false },
  ];
  await owner.put(`${path}/automatic-booking-settings`, { automatic_booking_settings });
  assert.deepEqual(await statuses(), ['disabled']);

  for (const custom_fields of [{ crib: true }, { door: '4' }]) await owner.put(path, { custom_fields });
  assert.deepEqual((await owner.get(`${path}/details`)).custom_fields, { crib: true, door: '4' });
});

test('a job is out of reach for another account, and for a manager outside their groups', async (t) => {
  const { server, account, place, pro, owner } = await setUp(t);
  const { job, booking } = place.book(cleaning, 3, '10:00', [pro('Rosa')]);
  const note = { booking_id: booking.id, type: 'text', text: 'Mind the cat.' };
  await owner.post(`${api}/booking-notes`, note);
  for (const email of ['home@example.com', 'rental.manager@example.com']) {
    const other = await signInAs(server, email);
    const answers = await Promise.all([
      other.send('GET', `${api}/booking-details/${booking.id}`),
      other.send('GET', `api/v1/me/jobs/cards/${job.id}`),
      other.send('POST', `${api}/booking-notes`, note),
      other.send('POST', `${api}/bookings/${booking.id}/cancel`, {}),
    ]);
    assert.deepEqual(
      answers.map(({ status }) => status),
      [404, 404, 404, 404],
    );
    assert.deepEqual(await other.get(`${api}/booking-notes?booking_id=${booking.id}`), []);
    const days = await other.get(`${api}/calendar-view?filters[address_ids]=${job.address_id}`);
    assert.deepEqual(pluck(days, 'jobs').flat(), []);
  }
  assert.equal(server.store.get(jobs, account, job.id)?.job_progress, 'scheduled');
});

test('a cancellation returns what was paid, and costs half the price only when it lets a marketplace pro down late', async (t) => {
  const { server, account, owner, place, pro, paid, details } = await setUp(t);
  const book = (hours: number, name: string) => {
    const work = place.bookIn(hours * 60, cleaning, [pro(name)], { price: 12500 });
    chargeJob(server, account, work.job, {});
    return work;
  };
  const abandoned = book(5, 'Omar');
  callOut(server, account, { job_id: abandoned.job.id, homekeeper_id: pro('Omar').id });
  const cases = [
    [book(26, 'Nina'), 12500, 0],
    [book(23, 'Nina'), 12500, 6250],
    [book(5, 'Rosa'), 0, 0],
    // Its money went back with its pro.
    [abandoned, 0, 0],
  ] as const;
  for (const [work, price, fee] of cases) {
    assert.deepEqual(paid(work), [price, 0]);
    // The question before it names the sum.
    assert.equal((await details(work)).booking.cancellation_fee, fee);
    await Promise.all([1, 2].map(() => owner.post(`${api}/bookings/${work.booking.id}/cancel`)));
    assert.deepEqual(paid(work), [0, fee]);
  }
});

test('once a job for two has begun, cancelling it costs half the price of the one pro who came', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T16:00Z') });
  const { server, account, owner, place, pro, paid, details } = await setUp(t);
  const crew = [pro('Nina'), pro('Omar')];
  const absent = ({ job }: { job: { id: number } }) => ({ job_id: job.id, homekeeper_id: pro('Omar').id });
  const noShow = (work: { job: { id: number } }) =>
    reportNoShow(server, account, { ...absent(work), credit: 0, block: false });
  const [calledOut, neverCame, soughtAnew, atWork] = [1, 2, 3, 4].map(() => {
    const work = place.book('regular_cleaning.turnover_one_hour', 0, '10:00', crew, { price: 10000 });
    chargeJob(server, account, work.job, {});
    return work;
  });
  assert.ok(calledOut && neverCame && soughtAnew && atWork);
  callOut(server, account, absent(calledOut));
  const options = async ({ job }: { job: { id: number } }) =>
    pluck((await owner.get(`${api}/cleaning-updates/${job.id}/page`)).buttons, 'text');
  assert.equal((await details(calledOut)).booking.cancellation_fee, 0);
  assert.deepEqual(await options(calledOut), ['Keep One Pro', 'Reschedule Job', 'Skip Job']);

  t.mock.timers.setTime(Date.parse('2027-01-04T18:40Z'));
  noShow(neverCame);
  noShow(soughtAnew);
  startSearch(server, account, { job_id: soughtAnew.job.id });
  noShow(atWork);
  reportProgress(server, account, { job_id: atWork.job.id, progress: 'in_progress' });
  assert.deepEqual(await options(calledOut), ['Keep One Pro', 'Skip Job']);
  for (const work of [calledOut, neverCame, soughtAnew, atWork]) {
    assert.equal((await details(work)).booking.cancellation_fee, 2500);
    await owner.post(`${api}/bookings/${work.booking.id}/cancel`);
    assert.deepEqual(paid(work), [0, 2500]);
  }
});

test('a request is charged once: when it is accepted, or when it is done for those who pay after', async (t) => {
  const { server, account, place, pro, paid } = await setUp(t);
  for (const [type, whenAccepted] of [
    ['after_cleaning', 0],
    ['before_cleaning', 12500],
  ] as const) {
    server.store.update(accounts, platform, account, ({ billing }) => ({
      billing: { ...billing, charge: { type } },
    }));
    const work = place.request(cleaning, 3, { price: 12500 });
    acceptRequest(server, account, { job_id: work.job.id, homekeeper_id: pro('Nina').id });
    assert.deepEqual(paid(work), [whenAccepted, 0]);
    completeJob(server, account, { job_id: work.job.id });
    assert.deepEqual(paid(work), [12500, 0]);
  }
});

test('a group is asked together, and an auto-assign pro behind it gets the job when all have declined', async (t) => {
  const { server, account, place, address_id, pro, details } = await setUp(t);
  const list = { address_id, service_type_id: 1 };
  for (const name of ['Rosa', 'Marcus', 'Hana']) addToList(server.store, account, list, pro(name));
  const [first, second, third] = openList(server.store, account, list).favorited;
  assert.ok(first && second && third);
  server.store.update(proPriorities, account, second.id, { priority: first.priority });
  server.store.update(proPriorities, account, third.id, { ignore_homekeeper_availability: true });

  const work = place.request(cleaning, 3);
  const happened = async () => {
    const [{ waterfall_notification_history: steps }] = (await details(work)).waterfall_notification_history;
    return pluck(
      steps.slice(0, 3).filter((step: { data: { happened: boolean } }) => step.data.happened),
      'text',
    );
  };
  declineJob(server, account, { job_id: work.job.id, homekeeper_id: pro('Rosa').id });
  assert.deepEqual(await happened(), ['Rosa Delgado declined', 'Marcus Webb contacted']);
  declineJob(server, account, { job_id: work.job.id, homekeeper_id: pro('Marcus').id });
  assert.equal((await happened()).at(-1), 'Hana Sato accepted');
  assert.equal((await details(work)).assignment_status, 'assigned');
});
