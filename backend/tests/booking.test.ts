/*
 * Drives the customer API of a running test server over HTTP, and calls the server's own functions
 * for what pros do, such as accepting requests, sending quotes or finishing jobs. Tests get a
 * server from `serve`, which hands over one shared set of samples, and most then sign in through
 * `customer`, whose helpers build request bodies and look up jobs, crews and payments. After a
 * call they check both the reply and the rows in the store. Many steps depend on the state that
 * earlier steps of the same test left behind, so their order matters. Dates are offsets from today
 * at the property, and amounts of money are in cents.
 */
import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { DateTime } from 'luxon';
import { acceptBid } from '../jobs/bids.ts';
import { withdrawJob } from '../jobs/cancelling.ts';
import { requestAgain } from '../jobs/new-jobs.ts';
import { requestPro } from '../jobs/pro-requests.ts';
import { losePro } from '../jobs/search.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { paidFor } from '../money/ledger.ts';
import { saveCard } from '../money/methods.ts';
import { acceptRequest, sendQuote } from '../outside/pros-asked.ts';
import { completeJob, reportNoAccess, reportProgress } from '../outside/pros-at-work.ts';
import { raiseRate } from '../outside/pros-on-the-market.ts';
import { accounts } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { bidsOf } from '../records/bid.ts';
import { bookings, windowOf, type Booking } from '../records/booking.ts';
import { bookingNotes } from '../records/booking-note.ts';
import { charges, debits, type Credit } from '../records/credit.ts';
import { issueReportAttachments, linksTo } from '../records/issue-report.ts';
import { prosOf, sharesOf } from '../records/job-pro.ts';
import { isCancelled, jobOfBooking, jobs } from '../records/job.ts';
import { notifications } from '../records/notification.ts';
import { plans } from '../records/plan.ts';
import { setPrice } from '../records/price.ts';
import { proPriorities } from '../records/pro-priority.ts';
import { proRequests } from '../records/pro-request.ts';
import { pros } from '../records/pro.ts';
import { searchSteps } from '../records/search-step.ts';
import { findPlanType, subscriptionOf, subscriptions } from '../records/subscription.ts';
import { cardToken } from '../samples/cards.ts';
import { addSamples } from '../samples/samples.ts';
import type { RunningServer } from '../server.ts';
import { Session } from '../session.ts';
import { platform, Store } from '../store.ts';
import { type Client, signInAs, signUp, start } from './client.ts';

/**
 * Filled once when the module loads, and handed to all servers here. The await has to finish
 * before a test starts, since `proId` and the servers rely on the samples being complete.
 */
const template = new Store(':memory:');
await addSamples(template);
const serve = (t: TestContext) => start(t, { template });

/**
 * Looks the name up in the template and not in the server under test, so the ids match only as
 * long as the server starts with the same samples. The first pro with that first name counts, and
 * an unknown name fails the test at once instead of sending `undefined` to the API.
 */
const proId = (name: string): number =>
  template.everywhere(pros).find((pro) => pro.first_name === name)?.id ?? assert.fail(name);

const api = 'api/v1/customer';
const cleaning = 'regular_cleaning.two_and_a_half_hours';

/** Somebody of the samples at their first property. */
async function customer(server: RunningServer, email = 'qavo905@example.com') {
  const client = await signInAs(server, email);
  const { store } = server;
  // Taken from the API, because the store is asked by account and the tests read rows directly
  // with this id.
  const account: number = (await client.get(`${api}/me`)).id;
  const [home] = await client.get(`${api}/addresses`);
  // Counts from today's date at the property, not on the machine that runs the tests: `day(0)` is
  // today there and `day(-1)` yesterday. It is worked out anew at each call.
  const day = (offset: number) => addDays(todayAt(home), offset);
  // Takes anything with a `booking_id`, so the reply to a new booking or a new plan can be passed
  // as it is. It looks the job up at each call, which is how tests see a job that has changed
  // since.
  const jobOf = ({ booking_id }: { booking_id: number }) => jobOfBooking(store, account, booking_id);
  return {
    client,
    account,
    address_id: home.id as number,
    day,
    jobOf,
    // Counts what was paid for the job itself. A cancellation fee has a purpose of its own among
    // the debits and is checked there.
    paid: (job: { id: number }) => paidFor(store, account, { purpose: 'job', job_id: job.id }),
    // Gives first names, so that a crew can be compared with the names given to `proId`. A job
    // without a pro gives an empty list.
    crew: (job: { id: number }) =>
      prosOf(new Session(store, client.token ?? ''), job).map(
        ({ homekeeper }) => homekeeper.name.split(' ')[0],
      ),
    // A text of four tables of this account, to be compared before and after a call that must
    // change nothing. Rows in other tables, such as requests to pros or charges, do not show in
    // it.
    everything: () =>
      JSON.stringify([jobs, bookings, plans, debits].map(({ name }) => store.list({ name }, account))),
    // The body for one exact start. An empty list of pros names nobody and leaves the choice to
    // the server.
    job: (offset: number, time: string, homekeeper_ids: number[], service_type_key = cleaning) => ({
      address_id: home.id,
      booking: { service_type_key, preferred_start_date: day(offset), preferred_start_time: time },
      homekeeper_ids,
    }),
    // One offset becomes one start date, and all of them share the time and the pros. The number
    // of offsets has to fit the frequency: two for `twice_a_week`, while two for `thrice_a_week`
    // are refused.
    plan: (frequency: string, offsets: number[], homekeeper_ids: number[], time = '14:00') => ({
      address_id: home.id,
      frequency,
      service_type_key: cleaning,
      dates: offsets.map((offset) => ({ date: day(offset), time, homekeeper_ids })),
    }),
    /** Asks one pro, who can work between these times of a day. */
    askPro: (offset: number, more = {}, [start_time, end_time] = ['08:00', '11:00']) =>
      client.post(`api/v2/customer/addresses/${home.id}/availability-requests`, {
        homekeeper_id: proId('Sofia'),
        service_type_key: cleaning,
        request_time_blocks: [{ date: day(offset), times: [{ start_time, end_time }] }],
        ...more,
      }),
    // The body for a range instead of an exact start, from 08:00 on the first day to 23:00 on the
    // last. It does not check the order, so `window(5, 4)` gives the backwards range that one of
    // the refusals needs.
    window: (from: number, to: number) => ({
      start_date_no_earlier_than: day(from),
      start_time_no_earlier_than: '08:00',
      end_date_no_later_than: day(to),
      end_time_no_later_than: '23:00',
    }),
    // One entry for a day, with its starts and the pros who are free at each. With the same offset
    // for `from` and `to`, the first entry is the day asked for, and callers use `?.` in case
    // there is none.
    free: async (filter: string, frequency = 'once', from = 1, to = 28) => {
      const { available_times } = await client.get(
        `api/v1/calendar/available-times-for-range?address_id=${home.id}&frequency=${frequency}&start_date=${day(from)}&end_date=${day(to)}&filter=${filter}&service_type_key=${cleaning}`,
      );
      return available_times as { date: string; times: { time: string; hk_ids: number[] }[] }[];
    },
  };
}

test('what a job costs, and when it is charged', async (t) => {
  // `now` is what has been paid right after booking, `total` what has been paid once the job is
  // done. The amounts fit a single job costing a quarter more than a plan's, and paying afterwards
  // a tenth more, in whole dollars: 12500 becomes 15625 and so 15600, and 13750 becomes 13800.
  const cases = [
    { name: 'single', now: 15600, total: 15600 },
    { name: 'single, subscriber', isSubscriber: true, now: 12500, total: 12500 },
    { name: 'single beside a plan', email: 'weekly@example.com', now: 12500, total: 12500 },
    { name: 'single, paid after', paysAfter: true, now: 0, total: 17200 },
    { name: 'plan', isPlan: true, now: 12500, total: 12500 },
    { name: 'plan, paid after', isPlan: true, paysAfter: true, now: 0, total: 13800 },
    { name: 'hourly', service: 'handyman.hourly', now: 6500, total: 6500 },
  ];
  for (const { name, email, isSubscriber, paysAfter, isPlan, service, now, total } of cases) {
    // A new server for each case, as the cases change the subscription and the way to pay, which
    // would carry over to the next price.
    const server = await serve(t);
    // Without an email in the case this passes `undefined`, and the default customer is used.
    const { client, account, job, plan, jobOf, paid } = await customer(server, email);
    // Stays `undefined` for the other cases, and spreading that into a body adds nothing.
    const along = paysAfter && { billing: { charge: { type: 'after_cleaning' } } };
    // It comes with the first booking, or not at all.
    if (along) assert.equal((await client.send('PUT', `${api}/settings`, along)).status, 422);
    // Written straight to the store, and before the booking, since the price is checked right
    // after it.
    if (isSubscriber) {
      const change = { plan: findPlanType('vesk_plus_yearly_subscription_not_trial') };
      server.store.update(subscriptions, account, subscriptionOf(server.store, account).id, change);
    }
    const first = jobOf(
      isPlan
        ? await client.post(`${api}/plans`, { ...plan('every_week', [4], []), ...along })
        : await client.post(`${api}/bookings`, { ...job(4, '14:00', [], service), ...along }),
    );
    assert.equal(paid(first), now, name);
    // Finishing the job is what brings in the money of those who pay afterwards: 0 becomes 17200.
    // Where the job was paid at booking the sum must stay the same, so a second charge would fail
    // here.
    completeJob(server, account, { job_id: first.id });
    assert.equal(paid(first), total, name);
  }
});

