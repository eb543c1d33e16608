import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { requestAgain, requestJob } from '../jobs/new-jobs.ts';
import { addDays, todayAt, windowFrom } from '../jobs/times.ts';
import { acceptRequest, declineJob, sendQuote } from '../outside/pros-asked.ts';
import { callOut, reportCancellation, reportNoAccess } from '../outside/pros-at-work.ts';
import { addresses } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import { findJob, jobOfBooking } from '../records/job.ts';
import { notifications } from '../records/notification.ts';
import { proRequests } from '../records/pro-request.ts';
import { pros, prosOfAccount } from '../records/pro.ts';
import { stepsOf } from '../records/search-step.ts';
import { platform } from '../store.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';
const service_type_key = 'regular_cleaning.two_and_a_half_hours';

/** A host whose new home has these pros, in this order. It is Monday, 8:00am there. */
async function setUp(t: TestContext, ...names: string[]) {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T08:00-08:00') });
  const server = await start(t, { samples: true });
  const { store } = server;
  const client = await signInAs(server, 'rental@example.com');
  const { id: account } = await client.get(`${api}/me`);
  const pro = (name: string) =>
    prosOfAccount(store, account).find(({ first_name }) => first_name === name)?.id ?? assert.fail(name);
  const place = { address1: '1 Main Street', city: 'San Diego', zip: '92101', country_code: 'US' };
  const { id: address_id } = await client.post(`${api}/addresses`, { ...place, add_state: 'CA' });
  await client.post(`${api}/addresses/${address_id}/homekeeper-list/add-homekeepers`, {
    service_type_id: 1,
    homekeeper_ids: names.map(pro),
  });
  const today = todayAt(store.get(addresses, account, address_id) ?? assert.fail());
  const day = (days: number) => addDays(today, days);
  return {
    client,
    store,
    account,
    address_id,
    day,
    /** Time stands still until the code that runs now has ended. */
    at: async (time: string, days = 0) => t.mock.timers.setTime(Date.parse(`${day(days)}T${time}-08:00`)),
    by: <Result>(
      name: string,
      act: (
        backEnd: typeof server,
        account: number,
        what: { job_id: number; homekeeper_id: number },
      ) => Result,
      { id: job_id }: { id: number },
    ) => act(server, account, { job_id, homekeeper_id: pro(name) }),
    request: (days: number, from = '10:30', until = '18:00') =>
      requestJob(
        server,
        account,
        { address_id, service_type_key, price: 12500 },
        {
          start_date_no_earlier_than: day(days),
          start_time_no_earlier_than: from,
          end_date_no_later_than: day(days),
          end_time_no_later_than: until,
        },
      ).job,
    quote: (
      name: string,
      { id: job_id }: { id: number },
      offer: { date: string; time: string; amount: number },
    ) =>
      sendQuote(server, account, {
        job_id,
        homekeeper_id: pro(name),
        offers: [offer],
        instant_booking: false,
      }),
    job: ({ id }: { id: number }) => findJob(store, account, id),
    asked: (job: { id: number }) =>
      names.filter((name) =>
        stepsOf(store, account, job).some(
          (step) => step.homekeeper_id === pro(name) && step.contacted_at && !step.resolved_at,
        ),
      ),
    news: () => store.list(notifications, account).map(({ title }) => title),
  };
}

test('a pro who dropped out of a job is only left out on that day', async (t) => {
  const { client, store, account, address_id, day, at, by, request, job, asked, news } = await setUp(
    t,
    'Nina',
    'Omar',
  );
  const reportNoShow = async ({ id: job_id, booking_id }: { id: number; booking_id: number }) => {
    const { booking } = await client.get(`${api}/booking-details/${booking_id}`);
    const [{ id: homekeeper_id }] = booking.current_job.homekeepers;
    await client.post(`api/v1/customers/${account}/homekeeper-did-not-show-up`, {
      job_id,
      homekeeper_ids: [],
      add_credit: false,
      amount: 0,
      performances: [{ performance: 'no_show', homekeeper_id }],
    });
    return homekeeper_id;
  };
  const book = (start: string, ...homekeeper_ids: number[]) => {
    const booking = { service_type_key, preferred_start_date: day(0), preferred_start_time: start };
    return client.send('POST', `${api}/bookings`, { address_id, booking, homekeeper_ids });
  };
  const absent = request(0);
  by('Nina', acceptRequest, absent);
  const { booking_id } = (await book('11:00')).body;
  await at('11:30');
  await reportNoShow(absent);
  assert.deepEqual(asked(request(0, '12:00')), ['Omar']);
  const chosen = await reportNoShow(jobOfBooking(store, account, booking_id));
  assert.equal((await book('14:00', chosen)).status, 422);

  const ill = request(3);
  by('Nina', acceptRequest, ill);
  by('Nina', callOut, ill);
  assert.deepEqual([asked(ill), asked(request(3))], [['Omar'], ['Omar']]);
  await client.post(`${api}/cleanings/${ill.id}/request-substitutes`, {
    times: [{ date: day(5), start_time: '11:00' }],
  });
  assert.deepEqual([job(ill).date, asked(ill)], [day(5), ['Nina']]);

  const lists = await client.get(`${api}/addresses/${address_id}/homekeeper-list?service_type_id=1`);
  const omar = Object.values<{ id: number; object: { first_name: string } }[]>(lists)
    .flat()
    .find(({ object }) => object.first_name === 'Omar');
  await client.put(`${api}/address-homekeeper-priorities/${omar?.id}`, {
    ignore_homekeeper_availability: true,
  });
  by('Nina', acceptRequest, ill);
  by('Nina', callOut, ill);
  assert.match(
    news().at(-1) ?? '',
    /^Omar .* accepted your job at 1 Main Street on Jan 9, 2027 at 11:00am\.$/,
  );
  // The guests leave a day later, before anybody else was found.
  by('Omar', callOut, ill);
  const window = { ...windowFrom(day(6), '12:00', service_type_key), end_time_no_later_than: '18:00' };
  by('Omar', (server, id, { job_id }) => requestAgain(server, id, { job_id }, window), ill);
  await at('14:00');
  assert.equal(job(ill).job_progress, 'scheduled');
  assert.ok(news().some((title) => /^Omar .* on Jan 10, 2027 at 12:00pm\.$/.test(title)));
});

test('a substitute for a pro who dropped out costs no more for coming today, however they are booked', async (t) => {
  const { client, store, account, address_id, day, by, request } = await setUp(t, 'Nina', 'Omar');
  const later = { service_type_key, preferred_start_date: day(0), preferred_start_time: '17:00' };
  const book = async () => {
    const { booking_id } = await client.post(`${api}/bookings`, { address_id, booking: later });
    return store.get(bookings, account, booking_id)?.same_day_price;
  };
  assert.ok(await book());
  const lost = request(0);
  by('Nina', acceptRequest, lost);
  by('Nina', callOut, lost);
  const [{ id: homekeeper_id } = assert.fail()] = store.list(pros, platform);
  const { id } = await client.post(`api/v2/customer/addresses/${address_id}/availability-requests`, {
    homekeeper_id,
    service_type_key,
    request_time_blocks: [{ date: day(0), times: [{ start_time: '12:00', end_time: '18:00' }] }],
    reschedule_booking_id: lost.booking_id,
  });
  assert.equal(store.get(proRequests, account, id)?.same_day_price, null);
  await client.post(`${api}/bookings/${lost.booking_id}/reschedule`, { booking: later });
  assert.equal(store.get(bookings, account, lost.booking_id)?.same_day_price, null);
  // The one who was asked in its place is not any more, and it can't be cancelled for nothing.
  assert.equal(store.get(proRequests, account, id)?.status, 'cancelled');
  const { booking } = await client.get(`${api}/booking-details/${lost.booking_id}`);
  assert.ok(booking.cancellation_fee);
  const other = request(0);
  by('Nina', acceptRequest, other);
  by('Nina', callOut, other);
  assert.equal(await book(), null);
});