test('a new way to pay changes the prices of coming jobs, unless they are paid or quoted', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, day, job, jobOf, paid, plan, window } = await customer(server);
  // Reads `booked`, which is declared further down, so it must not be called before the plan
  // exists. It gives the prices of that plan's bookings as they are at the moment of the call.
  const prices = () =>
    server.store
      .list(bookings, account)
      .filter(({ plan_id }) => plan_id === booked.id)
      .map(({ price }) => price);
  const pay = (type: string) => client.put(`${api}/settings`, { billing: { charge: { type } } });
  // Sets the base price of the cleaning at this property, from which the prices below follow.
  const list = (base_price: number) =>
    setPrice(server.store, account, { address_id, key: cleaning, base_price });
  list(13_000);
  const paysAfter = { billing: { charge: { type: 'after_cleaning' } } };
  // The way to pay may come along with the first booking. From a base of 13000 a quarter more is
  // 16250, and a tenth on top makes 17875, which is 17900 in whole dollars. Without the tenth it
  // is 16300, as after the next change.
  const { booking_id } = await client.post(`${api}/bookings`, { ...job(2, '09:30', []), ...paysAfter });
  const single = () => server.store.get(bookings, account, booking_id)?.price;
  assert.equal(single(), 17900);
  await pay('before_cleaning');
  assert.equal(single(), 16300);
  // Booked while paying before the cleaning, so the first visit is charged now. That is why its
  // price stays at 13000 below, while the later ones go up by a tenth to 14300.
  const booked = await client.post(`${api}/plans`, plan('every_week', [4], [], '15:00'));
  await pay('after_cleaning');
  const [first, ...later] = prices();
  assert.equal(first, 13000, 'it is paid');
  // The set folds equal prices into one, so this holds only if there are later visits and they all
  // cost 14300.
  assert.deepEqual([...new Set(later)], [14300]);
  // The first one is moved and lacks 13 dollars now, and the pro of the second is asked once more.
  const [moved, again] = server.store.where(bookings, account, 'plan_id', booked.id);
  assert.ok(moved && again);
  // Moving the paid visit gives it the current price of 14300, of which 13000 is paid. The 1300
  // that are missing must not keep it from going back to the old price.
  await client.post(`${api}/bookings/${moved.id}/reschedule`, job(5, '15:00', []));
  const second = jobOf({ booking_id: again.id });
  const [pro] = sharesOf(server.store, account, second);
  // Asks at 14300, the price of this moment. The yes comes after the prices have gone down again,
  // and must not bring the higher one back.
  requestAgain(server, account, { job_id: second.id, price: 14300 }, windowOf(again));
  // A new base price that must not reach work that is already booked: after the change below the
  // visits cost 13000, not 15000.
  list(15_000);
  await pay('before_cleaning');
  acceptRequest(server, account, { job_id: second.id, homekeeper_id: pro?.homekeeper_id ?? 0 });
  assert.deepEqual([...new Set(prices())], [13000], 'at the price that it was booked at');

  await pay('after_cleaning');
  const asked = await client.post(`${api}/bookings`, {
    address_id,
    booking: { service_type_key: cleaning, ...window(1, 2) },
  });
  const [job_id, homekeeper_id] = [jobOf(asked).id, proId('Ingrid')];
  // The amount equals the base price of 15000 plus a tenth, just like the price of the request
  // further down. Once payment is due before the cleaning, the request falls to 15000 while the
  // quote stays at 16500.
  const offer = { date: day(2), time: '17:00', amount: 16500 };
  sendQuote(server, account, { job_id, homekeeper_id, offers: [offer] });
  // Accepts exactly what was quoted, with the same date, time and amount, so the quote has to be
  // sent first.
  acceptBid(server, account, { job_id, homekeeper_id, ...offer });
  const request = requestPro(server, account, {
    address_id,
    service_type_key: cleaning,
    homekeeper_id,
    price: 16500,
    request_times: [{ date: day(3), times: ['08:00'] }],
  });
  await pay('before_cleaning');
  assert.equal(server.store.get(proRequests, account, request.id)?.price, 15000);
  assert.equal(server.store.get(bookings, account, asked.booking_id)?.price, 16500, 'the quote holds');

  // With a partner's offer, the moved one costs less than was paid for it.
  await pay('after_cleaning');
  await client.post(`${api}/bookings/${moved.id}/reschedule`, job(6, '15:00', []));
  await client.post(`${api}/signup/gift-codes/jivo`, {});
  // The discount has not touched the 13000 while payment is due afterwards. Only the change to
  // paying before settles the difference, and the job then keeps 12000.
  assert.equal(paid(jobOf({ booking_id: moved.id })), 13000);
  await pay('before_cleaning');
  assert.equal(paid(jobOf({ booking_id: moved.id })), 12000);
});

test('a plan uses its pro’s times, adds the pro, and charges later jobs when they are done', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, plan, paid, free, day } = await customer(server);
  const wen = proId('Wen');
  // Asks for a single day, and gives `undefined` if that day has no entry at all.
  const timesOn = async (offset: number, frequency = 'once') =>
    (await free(`homekeeper:${wen}`, frequency, offset, offset))[0]?.times.map(({ time }) => time);
  assert.deepEqual(await timesOn(9), ['08:00', '09:30', '11:00', '12:30', '14:00', '15:30']);

  await client.post(`${api}/plans`, plan('twice_a_week', [9, 11], [wen]));
  // A week after the first visit she is taken from 14:00 to 16:30. A start at 11:00 ends at 13:30
  // and remains, whereas one at 12:30 would last until 15:00 and one at 15:30 would begin too
  // early.
  assert.deepEqual(await timesOn(16), ['08:00', '09:30', '11:00']);
  // The plan has not begun on this day, so a single job finds all six starts.
  assert.equal((await timesOn(2))?.length, 6);
  // The same day for weekly work loses the afternoon starts, because the repetition a week later
  // would meet the visit on day 9. The frequency therefore has to reach the search for free times.
  assert.deepEqual(await timesOn(2, 'every_week'), ['08:00', '09:30', '11:00']);
  const neighbour = await customer(server, 'weekly@example.com');
  // Another customer on the same server: 15:30 on day 11 falls into the visit that lasts until
  // 16:30, so a pro's time is shared between accounts.
  assert.equal(
    (await neighbour.client.send('POST', `${api}/bookings`, neighbour.job(11, '15:30', [wen]))).status,
    422,
  );

  const filters = await client.get(
    `api/v2/common/calendar/filters?service_type_id=1&address_id=${address_id}`,
  );
  // Leaves out the first four filters and expects exactly one after them, for the pro whom the
  // plan has added.
  assert.deepEqual(
    filters.slice(4).map(({ filter }: { filter: string }) => filter),
    [`homekeeper:${wen}`],
  );
  assert.equal(server.store.get(accounts, platform, account)?.first_booking, false);
  const [second] = server.store.where(jobs, account, 'date', day(11));
  assert.ok(second);
  // This customer pays before the cleaning, yet only the first visit was charged at booking. The
  // second one is charged when it is done.
  assert.equal(paid(second), 0);
  completeJob(server, account, { job_id: second.id });
  assert.equal(paid(second), 12500);
});

test('free times go by rating, rate and region, and a pro without any has a reason', async (t) => {
  const server = await serve(t);
  const { client, address_id, free } = await customer(server, 'weekly@example.com');
  // Collects the pros over all days and starts of the range. As a set it ignores how often and in
  // what order they turn up.
  const offered = async (filter: string) =>
    new Set((await free(filter)).flatMap(({ times }) => times.flatMap(({ hk_ids }) => hk_ids)));
  assert.deepEqual(await offered('prioritized_v2:4_6'), new Set(['Ingrid', 'Mateo'].map(proId)));
  // Pavel is missing from the filter by rating above, so this shows that it was the filter that
  // left him out.
  assert.ok((await offered('all')).has(proId('Pavel')));
  assert.deepEqual(await (await customer(server, 'cabin@example.com')).free('all'), []);

  const reason = (name: string) =>
    client.get(
      `${api}/addresses/${address_id}/not-bookable-reason?homekeeper_id=${proId(name)}&service_type_key=${cleaning}`,
    );
  assert.match((await reason('Felix')).text, /completely booked/);
  // The $160 in the text is the 16000 of the row below. The base price of 12500 lies under it,
  // which is why she cannot be booked at this property.
  assert.match((await reason('Sofia')).not_bookable_reason, /rate is set at a minimum of \$160 /);
  const rows = await client.get(
    `${api}/team-address-services?filters[homekeeper_ids]=${proId('Sofia')}&filters[address_ids]=${address_id}`,
  );
  // The keys of these rows have something in front of the key of the service, hence the comparison
  // at the end.
  const row = rows.find(({ key }: { key: string }) => key.endsWith(cleaning));
  assert.equal(row.is_base_price_allowed_to_book, false);
  assert.deepEqual(row.prices, { base_price: 12500, lowest_possible_base_price: 16000 });
});

test("a pro's work in another time zone counts at the right hours of this property", async (t) => {
  const server = await serve(t);
  const { client, account, free, job } = await customer(server, 'rental@example.com');
  const inAustin = server.store.list(addresses, account).find(({ city }) => city === 'Austin')?.id;
  // Times are texts with two digits for the hour, so comparing them as texts gives the order of
  // the clock.
  const isLate = ({ time }: { time: string }) => time >= '11:00';
  const timesOfNina = async () => (await free(`homekeeper:${proId('Nina')}`, 'once', 20, 20))[0]?.times ?? [];
  // Has to be read before the booking, as it is what the free times afterwards are measured
  // against.
  const before = await timesOfNina();
  const { booking } = job(20, '10:00', []);
  // Takes the booking from `job` but the property in Austin, so 10:00 is meant by the clocks
  // there. Two and a half hours later it is 12:30 there and 10:30 here, which leaves the starts
  // from 11:00 on.
  await client.post(`${api}/bookings`, { address_id: inAustin, booking, homekeeper_ids: [proId('Nina')] });
  // Without an early start beforehand the comparison below would hold even if the work in Austin
  // were ignored.
  assert.ok(before.some((time) => !isLate(time)));
  assert.deepEqual(
    await timesOfNina(),
    before.filter(isLate),
    'She is there until 10:30 by the clocks here.',
  );
});

test('if a pro has raised their rate, they are booked only once the customer accepts the higher price', async (t) => {
  const server = await serve(t);
  const { client, address_id, job, jobOf, crew, paid } = await customer(server, 'weekly@example.com');
  const wen = proId('Wen');
  // Fits the amount at the end: 5500 for each of two and a half hours is 13750, which is 13800 in
  // whole dollars, against the 12500 that this customer paid so far.
  raiseRate(server, { homekeeper_id: wen, minimum_rate: 5500 });
  const refused = await client.send('POST', `${api}/bookings`, job(4, '14:00', [wen]));
  assert.match(refused.body.error.message, /^Rates are not up to date/);

  // Names the same pro, but lets others with any rating take the job. So it is booked with
  // somebody else instead of being refused.
  const withAnother = await client.post(`${api}/bookings`, {
    ...job(4, '14:00', [wen]),
    hk_rating: 'any_rating',
  });
  assert.deepEqual(crew(jobOf(withAnother)), ['Ingrid']);

  const home = `${api}/addresses/${address_id}`;
  const { tier_id, amount } = await client.get(
    `${home}/new-tier-service?service_type_key=${cleaning}&homekeeper_id=${wen}`,
  );
  // Taking over the tier stands for accepting the higher price. The booking that was refused for
  // her goes through after this.
  await client.put(home, { tier_id });
  const booked = jobOf(await client.post(`${api}/bookings`, job(5, '14:00', [wen])));
  assert.deepEqual([amount, paid(booked), crew(booked)], [13800, 13800, ['Wen']]);
});

test('what is refused changes nothing', async (t) => {
  const server = await serve(t);
  const me = await customer(server, 'weekly@example.com');
  const other = await customer(server, 'home@example.com');
  const { address_id, job, plan, window } = me;
  // Read before the cases run, because their paths contain the ids of this plan and of somebody
  // else's booking.
  const [ownPlan] = server.store.list(plans, me.account);
  const [theirs] = server.store.list(bookings, other.account);
  const request = (service_type_key: string, from: number, to: number) => ({
    address_id,
    booking: { service_type_key, ...window(from, to) },
  });
  // What belongs to somebody else is answered with 404 where an address or a booking is named, and
  // with 422 where it is a pro. The last case is refused because the service has a form and its
  // answers are missing.
  const cases: [name: string, status: number, path: string, body: object][] = [
    ['another’s property', 404, 'bookings', other.job(4, '14:00', [])],
    ['another’s pro', 422, 'bookings', job(4, '14:00', [proId('Amara')])],
    ['another’s job', 404, `bookings/${theirs?.id}/reschedule`, job(4, '14:00', [])],
    ['unknown service', 422, 'bookings', job(4, '14:00', [], 'regular_cleaning.all_day')],
    ['past', 422, 'bookings', job(-1, '14:00', [])],
    ['outside the hours', 422, 'bookings', job(4, '20:00', [proId('Wen')])],
    ['too few dates', 422, 'plans', plan('thrice_a_week', [4, 6], [])],
    ['too many dates', 422, `plans/${ownPlan?.id}/reschedule`, plan('every_week', [4, 6], [])],
    ['backwards', 422, 'bookings', request(cleaning, 5, 4)],
    ['no answers', 422, 'bookings', request('plumbing.one_hour', 4, 5)],
  ];
  // Taken once before all the cases and compared once after them, so a trace that any of them
  // leaves in these tables shows up at the end.
  const before = me.everything();
  for (const [name, status, path, body] of cases) {
    // `send` hands back the status of a refused call, whereas `post` rejects, so refusals are
    // checked with `send`. The name of the case tells which one failed.
    assert.equal((await me.client.send('POST', `${api}/${path}`, body)).status, status, name);
  }
  assert.equal(me.everything(), before);

  const realtor = await customer(server, 'realtor@example.com');
  // Tried twice: first without a card, then with one that fails. Both have to end with 402 and
  // leave no plan or booking behind.
  const attempt = async () =>
    (await realtor.client.send('POST', `${api}/plans`, realtor.plan('every_week', [4], []))).status;
  const untouched = realtor.everything();
  assert.equal(await attempt(), 402);
  saveCard(server.store, realtor.account, cardToken('0341', 'fails'));
  assert.equal(await attempt(), 402);
  assert.equal(realtor.everything(), untouched);
});

test("a job request keeps the customer's answers, is charged when a pro accepts it, and costs more for today", async (t) => {
  const server = await serve(t);
  const { client, account, address_id, window, jobOf, paid, day } = await customer(server);
  const request = async () =>
    client.post(`${api}/bookings`, {
      address_id,
      booking: { service_type_key: 'plumbing.drain_cleaning', ...window(0, 3) },
      booking_form: {
        input_answers: [
          { input_id: 3, value: 'Kitchen' },
          { input_id: 4, value: { other: 'It gurgles' } },
        ],
      },
    });
  // Two requests with the same range, one to be accepted for a later day and the other for today.
  const [first, second] = [await request(), await request()];
  // The answers come back as they were given, one a text and the other an object with `other`, so
  // the shape of a value has to be kept.
  assert.deepEqual(
    server.store.get(bookings, account, first.booking_id)?.answers.map(({ data }) => data.value),
    ['Kitchen', { other: 'It gurgles' }],
  );
  assert.equal(paid(jobOf(first)), 0);
  // Gives what has been paid for the job right after the pro's yes. Until then nothing is charged,
  // as checked above.
  const accept = (reply: { booking_id: number }, date: string, time: string) =>
    paid(
      acceptRequest(server, account, { job_id: jobOf(reply).id, homekeeper_id: proId('Gus'), date, time }),
    );
  assert.equal(accept(first, day(2), '10:00'), 17500);
  // 21000 is a fifth more than the 17500 for a later day. The start at 23:59 is today and still
  // ahead at nearly any time the test runs.
  assert.equal(accept(second, day(0), '23:59'), 21000);
});

test('a pro request offers the starts that fit, and becomes a plan', async (t) => {
  const server = await serve(t);
  const { account, day, paid, askPro } = await customer(server);
  // The pro is asked for the hours from 08:00 to 11:00, and the cleaning takes two and a half. So
  // 08:30 is the last start that fits, and 09:00 would end at 11:30.
  const { id: request_id } = await askPro(2, { frequency: 'every_week' });
  assert.throws(() => acceptRequest(server, account, { request_id, date: day(2), time: '09:00' }));
  assert.equal(paid(acceptRequest(server, account, { request_id, date: day(2), time: '08:30' })), 12500);
  // The yes to one date creates the whole row of weekly jobs at once.
  assert.equal(server.store.list(jobs, account).length, 12);
});