test('a pro who takes a job after its start begins late, if guests leave enough time', async (t) => {
  const { client, address_id, day, at, by, request, job } = await setUp(t, 'Nina', 'Omar');
  const [free, full] = [request(0), request(0)];
  for (const one of [free, full]) {
    by('Nina', acceptRequest, one);
    by('Nina', callOut, one);
  }
  await at('12:40');
  by('Omar', acceptRequest, free);
  assert.equal(job(free).start_time, '13:00');

  await client.post(`${api}/guest-reservations`, {
    address_id,
    check_in_date: day(0),
    check_in_time: '15:00',
    check_out_date: day(2),
  });
  assert.throws(() => by('Omar', acceptRequest, full), /already passed/);
});

test('a search fails once no pro could come in time, but the customer may still give the job to a private pro that day', async (t) => {
  const { client, store, account, address_id, day, at, by, request, quote, job, news } = await setUp(
    t,
    'Nina',
    'Omar',
  );
  const dates = { check_in_date: day(0), check_in_time: '15:00', check_out_date: day(2) };
  await client.post(`${api}/guest-reservations`, { address_id, ...dates });
  const [lost, forgotten] = [request(0, '10:30', '15:00'), request(0, '10:30', '15:00')];
  for (const one of [lost, forgotten]) {
    by('Nina', acceptRequest, one);
    by('Nina', callOut, one);
  }
  const quoted = request(0, '10:30', '15:00');
  quote('Omar', quoted, { date: day(0), time: '13:00', amount: 11000 });
  await at('12:29');
  assert.equal(job(lost).search, 'after_call_out');
  await at('12:30');
  assert.deepEqual([job(lost).search, job(quoted).search], ['failed', 'asked_for']);
  assert.match(news().at(-1) ?? '', /^We could not find a pro/);
  assert.throws(() => by('Omar', acceptRequest, lost), /already passed/);

  const rosa = prosOfAccount(store, account).find(({ first_name }) => first_name === 'Rosa');
  const assign = async ({ booking_id }: { booking_id: number }) =>
    (await client.send('POST', `${api}/bookings/${booking_id}/replace-team`, { team_id: rosa?.main_team_id }))
      .status;
  await at('16:10');
  assert.deepEqual([await assign(lost), job(lost).start_time], [200, '16:30']);
  await at('08:00', 1);
  assert.equal(await assign(forgotten), 422);
});

test('while an accepted quote waits for its pro to confirm, nobody else is asked for a day', async (t) => {
  const { client, day, at, by, request, quote, asked, news } = await setUp(t, 'Nina', 'Omar', 'Rosa');
  const offer = { date: day(4), time: '08:00', amount: 11000 };
  const takeQuote = async (job: { id: number; booking_id: number }) => {
    const { homekeeper_id } = quote('Rosa', job, offer);
    const choice = { booking_id: job.booking_id, homekeeper_id, ...offer, instant_booking: false };
    await client.post(`${api}/bookings/${job.booking_id}/accept-potential-homekeeper`, choice);
  };
  const [job, forgotten] = [request(4, '08:00'), request(4, '08:00')];
  await takeQuote(job);
  await takeQuote(forgotten);
  by('Nina', declineJob, job);
  assert.deepEqual(asked(job), []);
  assert.throws(() => by('Omar', acceptRequest, job), /the quote of another pro/);
  by('Rosa', declineJob, job);
  assert.deepEqual(asked(job), ['Omar']);

  await at('07:00', 1);
  assert.deepEqual(asked(forgotten), ['Nina']);
  await at('09:00', 1);
  assert.deepEqual(asked(forgotten), ['Nina', 'Omar', 'Rosa']);
  assert.match(news().at(-1) ?? '', /^Rosa .* has not confirmed the job at 1 Main Street yet/);
});