test('a job that lost its pro moves to a confirmed time, and a plan to new times, paid once', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, jobOf, paid, crew, plan } = await customer(
    server,
    'weekly@example.com',
  );
  const { substitute_available_for_job_id: id } = await client.get(
    `${api}/addresses/${address_id}/substitute-available`,
  );
  const offered: { homekeepers: { id: number }[]; cleaning: { date: string; start_time: string } }[] =
    await client.get(`${api}/cleanings/${id}/substitute-times`);
  // An offer with pros is one that they have confirmed, and one without still needs somebody to be
  // found. Both kinds have to be among the samples for this test.
  const confirmed = offered.find(({ homekeepers }) => homekeepers.length);
  const ordinary = offered.find(({ homekeepers }) => !homekeepers.length);
  assert.ok(confirmed && ordinary);
  // Starts a search at an unconfirmed time first. Moving the job to the confirmed time must end
  // it, which the `null` in `search` shows below.
  await client.post(`${api}/cleanings/${id}/request-substitutes`, { times: [ordinary.cleaning] });

  const { booking_id } = server.store.get(jobs, account, id) ?? assert.fail();
  const { date: preferred_start_date, start_time: preferred_start_time } = confirmed.cleaning;
  const moved = jobOf(
    await client.post(`${api}/bookings/${booking_id}/reschedule`, {
      booking: { service_type_key: cleaning, preferred_start_date, preferred_start_time },
      homekeeper_ids: confirmed.homekeepers.map(({ id }) => id),
    }),
  );
  // The move keeps the same job, with its id and its payment, and only changes the time and the
  // crew.
  assert.deepEqual(
    [moved.id, moved.start_time, moved.search, crew(moved), paid(moved)],
    [id, preferred_start_time, null, ['Mateo'], 12500],
  );

  const [old] = server.store.list(plans, account);
  await client.post(
    `${api}/plans/${old?.id}/reschedule`,
    plan('every_other_week', [10], [proId('Ingrid')], '09:30'),
  );
  const open = server.store
    .list(jobs, account)
    .filter((job) => !isCancelled(job) && job.service_type_key === cleaning);
  // Six visits, of which the first carries the 12500 from the job moved before. Nothing is left on
  // that old job, so the money went along and was not taken twice.
  assert.deepEqual(open.map(paid), [12500, 0, 0, 0, 0, 0]);
  assert.equal(paid(moved), 0);
});

test('after a pro drops out, another one gets the job at a time that suits the customer, unless it is over', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, crew, day, jobOf } = await customer(server, 'weekly@example.com');
  const ingrid = proId('Ingrid');
  const { timezone: zone } = server.store.get(addresses, account, address_id) ?? assert.fail();
  // Takes four cleanings in the order of the store, one for each part of the test. They keep the
  // values of this moment, and later steps use `next.date` as the old date after the job has
  // moved.
  const [lost, next, locked, last] = server.store
    .list(jobs, account)
    .filter((job) => job.service_type_key === cleaning);
  assert.ok(lost && next && locked && last);
  // Reads the row afresh, since the rows above do not show what calls have changed.
  const now = ({ id }: { id: number }) => server.store.get(jobs, account, id) ?? assert.fail();
  const callOut = (job: { id: number }) =>
    losePro(server, account, { job_id: job.id, homekeeper_id: ingrid, cause: 'call_out' });
  // Lets pros with any rating take the job. It moves to the date and time of the object it is
  // given, so spreading other values over a job picks a new time.
  const move = ({ booking_id, date, start_time }: typeof lost) =>
    client.post(`${api}/bookings/${booking_id}/reschedule`, {
      booking: { service_type_key: cleaning, preferred_start_date: date, preferred_start_time: start_time },
      rating_options: { hk_rating: 'any_rating' },
    });

  // Moves the job to the very time it already has, at which Ingrid must not be given it again.
  await move(lost);
  assert.notDeepEqual(crew(lost), ['Ingrid']);

  // An unusual minute that is not among the regular starts, such as 09:30 or 11:00. If it is
  // offered, it can only come from the job's own time. It has to be set before she calls out.
  server.store.update(jobs, account, next.id, { start_time: '10:10' });
  callOut(next);
  const isOffered = async (date: string, start_time: string) => {
    const offered: { cleaning: { date: string; start_time: string } }[] = await client.get(
      `${api}/cleanings/${next.id}/substitute-times`,
    );
    return offered.some(({ cleaning }) => cleaning.date === date && cleaning.start_time === start_time);
  };
  assert.ok(await isOffered(next.date, '10:10'));
  const [first, second] = [
    { date: addDays(next.date, 1), start_time: '20:00' },
    { date: day(6), start_time: '12:30' },
  ];
  await client.post(`${api}/cleanings/${next.id}/request-substitutes`, { times: [first, second] });
  // The first of the wished times becomes the time of the job at once, while pros are still asked
  // about both.
  assert.partialDeepStrictEqual(now(next), first);
  // The time that the job had before stays on offer, although the job itself now stands a day
  // later.
  assert.ok(await isOffered(next.date, '10:10'));
  assert.ok(await isOffered(addDays(first.date, 3), '20:00'), 'the days after the new one');
  acceptRequest(server, account, {
    job_id: next.id,
    homekeeper_id: proId('Mateo'),
    date: second.date,
    time: second.start_time,
  });
  // The pro chose the second wish, so the job moves once more, and the search is over.
  assert.partialDeepStrictEqual(now(next), { ...second, search: null });
  // She only could not come at the time that the job had then.
  await move({ ...next, ...second, date: day(7) });
  assert.deepEqual(crew(next), ['Ingrid']);

  for (const _ of [1, 2]) reportNoAccess(server, account, { job_id: locked.id });
  // After two reports that nobody could get in, a move has to open the job again. Both the
  // progress and the issue go back to their first state.
  await move({ ...locked, date: addDays(locked.date, 1) });
  assert.partialDeepStrictEqual(now(locked), { job_progress: 'scheduled', issue: null });

  callOut(last);
  // Who gets jobs unasked gets none on the day on which they have called out.
  for (const [priority, name] of ['Ingrid', 'Mateo'].entries()) {
    const place = server.store.list(proPriorities, account).find((one) => one.homekeeper_id === proId(name));
    // Ingrid comes first and gets jobs without being asked, Mateo comes second and is asked. The
    // index of the loop is the priority.
    server.store.update(proPriorities, account, place?.id ?? 0, {
      collection: 'favorited',
      priority,
      ignore_homekeeper_availability: name === 'Ingrid',
    });
  }
  // A range within one day until 18:30, plus a spare start at 20:00 that lies outside it.
  const requestOn = async (date: string) => {
    const times = { start_time_no_earlier_than: '08:00', end_time_no_later_than: '18:30' };
    const booking = { service_type_key: cleaning, start_date_no_earlier_than: date, ...times };
    return jobOf(
      await client.post(`${api}/bookings`, {
        address_id,
        booking: { ...booking, end_date_no_later_than: date },
        backup_times_blocks: [{ date, start_time: '20:00' }],
      }),
    );
  };
  // On the day of her call-out even the pro who gets jobs unasked is passed over, so nobody has
  // the job yet. A day later the same request goes straight to her.
  const request = await requestOn(last.date);
  assert.deepEqual(crew(request), []);
  const offers = server.store
    .where(searchSteps, account, 'job_id', request.id)
    .map((step) => step.notifications);
  // Both the range and the spare time must stand in one message. The pattern does not cross a
  // quotation mark, so it cannot join the texts of two messages.
  assert.match(JSON.stringify(offers), /8:00am, or [^"]* 8:00pm/);
  assert.deepEqual(crew(await requestOn(addDays(last.date, 1))), ['Ingrid']);

  const { main_team_id: team_id } = server.store.get(pros, platform, proId('Mateo')) ?? assert.fail();
  // Sets the clock to a time at the property and signs in again under it. The mock has to be reset
  // before it can be enabled a second time, and only `Date` is replaced, so timers keep running.
  const giveAt = async (time: string, { booking_id }: { booking_id: number }) => {
    t.mock.timers.reset();
    t.mock.timers.enable({ apis: ['Date'], now: DateTime.fromISO(time, { zone }).toMillis() });
    const later = await signInAs(server, 'weekly@example.com');
    return later.send('POST', `${api}/bookings/${booking_id}/replace-team`, { team_id });
  };
  assert.equal((await giveAt(`${last.date}T13:10`, request)).status, 200);
  // At 13:10 the earlier part of the range is gone, and the job gets the next half hour, 13:30.
  assert.equal(now(request).start_time, '13:30');
  // On the morning after the job's day its time is over, so giving it to a team is refused.
  const given = await giveAt(`${addDays(last.date, 1)}T05:00`, last);
  assert.equal(given.body.error.message, 'This time has already passed.');
});

test('work can be replaced only once, which costs nothing extra, even at another property', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, job, jobOf, paid } = await customer(server);
  const old = await client.post(`${api}/bookings`, job(5, '14:00', []));
  // The old booking is named in `reschedule_booking_id`, which makes the new one take its place.
  // The body is used again below with other addresses.
  const moved = { ...job(5, '14:00', []), reschedule_booking_id: old.booking_id };

  const stranger = await customer(server, 'weekly@example.com');
  // Uses the stranger's own property, so what is refused with 404 is the booking of somebody else
  // and not the address.
  const foreign = { ...moved, address_id: stranger.address_id };
  assert.equal((await stranger.client.send('POST', `${api}/bookings`, foreign)).status, 404);
  const home = server.store.get(addresses, account, address_id) ?? assert.fail();
  // A second property with the same details, so that a move between two properties can be tried.
  const other = server.store.create(addresses, account, home);
  const away = await client.post(`${api}/bookings`, { ...moved, address_id: other.id });
  assert.equal(paid(jobOf(away)), 12500);
  // New work in its place is not moved. Without a plan, as after auto-schedule, a single job costs more.
  server.store.update(bookings, account, away.booking_id, { plan_id: null });
  // The empty `keep_booking_ids` marks new work in the place of the old instead of a move. Hence
  // it costs the 15600 of a single job, not the 12500 of the moved one.
  const inPlaceOf = { address_id: other.id, reschedule_booking_id: away.booking_id, keep_booking_ids: [] };
  const added = await client.post(`${api}/bookings`, { ...job(6, '14:00', []), ...inPlaceOf });
  assert.equal(paid(jobOf(added)), 15600);

  // Somebody else had the same job open, or one that is cancelled by now.
  const skipped = await client.post(`${api}/bookings`, job(7, '14:00', []));
  await client.post(`${api}/bookings/${skipped.id}/cancel`);
  // The two reasons are told apart: a job with a successor was rescheduled, while one that was
  // called off without any was cancelled.
  for (const [{ id }, reason] of [
    [old, 'This job was already rescheduled.'],
    [skipped, 'This job was cancelled.'],
  ]) {
    const late = { ...job(6, '14:00', []), reschedule_booking_id: id };
    const { body } = await client.send('POST', `${api}/bookings`, late);
    assert.equal(body.error?.message, reason);
  }
  // Of the four bookings just the added one stands. The first two were replaced and the skipped
  // one was cancelled, and the refused attempts have left nothing.
  assert.equal(server.store.list(jobs, account).filter((job) => !isCancelled(job)).length, 1);
});

test('money for a moved job pays for the new one, even if a pro gets the new job without being asked', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, day, job, jobOf, crew, window } = await customer(server);
  const { store } = server;
  const [ingrid, mateo] = [proId('Ingrid'), proId('Mateo')];
  const old = await client.post(`${api}/bookings`, job(5, '14:00', [ingrid]));
  const place = store.list(proPriorities, account).find((entry) => entry.homekeeper_id === ingrid);
  // Changed after the first booking, so from here on Ingrid gets this customer's jobs without
  // being asked.
  store.update(proPriorities, account, place?.id ?? 0, {
    collection: 'favorited',
    priority: 0,
    ignore_homekeeper_availability: true,
  });
  // Asks for any time on one day and names no pro, so whoever has the job afterwards was picked by
  // the server.
  const move = ({ booking_id }: { booking_id: number }, offset: number) =>
    client.post(`${api}/bookings`, {
      address_id,
      booking: { service_type_key: cleaning, ...window(offset, offset) },
      reschedule_booking_id: booking_id,
    });
  const moved = await move(old, 8);
  assert.deepEqual(crew(jobOf(moved)), ['Ingrid']);

  losePro(server, account, { job_id: jobOf(moved).id, homekeeper_id: ingrid, cause: 'call_out' });
  // Asks Mateo to take the place of the booking that Ingrid has just dropped. It is still open
  // when that booking is moved again.
  const asked = requestPro(server, account, {
    address_id,
    homekeeper_id: mateo,
    service_type_key: cleaning,
    request_times: [{ date: day(8), times: ['14:00'] }],
    replaces: [moved.booking_id],
  });
  const last = await move(moved, 9);
  // She called out on day 8 and can have the job on day 9. The request to Mateo loses what it was
  // to replace and is cancelled.
  assert.deepEqual(crew(jobOf(last)), ['Ingrid']);
  assert.equal(store.get(proRequests, account, asked.id)?.status, 'cancelled');
  assert.match(store.list(notifications, account).at(-1)?.title ?? '', /^Ingrid .+ accepted your job/);
  // Three bookings in a row, but one charge: the money of the first was passed on at each move.
  assert.equal(store.list(charges, account).length, 1);

  reportProgress(server, account, { job_id: jobOf(last).id, progress: 'on_the_way' });
  // Once the pro is on the way the job can no longer be replaced. The call is expected to reject,
  // and the message has to give the reason.
  await assert.rejects(move(last, 10), /already begun/);
});

test('pros who are asked to take over a job or a plan come too late once somebody else has it or the plan is cancelled', async (t) => {
  const server = await serve(t);
  const { client, account, day, job, plan, askPro } = await customer(server);
  const { store } = server;
  // The hours from 10:00 to 16:00 leave room for the start at 10:00 that is accepted below. What
  // is to be replaced comes in the second argument.
  const ask = (name: string, replaced: object) =>
    askPro(9, { homekeeper_id: proId(name), ...replaced }, ['10:00', '16:00']);
  const status = ({ id }: { id: number }) => store.get(proRequests, account, id)?.status;

  const { booking_id } = await client.post(`${api}/bookings`, job(5, '14:00', []));
  const [first, second] = [
    await ask('Mateo', { reschedule_booking_id: booking_id }),
    await ask('Ingrid', { reschedule_booking_id: booking_id }),
  ];
  // One yes is enough: the job has its successor, so the request to the other pro ends as well.
  acceptRequest(server, account, { request_id: first.id, date: day(9), time: '10:00' });
  assert.equal(status(second), 'cancelled');

  const frequency = 'every_week';
  const weekly = await client.post(`${api}/plans`, plan(frequency, [6], []));
  // Asks for a whole plan. Moving one visit or replacing it leaves the plan in place, so the
  // request must still be pending after both.
  const forPlan = await ask('Mateo', { reschedule_plan_id: weekly.id, frequency });
  // One of its visits may change meanwhile.
  await client.post(`${api}/bookings/${weekly.booking_id}/reschedule`, job(7, '14:00', []));
  await client.post(`${api}/bookings`, {
    ...job(7, '09:00', []),
    reschedule_booking_id: weekly.booking_id,
  });
  assert.equal(status(forPlan), 'pending');
  // The plan itself now has a successor, and there is nothing left for the asked pro to take over.
  const moved = await client.post(`${api}/plans/${weekly.id}/reschedule`, plan(frequency, [8], []));
  assert.equal(status(forPlan), 'cancelled');

  // Four requests whose order matches the states expected at the end. Those for the plan and for
  // its visit end with the plan, whereas new work in a visit's place and a request that replaces
  // nothing go on.
  const open = [
    await ask('Mateo', { reschedule_plan_id: moved.id, frequency }),
    await ask('Ingrid', { reschedule_booking_id: moved.booking_id }),
    // New work in place of a visit is still wanted.
    await ask('Ingrid', { reschedule_booking_id: moved.booking_id, keep_booking_ids: [] }),
    await ask('Ingrid', {}),
  ];
  await client.post(`${api}/plans/${moved.id}/cancel`);
  assert.deepEqual(open.map(status), ['cancelled', 'cancelled', 'pending', 'pending']);
});

test('while one pro is asked to take over a job, it stays: cancelling costs the fee, and a pro on the way still comes', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, day, job, window, jobOf, askPro } = await customer(server);
  const { store } = server;
  // Prepares the yes along with the request. 08:30 is the last start that fits into the default
  // hours from 08:00 to 11:00.
  const ask = async (offset: number, replaced: object) => {
    const request = await askPro(offset, replaced);
    return { request_id: request.id as number, date: day(offset), time: '08:30' };
  };
  // Books a job in the afternoon and asks a pro for the same day in its place. Until the yes is
  // used, the booked job stands.
  const agreed = async (offset: number) => {
    const booked = await client.post(`${api}/bookings`, job(offset, '14:00', []));
    return { booked, yes: await ask(offset, { reschedule_booking_id: booked.id }) };
  };
  const [first, second, third] = [await agreed(4), await agreed(5), await agreed(6)];
  reportProgress(server, account, { job_id: jobOf(first.booked).id, progress: 'on_the_way' });
  // The first job has a pro on the way and the second now lies in the past. Neither may be
  // replaced any more, while the third can.
  store.update(jobs, account, jobOf(second.booked).id, { date: day(-1) });
  // Nobody comes beside them, or after they have been there.
  for (const { yes } of [first, second])
    assert.throws(() => acceptRequest(server, account, yes), /Another pro/);
  acceptRequest(server, account, third.yes);
  assert.deepEqual(
    [first, second, third].map(({ booked }) => isCancelled(jobOf(booked))),
    [false, false, true],
  );

  // Who moves the job wants to keep it.
  const { booked, yes } = await agreed(7);
  await client.post(`${api}/bookings/${booked.id}/reschedule`, job(8, '14:00', []));
  assert.equal(store.get(proRequests, account, yes.request_id)?.status, 'cancelled');

  // It counts as moved only with the yes.
  const { booked: late } = await agreed(9);
  // Moves the job to the end of today, so that it is close enough to cost a fee but has normally
  // not begun.
  store.update(jobs, account, jobOf(late).id, { date: day(0), start_time: '23:59' });
  const cancel = `${api}/bookings/${late.id}/cancel`;
  // Claiming that it was moved does not help, as the asked pro has not said yes and there is no
  // new work. The plain cancellation after it goes through and brings the one fee.
  assert.equal((await client.send('POST', `${cancel}?is_moved=true`)).status, 422);
  await client.post(cancel);
  assert.ok(isCancelled(jobOf(late)));
  const fees = store.list(debits, account).filter(({ purpose }) => purpose === 'cancellation_fee');
  assert.equal(fees.length, 1);

  // Nobody takes the day of an open request that is moved. One beside which a job is added, or for which the next guests
  // need somebody, goes on.
  const free_time = { from: `${day(12)}T11:00`, until: `${day(13)}T16:00` };
  for (const [more, change, isEnded] of [
    [{}, {}, true],
    [{ keep_booking_ids: [] }, {}, false],
    [{}, { free_time }, false],
  ] as const) {
    const booking = { service_type_key: cleaning, ...window(12, 13) };
    const open = await client.post(`${api}/bookings`, { address_id, booking });
    // An empty change leaves the booking as it is. In the third case it marks the time between two
    // guests, within the days asked for.
    store.update(bookings, account, open.id, change);
    const details = await client.get(`${api}/booking-details/${open.id}`);
    assert.equal(details.booking.is_between_guests, 'free_time' in change);
    await ask(14, { reschedule_booking_id: open.id, ...more });
    // Nobody has accepted anything here. An open request ends as soon as a pro is asked in its
    // place, unlike the booked jobs above, which wait for the yes.
    assert.equal(isCancelled(jobOf(open)), isEnded);
  }

  // Single jobs share a plan. Those that are added to it while the pro is asked stay.
  const single = await client.post(`${api}/bookings`, job(16, '14:00', []));
  const reschedule_plan_id = store.get(bookings, account, single.id)?.plan_id;
  // The request is meant for the work that the plan holds now. The job added after it belongs to
  // the same plan, and must survive the yes.
  const yesToPlan = await ask(17, { reschedule_plan_id });
  const added = await client.post(`${api}/bookings`, job(18, '14:00', []));
  acceptRequest(server, account, yesToPlan);
  assert.deepEqual(
    [single, added].map((booking) => isCancelled(jobOf(booking))),
    [true, false],
  );
});