test('after a call-out the usual backup times count, on days that are free before the next guests', async (t) => {
  const { client, address_id, day, by, request } = await setUp(t, 'Nina');
  const settings = `api/v1/customers/${(await client.get(`${api}/me`)).id}/settings/reschedule`;
  const times = [0, 1, 2, 3, 4, 5, 6].map((week_day) => ({
    week_day,
    start_time: '13:00',
    // Tuesday leaves too little time.
    end_time: week_day === 1 ? '15:00' : '18:00',
  }));
  await client.put(settings, { ...(await client.get(settings)), times });
  const backupTimes = async () => {
    const job = request(0);
    by('Nina', acceptRequest, job);
    by('Nina', callOut, job);
    const { substitute_search } = await client.get(`${api}/booking-details/${job.booking_id}`);
    await client.post(`${api}/bookings/${job.booking_id}/cancel`);
    return substitute_search.backup_times.map(({ date }: { date: string }) => date);
  };
  assert.deepEqual(await backupTimes(), [2, 3, 4, 5, 6, 7].map(day));
  request(3);
  await client.post(`${api}/guest-reservations`, {
    address_id,
    check_in_date: day(5),
    check_out_date: day(6),
  });
  assert.deepEqual(await backupTimes(), [2, 4].map(day));
});

test('a job that was cancelled by phone in good time costs nothing, even if the customer confirms it on the day', async (t) => {
  const { client, at, by, request, job, news } = await setUp(t, 'Nina');
  const [calledOff, kept] = [request(0, '17:00', '20:00'), request(0, '17:00', '20:00')];
  for (const job of [calledOff, kept]) by('Nina', acceptRequest, job);
  const fee = async ({ booking_id }: { booking_id: number }) =>
    (await client.get(`${api}/booking-details/${booking_id}`)).booking.cancellation_fee;
  assert.equal(await fee(kept), 6250);
  await at('12:00', -5);
  by('Nina', reportCancellation, calledOff);
  await at('12:00');
  assert.deepEqual([await fee(calledOff), await fee(kept)], [0, 6250]);

  // Its time is over by the clock, and it was paid.
  await at('21:00');
  await client.get(`${api}/me`);
  by('Nina', reportNoAccess, kept);
  await at('21:00', 1);
  const progress = [calledOff, kept].map((one) => job(one).job_progress);
  assert.deepEqual(progress, ['client_cancelled', 'client_cancelled']);
  assert.match(news().at(-2) ?? '', /counts as cancelled, as your pro reported\.$/);
  assert.match(news().at(-1) ?? '', /counts as cancelled, as your pro reported\. You get \$62\.50 back\.$/);
});

test('no pro comes to a deleted property any more', async (t) => {
  const { client, address_id, day, at, by, request, quote, job } = await setUp(t, 'Nina', 'Omar');
  const offer = { date: day(3), time: '11:00', amount: 12500 };
  const sought = request(0, '10:00', '14:00');
  const choice = { ...offer, homekeeper_id: quote('Nina', sought, offer).homekeeper_id };
  await client.post(`${api}/bookings/${sought.booking_id}/accept-potential-homekeeper`, choice);
  const lost = request(0, '09:00', '12:00');
  by('Omar', acceptRequest, lost);
  by('Omar', callOut, lost);
  await at('15:00');
  await client.delete(`${api}/addresses/${address_id}`);

  assert.throws(() => by('Nina', acceptRequest, sought), /This property does not exist any more/);
  const times = [{ date: day(3), start_time: '11:00' }];
  const { status } = await client.send('POST', `${api}/cleanings/${lost.id}/request-substitutes`, { times });
  assert.deepEqual([status, job(lost).date], [422, day(0)]);
});