test('the settings of a job pass to the work that replaces it, even if a pro is asked first', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, job, plan, day, window, jobOf, askPro } = await customer(server);
  const { store } = server;
  const old = await client.post(`${api}/bookings`, job(5, '14:00', []));
  // Written to the store directly. The `null` values count too, because the comparison below is
  // strict and would not take a missing value for `null`.
  const set = {
    custom_fields: { work_order: 'WO-77' },
    checklist_id: null,
    free_time: { from: '2027-01-04T11:00', until: null },
    // No form asks for them again when a cleaning is moved.
    answers: [{ template_input: { type: 'text_area', label: 'Pets?', data: {} }, data: { value: 'A dog' } }],
  } satisfies Partial<Booking>;
  store.update(bookings, account, old.id, set);
  const link = { issue_report_id: 1, attachable_type: 'Booking' as const, attachable_id: old.id };
  store.create(issueReportAttachments, account, link);
  // Checks that a successor has both the settings and exactly one link to the issue report. It is
  // called after each way of replacing the job.
  const keeps = (id: number) => {
    assert.partialDeepStrictEqual(store.get(bookings, account, id), set);
    assert.equal(linksTo(store, account, 'Booking', id).length, 1);
  };

  const moved = await client.post(`${api}/bookings`, {
    ...job(6, '14:00', []),
    reschedule_booking_id: old.id,
  });
  keeps(moved.id);

  await client.post(`${api}/booking-notes`, { booking_id: moved.id, type: 'text', text: 'Mind the parrot' });
  const first = await askPro(3, { reschedule_booking_id: moved.id });
  // Puts the answers on the request itself, so the next request has to get them from there and not
  // from the booking.
  store.update(proRequests, account, first.id, { answers: set.answers });
  // Replaces a request that is still open. The first one can no longer be accepted afterwards, and
  // the second still replaces the booking that the first was for.
  const { id: request_id } = await askPro(2, { reschedule_request_id: first.id });
  assert.deepEqual(store.get(proRequests, account, request_id)?.answers, set.answers);
  assert.throws(() => acceptRequest(server, account, { request_id: first.id, date: day(3), time: '08:30' }));
  const { booking_id } = acceptRequest(server, account, { request_id, date: day(2), time: '08:30' });
  keeps(booking_id);
  const noteOf = async (id: number) => (await client.get(`${api}/booking-notes?booking_id=${id}`))[0]?.text;
  assert.equal(await noteOf(booking_id), 'Mind the parrot');

  // Now the plan of the booking is moved as a whole, with a single date. Settings, link and note
  // have to come through this way as well.
  const path = `${api}/plans/${store.get(bookings, account, booking_id)?.plan_id}/reschedule`;
  const last = await client.post(path, plan('once', [9], []));
  keeps(last.booking_id);
  // Who still has its first page open is led there.
  const { booking } = await client.get(`${api}/booking-details/${old.id}`);
  // Points to the end of the chain, past the bookings in between, and not merely to the next one.
  assert.equal(booking.successor_id, last.booking_id);
  assert.equal(await noteOf(last.booking_id), 'Mind the parrot');

  // Who moves a job sees its answers, and may empty them. Who adds one in its place does not.
  const request = { address_id, booking: { service_type_key: 'pool_cleaning.one_hour', ...window(5, 6) } };
  const booking_form = { input_answers: [{ input_id: 1, value: 'Green water' }] };
  const answered = await client.post(`${api}/bookings`, { ...request, booking_form });
  // Sends no answers of its own. With an empty `keep_booking_ids` the old ones are taken over, and
  // without it their absence means that the customer has emptied them.
  const inPlaceOf = ({ id: reschedule_booking_id }: { id: number }, more = {}) =>
    client.post(`${api}/bookings`, { ...request, reschedule_booking_id, ...more });
  const added = await inPlaceOf(answered, { keep_booking_ids: [] });
  assert.equal(store.get(bookings, account, added.id)?.answers[0]?.data.value, 'Green water');
  const emptied = await inPlaceOf(added);
  assert.deepEqual(store.get(bookings, account, emptied.id)?.answers, []);
  // Takes this job away again, as the check at the end lists all jobs that still stand.
  withdrawJob(server, account, { job_id: jobOf({ booking_id: emptied.id }).id });

  // One job in the place of a whole plan does not end with it.
  const { id: reschedule_plan_id } = await client.post(`${api}/plans`, plan('every_week', [10], []));
  // Names a plan but no frequency, so one job takes the place of the weekly visits. It must not be
  // cancelled along with the plan it replaces, and so day 11 stands beside day 9 from before.
  const single = await askPro(11, { reschedule_plan_id });
  acceptRequest(server, account, { request_id: single.id, date: day(11), time: '08:30' });
  const standing = store.list(jobs, account).filter((job) => !isCancelled(job));
  assert.deepEqual(standing.map(({ date }) => date).sort(), [day(9), day(11)]);
});

test('a moved plan keeps the pro who is on the way, and the settings of its jobs', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, plan, day, jobOf, askPro } = await customer(server);
  const { store } = server;
  const noteOf = (booking_id: number) =>
    store.where(bookingNotes, account, 'booking_id', booking_id)[0]?.text;
  // Joins the bookings of one plan with their jobs, read anew at each call. The positions in the
  // result are what old and new visits are compared by.
  const jobsOf = (id: number) =>
    store
      .list(bookings, account)
      .filter((booking) => booking.plan_id === id)
      .map((booking) => ({ ...booking, job: jobOf({ booking_id: booking.id }) }));
  const old = (id: number) => ({ reschedule_plan_id: id });

  // Three ways to the same result. Each takes the id of the old plan and gives that of the new
  // one, which the last has to find through the booking that was agreed.
  const ways: Record<string, (id: number) => Promise<{ id: number }>> = {
    'in one call': (id) => client.post(`${api}/plans/${id}/reschedule`, plan('every_week', [9], [])),
    'new plan first': (id) => client.post(`${api}/plans`, { ...plan('every_week', [9], []), ...old(id) }),
    'a pro is asked': async (id) => {
      const asked = await askPro(9, { frequency: 'every_week', ...old(id) }, ['14:00', '17:00']);
      const start = { request_id: asked.id, date: day(9), time: '14:00' };
      const { booking_id } = acceptRequest(server, account, start);
      return { id: store.get(bookings, account, booking_id)?.plan_id ?? 0 };
    },
  };
  for (const [way, move] of Object.entries(ways)) {
    const { id } = await client.post(`${api}/plans`, plan('every_week', [1], []));
    // `near` is the visit of tomorrow and `far` holds the rest. The default value is worked out
    // only if there is no visit at all, and then fails the test.
    const [near = assert.fail(), ...far] = jobsOf(id);
    // A visit with a pro on the way must stay when the plan is moved, so the new plan takes over
    // from the second visit on.
    reportProgress(server, account, { job_id: near.job.id, progress: 'on_the_way' });
    // The date as the text of the note shows later which old visit a new one got it from.
    for (const { id: booking_id, job } of far) {
      await client.post(`${api}/booking-notes`, { booking_id, type: 'text', text: job.date });
    }
    const { id: task } = await client.post(`${api}/issue-reports`, { title: 'Tap', address_id });
    const link = {
      issue_report_id: task,
      attachable_type: 'Booking' as const,
      attachable_id: far[2]?.id ?? 0,
    };
    store.create(issueReportAttachments, account, link);

    const moved = jobsOf((await move(id)).id);
    // The visit under way goes on, and all the others are cancelled.
    assert.deepEqual(
      jobsOf(id).map(({ job }) => isCancelled(job)),
      [false, ...far.map(() => true)],
      way,
    );
    // One day later than before, the last of them a week after the last old one.
    const notes = moved.map((booking) => noteOf(booking.id));
    // The new visits begin on day 9 with the note of day 8, then 16 with that of 15, and so on.
    // There is one more new visit than old ones to replace, and it gets the note of the last.
    assert.deepEqual(notes, [...far.map(({ job }) => job.date), far.at(-1)?.job.date], way);
    // The report was linked to the third of the replaced visits, so it has to be at the third new
    // one.
    assert.equal(linksTo(store, account, 'Booking', moved[2]?.id ?? 0).length, 1, way);
    // The application ends the old plan itself, unless it has lost the answer. Others may still see it on their pages.
    await client.post(`${api}/plans/${id}/cancel?is_moved=true`);
    // The old plan is gone by now. Ending it, moving it or cancelling one of its visits is refused
    // with the reason, in the words for a plan or for a job.
    const ends = [`plans/${id}/cancel`, `plans/${id}/reschedule`, `bookings/${far[0]?.id}/cancel`];
    const wish = plan('every_week', [10], []);
    const answers = await Promise.all(ends.map((path) => client.send('POST', `${api}/${path}`, wish)));
    assert.deepEqual(
      answers.map(({ body }) => body.error?.message),
      ['plan', 'plan', 'job'].map((work) => `This ${work} was already rescheduled.`),
      way,
    );
    // Clears both the new plan and the visit that was kept, so that the next way starts without
    // them.
    await client.post(`${api}/plans/${moved[0]?.plan_id}/cancel`);
    withdrawJob(server, account, { job_id: near.job.id });
  }

  // To another property only notes go along.
  const home = store.get(addresses, account, address_id) ?? assert.fail();
  const other = store.create(addresses, account, home);
  const { id } = await client.post(`${api}/plans`, plan('every_week', [1], []));
  for (const { id: booking_id, job } of jobsOf(id))
    await client.post(`${api}/booking-notes`, { booking_id, type: 'text', text: job.date });
  // Nobody is on the way this time, so the visits match one to one and the first note goes along
  // too.
  const away = await client.post(`${api}/plans`, {
    ...plan('every_week', [2], []),
    ...old(id),
    address_id: other.id,
  });
  assert.deepEqual(
    jobsOf(away.id).map((booking) => noteOf(booking.id)),
    jobsOf(id).map(({ job }) => job.date),
  );
  // Holds for all that was moved, cancelled and withdrawn above, even though the first visits were
  // only a day away.
  assert.deepEqual(
    store.list(debits, account).filter(({ purpose }) => purpose === 'cancellation_fee').length,
    0,
  );
});

test('a job that replaces a job of a plan joins the plan, unless it was added and is another service', async (t) => {
  const server = await serve(t);
  const { client, account, day, job, plan, jobOf, askPro } = await customer(server);
  const longer = 'regular_cleaning.four_hours';
  const added = { keep_booking_ids: [] };
  for (const [service_type_key, more, goesAlong] of [
    [cleaning, {}, true],
    [longer, {}, true],
    [cleaning, added, true],
    [longer, added, false],
  ] as const) {
    const { id, booking_id } = await client.post(`${api}/plans`, plan('every_week', [5], []));
    // The second visit of the plan, which is replaced through a request to a pro, while the first
    // is replaced by a booking. Both ways must give the same result.
    const [, next] = server.store.list(bookings, account).filter(({ plan_id }) => plan_id === id);
    const booked = await client.post(`${api}/bookings`, {
      ...job(6, '14:00', [], service_type_key),
      reschedule_booking_id: booking_id,
      ...more,
    });
    const replaced = { service_type_key, reschedule_booking_id: next?.id, ...more };
    // The hours from 08:00 to 12:00 just hold the longer service of four hours, if it starts at
    // 08:00.
    const asked = await askPro(13, replaced, ['08:00', '12:00']);
    const agreed = acceptRequest(server, account, { request_id: asked.id, date: day(13), time: '08:00' });
    // Cancelling the plan shows who belongs to it: what has joined it ends too, and what has not
    // stays.
    await client.post(`${api}/plans/${id}/cancel`);
    const ended = [booked, agreed].map((booking) => isCancelled(jobOf(booking)));
    assert.deepEqual(ended, [goesAlong, goesAlong]);
    for (const booking of [booked, agreed]) withdrawJob(server, account, { job_id: jobOf(booking).id });
  }
});

test('quotes for a job request pass to the request that replaces it, as far as they fit', async (t) => {
  const server = await serve(t);
  const { client, account, address_id, day, jobOf } = await customer(server);
  // One day that ends at 18:00, with a beginning that the caller picks. The second request starts
  // later, which narrows the range.
  const ask = (from: string, more = {}) => {
    const window = { start_date_no_earlier_than: day(3), start_time_no_earlier_than: from };
    const end = { end_date_no_later_than: day(3), end_time_no_later_than: '18:00' };
    const booking = { service_type_key: cleaning, ...window, ...end };
    return client.post(`${api}/bookings`, { address_id, booking, ...more });
  };
  const old = await ask('08:00');
  const offers = ['09:00', '14:00'].map((time) => ({ date: day(3), time, amount: 11000 }));
  sendQuote(server, account, { job_id: jobOf(old).id, homekeeper_id: proId('Ingrid'), offers });
  const next = await ask('12:00', { reschedule_booking_id: old.id });
  const quotes = bidsOf(server.store, account, jobOf(next));
  // The start at 09:00 lies before the new range and is dropped, whereas 14:00 is still within it.
  // The quote itself passes on with what is left.
  assert.deepEqual(
    quotes.map((quote) => quote.offers),
    [[offers[1]]],
  );
});

test('an older page, which cancels work before it makes the new work, changes nothing', async (t) => {
  const { client, plan, everything } = await customer(await serve(t));
  const { id, booking_id } = await client.post(`${api}/plans`, plan('every_week', [5], []));
  const before = everything();
  for (const work of [`plans/${id}`, `bookings/${booking_id}`]) {
    // `is_moved` is accepted only after the new work exists. Here there is none, so both the plan
    // and its visit stay as they were.
    const { status, body } = await client.send('POST', `${api}/${work}/cancel?is_moved=true`);
    assert.deepEqual([status, body.error?.message], [422, 'Please reload this page and try again.']);
  }
  assert.equal(everything(), before);
});

test('work that is moved at the last moment costs no cancellation fee', async (t) => {
  const server = await serve(t);
  const { client, account, job, plan, jobOf, day } = await customer(server);
  const { store } = server;
  // Sets the job to the end of today, when cancelling costs a fee. It has to come after the
  // booking and before the change that is tested.
  const makeLate = (work: { booking_id: number }) =>
    store.update(jobs, account, jobOf(work).id, { date: day(0), start_time: '23:59' });

  const skipped = await client.post(`${api}/bookings`, job(4, '14:00', []));
  makeLate(skipped);
  // The one plain cancellation among these, which shows that a fee is due at such a time.
  await client.post(`${api}/bookings/${skipped.id}/cancel`, {});

  const single = await client.post(`${api}/bookings`, job(5, '14:00', []));
  // A single job has a plan as well, and the job can be replaced through it.
  const reschedule_plan_id = store.get(bookings, account, single.id)?.plan_id;
  makeLate(single);
  const moved = await client.post(`${api}/bookings`, { ...job(5, '08:00', []), reschedule_plan_id });

  const oldPlan = await client.post(`${api}/plans`, plan('every_week', [6], []));
  [moved, oldPlan].forEach(makeLate);
  await client.post(`${api}/bookings`, { ...job(7, '14:00', []), reschedule_booking_id: moved.id });
  await client.post(`${api}/plans`, { ...plan('every_week', [8], []), reschedule_plan_id: oldPlan.id });
  assert.ok([single, moved, oldPlan].every((work) => isCancelled(jobOf(work))));
  const fees = store.list(debits, account).filter(({ purpose }) => purpose === 'cancellation_fee');
  // Three late jobs were replaced, by way of a plan, a booking and a new plan, and none of them
  // costs a fee. Only the skipped one does.
  assert.deepEqual(
    fees.map(({ job_id }) => job_id),
    [jobOf(skipped).id],
  );
});

test('a pro’s link adds the pro, who can be booked at any time and without a card', async (t) => {
  const server = await serve(t);
  const client = await signUp(server, { account_type: 'regular' });
  const carla = proId('Carla');
  const place = {
    address1: '1 Main Street',
    city: 'Reno',
    zip: '89501',
    add_state: 'NV',
    country_code: 'US',
  };
  // They have looked around before.
  await client.post(`${api}/addresses`, place);
  // The same place again, now with the pro. It has to be found and not added a second time, as the
  // number of addresses shows.
  const home = await client.post(`${api}/addresses`, { ...place, homekeeper_id: carla });
  assert.equal((await client.get(`${api}/addresses`)).length, 1);
  const [{ key }] = await client.get(
    `${api}/team-address-services?filters[homekeeper_ids]=${carla}&filters[address_ids]=${home.id}`,
  );
  const date = addDays(todayAt(home), 2);
  const planFrom = (day: string) => ({
    address_id: home.id,
    frequency: 'every_week',
    service_type_key: key,
    dates: [{ date: day, time: '05:00', homekeeper_ids: [carla] }],
  });
  // A start at 05:00 with no card on file, at the price that belongs to this pro's key.
  const { booking_id } = await client.post(`${api}/plans`, planFrom(date));
  // What was done yesterday is logged, but nothing is moved there.
  const yesterday = addDays(date, -3);
  const done = {
    booking: { service_type_key: key, preferred_start_date: yesterday, preferred_start_time: '05:00' },
    homekeeper_ids: [carla],
  };
  await client.post(`${api}/plans`, planFrom(yesterday));
  await client.post(`${api}/bookings`, { address_id: home.id, ...done });
  // The same body that was just accepted as a new booking is refused as a move.
  assert.equal((await client.send('POST', `${api}/bookings/${booking_id}/reschedule`, done)).status, 422);

  assert.equal((await client.get(`${api}/addresses/${home.id}`)).plan.team.owner.id, carla);
  const { available_times } = await client.get(
    `api/v1/calendar/available-times-for-service?address_id=${home.id}&service_type_key=${key}&date=${date}`,
  );
  // The calendar begins at 07:30, although 05:00 could be booked above.
  assert.equal(available_times[0].times[0], '07:30');
});

test('the estimate rises with the window’s width and distance', async (t) => {
  const { client, address_id, window } = await customer(await serve(t));
  // The third argument comes after the range and replaces its end time. With 08:00 on the same day
  // the range shrinks to a single moment.
  const chance = async (from: number, to: number, end_time_no_later_than = '23:00'): Promise<number> => {
    const wish = Object.entries({
      service_type_key: cleaning,
      ...window(from, to),
      end_time_no_later_than,
    }).map(([name, value]) => `booking[${name}]=${value}`);
    const path = `${api}/bookings/acceptance-probability-preview?address_id=${address_id}&${wish.join('&')}`;
    return (await client.get(path)).acceptance_probability;
  };
  // Both are for tomorrow, one for 08:00 alone and the other until 23:00.
  const [moment, narrow] = [await chance(1, 1, '08:00'), await chance(1, 1)];
  assert.ok(0 < moment && moment < narrow);
  // Three days give a better chance than one, and so does one day that is a week ahead instead of
  // tomorrow.
  assert.ok(narrow < (await chance(1, 3)) && narrow < (await chance(7, 7)));
});

test('the promotional code gives $10, once for each account', async (t) => {
  const server = await serve(t);
  const code = { gift_code: 'MARLOWVIP3' };
  // Two accounts use the same code, so redeeming it once does not use it up for others. For the
  // same account the check refuses it afterwards.
  for (const client of [await signUp(server), await signUp(server)]) {
    assert.equal((await client.post(`${api}/billing/gift/redeem`, code)).amount, 1000);
    assert.equal((await client.send('POST', `${api}/billing/gift/validate`, code)).status, 422);
  }
});

test('both a newcomer and the person who invited them get credit, the latter once the first job is done', async (t) => {
  const server = await serve(t);
  const { client, account, job, jobOf, paid } = await customer(server, 'realtor@example.com');
  const friend = await signInAs(server, 'weekly@example.com');
  const { referral_code } = (await friend.get(`${api}/me`)).customer_account;
  const given = async (who: Client) =>
    (await who.get(`${api}/billing/balance-history`)).balance_details.map(({ label }: Credit) => label);
  const isValid = async () => (await client.post(`${api}/referral-code/check`, { referral_code })).valid;
  // This customer has no card, and without one the booking would be refused with 402.
  saveCard(server.store, account, cardToken());

  const before = await given(friend);
  assert.ok(await isValid());
  // At 03:00 nobody can be booked. The refusal must not use up the code, which the next booking
  // sends again.
  const refused = { ...job(4, '03:00', []), referral_code };
  assert.equal((await client.send('POST', `${api}/bookings`, refused)).status, 422);
  const work = jobOf(await client.post(`${api}/bookings`, { ...job(4, '14:00', []), referral_code }));
  const charged = server.store.list(charges, account).map(({ amount }) => amount);
  // The job counts as paid in full, but the card is charged 1000 less, which the credit covers.
  // The code is spent with this booking, while the friend has nothing more so far.
  assert.deepEqual([charged, await isValid(), await given(friend)], [[paid(work) - 1000], false, before]);

  completeJob(server, account, { job_id: work.id });
  const second = jobOf(await client.post(`${api}/bookings`, job(5, '14:00', [])));
  completeJob(server, account, { job_id: second.id });
  // Two jobs are done and one credit has come, so the second job brings the friend nothing.
  assert.equal((await given(friend)).length, before.length + 1);

  // Typed where gift cards are, it counts as well.
  const other = await signUp(server);
  const redeem = () => other.send('POST', `${api}/billing/gift/redeem`, { gift_code: referral_code });
  // The two calls run one after the other, and the second finds the code already used.
  assert.deepEqual([(await redeem()).status, (await redeem()).status], [200, 422]);
});

test("a partner's discount is for cleanings, also of a running plan, and keeps no pro away", async (t) => {
  const server = await serve(t);
  const { client, account, address_id, free } = await customer(server, 'weekly@example.com');
  const rows = async () => {
    const table = await client.get(`${api}/no-team-address-services?filters[address_ids]=${address_id}`);
    return table as { id: number; key: string; prices: { base_price: number | null } }[];
  };
  const priceOf = async (key: string) => (await rows()).find((row) => row.key === key)?.prices.base_price;
  // The last booking that has a price, which here belongs to the plan that is already running.
  const planned = () => server.store.list(bookings, account).findLast(({ price }) => price)?.price;
  const drain = 'plumbing.drain_cleaning';
  // Read before the codes, to show afterwards what has changed and what has not.
  const [before, times, drainPrice] = [planned(), await free('all'), await priceOf(drain)];

  for (const code of ['uzohomes', 'tekra']) await client.post(`${api}/signup/gift-codes/${code}`, {});
  // The cleaning falls from 12500 to 10600, and the price of the other service stays as it was.
  assert.deepEqual([await priceOf(cleaning), await priceOf(drain)], [10_600, drainPrice]);
  // The lower price must not cost the customer any pro or start.
  assert.deepEqual(await free('all'), times);
  assert.deepEqual([before, planned()], [12_500, 10_600]);

  // A price that the customer names is what they pay.
  const row = (await rows()).find(({ key }) => key === cleaning);
  const new_prices = [{ no_team_address_service_id: row?.id, price: 14_400 }];
  await client.post(`${api}/addresses/${address_id}/change-services-prices`, { new_prices });
  // The discount is not taken off again from a price that the customer has set.
  assert.equal(await priceOf(cleaning), 14_400);
});

test("the check refuses a group manager's gift code, because they could not redeem it", async (t) => {
  const member = await signInAs(await serve(t), 'rental.manager@example.com');
  const { status } = await member.send('POST', `${api}/billing/gift/validate`, { gift_code: 'MARLOWVIP3' });
  // The code itself is valid, since other accounts redeem it, so the refusal is about who asks.
  assert.equal(status, 403);
});

test('finding new pros is turned off and on again for the account', async (t) => {
  const client = await signInAs(await serve(t), 'office@example.com');
  // The order matters: the second key has to replace the first, which shows that the setting can
  // be turned back.
  for (const key of ['never_use_vesk', 'substitutes_on']) {
    await client.post(`${api}/waterfall-settings`, { service_type_id: 1, key });
    assert.deepEqual(await client.get(`${api}/waterfall-settings?service_type_id=1`), { key });
  }
});

test('a booking reaches a webhook once, and a refused one not at all', async (t) => {
  const { client, job, jobOf } = await customer(await serve(t), 'weekly@example.com');
  const events = ['booking.scheduled', 'booking.accepted'];
  // The address is a path on this same server, which keeps what is posted there so that the test
  // can read it back.
  await client.post(`${api}/webhooks`, { webhook_url: '/local/hooks/jobs', channel: 'webhook', events });
  const order = job(4, '14:00', [proId('Wen')]);
  const booked = await client.post(`${api}/bookings`, order);
  // The same order again meets the job that the pro has just been given.
  assert.equal((await client.send('POST', `${api}/bookings`, order)).status, 422);

  const [post, ...others] = await client.get('local/hooks/jobs');
  // Signed up for two events, but one post has come, for the booking that went through. An empty
  // rest shows that neither the other event nor the refused order was sent.
  assert.deepEqual([post.body.event_type, post.body.data.id, others], [events[0], jobOf(booked).id, []]);
});
