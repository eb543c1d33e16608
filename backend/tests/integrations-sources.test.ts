import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { assignPro } from '../jobs/assignment.ts';
import { createJob } from '../jobs/new-jobs.ts';
import { requestPro } from '../jobs/pro-requests.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { saveCard } from '../money/methods.ts';
import { calendarText, publishFeed, type FeedEvent } from '../outside/calendar-feeds.ts';
import { issueCode } from '../outside/partner-sign-in.ts';
import { changePartnerStay, revokePartnerAccess } from '../outside/partner-system.ts';
import { acceptRequest } from '../outside/pros-asked.ts';
import { addresses } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { changeJob, isCancelled, jobs } from '../records/job.ts';
import { pros } from '../records/pro.ts';
import { reservations } from '../records/reservation.ts';
import { searchSteps, stepsOf, type SearchStep } from '../records/search-step.ts';
import { sourceType } from '../records/source-type.ts';
import { sources } from '../records/source.ts';
import { cardToken } from '../samples/cards.ts';
import { readFeed } from '../stays/read-feed.ts';
import { platform } from '../store.ts';
import { signInAs, signUp, start } from './client.ts';

const api = 'api/v1/customer';
const sourcesPath = `${api}/guest-reservation-sources`;
const cleaning = 'regular_cleaning.two_and_a_half_hours';
const day = (offset: number) => addDays(todayAt({ timezone: 'America/Los_Angeles' }), offset);
const event = (uid: string, from: number, until: number): FeedEvent => ({
  uid,
  check_in_date: day(from),
  check_out_date: day(until),
});
const feedBody = (address_id: number, url: string, name = 'Airbnb') => ({
  guest_reservation_source_type_id: sourceType(name, 'icalendar').id,
  data: { address_id, url },
});
const directBody = (name: string, data?: object) => ({
  guest_reservation_source_type_id: sourceType(name, 'api').id,
  data,
});

async function setUp(t: TestContext, { samples = false } = {}) {
  const server = await start(t, { samples });
  const owner = await signUp(server);
  const { id: account } = await owner.get(`${api}/me`);
  const place = { city: 'San Diego', zip: '92101', add_state: 'CA', country_code: 'US' };
  const { id: address_id } = await owner.post(`${api}/addresses`, {
    ...place,
    address1: '1205  pacific highway',
    address2: 'unit 4',
  });
  const work = () => server.store.list(jobs, account).filter((job) => !isCancelled(job));
  return {
    server,
    owner,
    account,
    address_id,
    schedule: (more: object = {}) =>
      owner.post(`${api}/automatic-booking-settings/create-many`, {
        address_ids: [address_id],
        automatic_booking_enabled: true,
        booking_start_time_no_earlier_than: '10:00',
        booking_end_time_no_later_than: '17:00',
        book_when_days_left_to_check_in_date_is_within: 28,
        max_days_to_perform_job_after_checkout: 0,
        bookable_service_keys: cleaning,
        ...more,
      }),
    connect: (events: FeedEvent[] | string, name = 'house') =>
      owner.post(sourcesPath, feedBody(address_id, publishFeed(server, name, events))),
    publish: (events: FeedEvent[], name = 'house') => publishFeed(server, name, events),
    sync: ({ id }: { id: number }) => owner.send('POST', `${sourcesPath}/${id}/start-sync`, {}),
    enter: (from: number, until: number, more: object = {}) =>
      owner.send('POST', `${api}/guest-reservations`, { address_id, ...event('', from, until), ...more }),
    stays: () => server.store.list(reservations, account),
    work,
    /** A pro of the platform takes the job. */
    take: (job?: { id: number }) => {
      const [pro] = server.store.list(pros, platform);
      assignPro(server, account, { job_id: job?.id ?? 0, homekeeper_id: pro?.id ?? 0 });
      return pro?.id;
    },
    crews: () =>
      work().map((job) => [job.id, job.date, sharesOf(server.store, account, job)[0]?.homekeeper_id]),
    lastRun: async () => (await owner.get(`${api}/guest-reservation-source-sync-runs`))[0],
  };
}

test('stays of a feed get jobs, which move and end with them', async (t) => {
  const { server, account, owner, schedule, connect, sync, stays, work, take } = await setUp(t, {
    samples: true,
  });
  await schedule();
  const source = await connect([
    event('a', 2, 5),
    event('b', 8, 10),
    event('c', 12, 14),
    event('far', 40, 42),
  ]);
  assert.deepEqual(
    work().map((job) => [job.date, job.start_time, job.requested_until]),
    [5, 10, 14].map((offset) => [day(offset), '10:00', `${day(offset)}T17:00`]),
  );
  const [first] = work();
  const pro = take(first);

  publishFeed(server, 'house', [
    event('a', 2, 6),
    { ...event('c', 12, 14), isCancelled: true },
    event('new id', 40, 42),
  ]);
  await sync(source);
  const afterOne = [stays(), server.store.list(jobs, account)];
  await sync(source);
  assert.deepEqual([stays(), server.store.list(jobs, account)], afterOne);
  assert.deepEqual(
    stays().map(({ status }) => status),
    ['active', 'inactive', 'inactive', 'active'],
  );
  assert.deepEqual(
    work().map((job) => [job.id, job.date, job.job_progress]),
    [[first?.id, day(6), 'request_waiting_reply']],
  );
  const asked = server.store
    .list(searchSteps, account)
    .find((step) => step.contacted_at && !step.resolved_at);
  assert.equal(asked?.homekeeper_id, pro, 'the pro who had the job is asked first');

  const calendar = await owner.get(
    `${api}/calendar-view?calendar_start_date=${day(7)}&calendar_end_date=${day(20)}`,
  );
  assert.deepEqual(
    calendar.flatMap((day: { reservations: [] }) => day.reservations),
    [],
  );

  publishFeed(server, 'house', [event('a', 2, 6), event('b', 8, 10)]);
  await sync(source);
  assert.deepEqual([stays().length, work().map((job) => job.date)], [4, [day(6), day(10)]]);

  const unwanted = stays().find(({ external_id }) => external_id === 'b');
  await owner.delete(`${api}/guest-reservations/${unwanted?.id}`);
  await sync(source);
  assert.deepEqual([stays().length, work().map((job) => job.date)], [3, [day(6)]]);

  await owner.put(`${sourcesPath}/${source.id}/deactivate`, {});
  assert.deepEqual(
    [await owner.get(`${api}/guest-reservations?state=active`), work(), await owner.get(sourcesPath)],
    [[], [], []],
  );
  await connect([event('a', 2, 6)]);
  assert.deepEqual([stays().length, work().length], [3, 1]);
});

test('a stay that is reported three times has one cleaning, which keeps its pro whichever entry is deleted', async (t) => {
  const { owner, schedule, connect, sync, enter, publish, stays, work, take, crews } = await setUp(t, {
    samples: true,
  });
  const { body: entered } = await enter(2, 5);
  const [first, second] = [await connect([event('a', 2, 5)]), await connect([event('b', 2, 5)], 'other')];
  await schedule();
  const [job, ...doubles] = work();
  assert.deepEqual(doubles, []);
  const pro = take(job);
  // The host's own entry follows the calendar that tells it first.
  publish([event('a', 2, 6)]);
  await sync(first);
  assert.deepEqual(crews(), [[job?.id, day(6), undefined]]);
  take(job);
  await owner.delete(`${api}/guest-reservations/${entered.id}`);
  publish([event('b', 2, 6)], 'other');
  await sync(second);
  await owner.put(`${sourcesPath}/${first.id}/deactivate`, {});
  assert.deepEqual(crews(), [[job?.id, day(6), pro]]);

  await owner.post(`${api}/bookings/${job?.booking_id}/cancel`);
  await connect([event('a', 2, 6)]);
  assert.deepEqual([work(), stays().filter(({ status }) => status === 'active').length], [[], 2]);
});

test('the next guest finds a clean home, and takes over the job for the same check-out', async (t) => {
  const { owner, schedule, connect, sync, publish, stays, work, take, crews } = await setUp(t, {
    samples: true,
  });
  await schedule();
  const source = await connect([event('left', -2, 5), event('gone', 8, 10), event('skipped', 12, 14)]);
  const [early, booked, skipped] = work();
  const pro = take(booked);
  await owner.post(`${api}/bookings/${skipped?.booking_id}/cancel`);
  const byTom = (uid: string, from: number, until: number) => ({
    ...event(uid, from, until),
    summary: 'Tom',
  });
  publish([byTom('next', 2, 6), byTom('new', 9, 10), byTom('other', 12, 14)]);
  await sync(source);
  assert.deepEqual(
    stays().map(({ status }) => status),
    ['inactivated_after_check_in', 'inactive', 'inactive', 'active', 'active', 'active'],
  );
  assert.deepEqual(crews().slice(0, 2), [
    [early?.id, day(2), undefined],
    [booked?.id, day(10), pro],
  ]);
  assert.deepEqual(
    work().map(({ date }) => date),
    [2, 10, 6, 14].map(day),
  );

  // When the next guest cancels, there is more time for a cleaning that nobody has taken. A pro keeps theirs.
  const others = [byTom('new', 9, 10), byTom('other', 12, 14)];
  const told = async (...events: FeedEvent[]) => {
    publish(events);
    await sync(source);
    return crews()[0];
  };
  assert.deepEqual(await told(...others), [early?.id, day(5), undefined]);
  assert.deepEqual(await told(byTom('next', 2, 6), ...others), [early?.id, day(2), undefined]);
  const first = take(early);
  assert.deepEqual(await told(...others), [early?.id, day(2), first]);
});

test('a pro keeps a cleaning where its free time allows, or is asked for the new day, and the host is told', async (t) => {
  const { server, account, owner, address_id, schedule, enter, work, take, crews } = await setUp(t, {
    samples: true,
  });
  await schedule();
  const { body: stay } = await enter(2, 5, { check_out_time: '11:00' });
  const [job] = work();
  const pro = take(job);
  const { id: job_id = 0, booking_id = 0 } = job ?? {};
  const price = () => server.store.get(bookings, account, booking_id)?.price;
  server.store.update(bookings, account, booking_id, { price: 9500 });
  changeJob(server.store, account, job_id, { start_time: '09:30' });
  const news = async (): Promise<string[]> =>
    (await owner.get(`${api}/notifications`)).map(({ title }: { title: string }) => title);
  const leave = (offset: number, check_out_time: string) =>
    owner.put(`${api}/guest-reservations/${stay.id}`, { check_out_date: day(offset), check_out_time });
  const { body: next } = await enter(8, 9, { check_in_time: '16:00' });
  assert.deepEqual([crews()[0], await news()], [[job_id, day(5), pro], []]);

  // With auto-schedule on, others would be asked next, at the price of the list.
  await leave(6, '11:00');
  assert.deepEqual([stepsOf(server.store, account, { id: job_id }).length > 1, price()], [true, 12500]);
  await schedule({ automatic_booking_enabled: false });
  await leave(7, '11:00');
  const [search] = (await owner.get(`${api}/booking-details/${booking_id}`)).waterfall_notification_history;
  assert.deepEqual(
    search.waterfall_notification_history.map(({ data }: { data: SearchStep }) => data.homekeeper_id),
    [pro],
  );
  take(job);
  assert.deepEqual([crews()[0], price()], [[job_id, day(7), pro], 9500]);

  createJob(
    server,
    account,
    { address_id, service_type_key: cleaning },
    { date: day(7), time: '17:00', homekeeper_ids: [] },
  );
  await leave(8, '14:00');
  const [last] = work().filter(({ date }) => date === day(9));
  take(last);
  await owner.delete(`${api}/guest-reservations/${next.id}`);
  const told = await news();
  for (const text of [
    /moves to/,
    /no room .+ cancelled/,
    /A guest will be at/,
    /cancelled, and with it the job/,
  ])
    assert.equal(told.filter((title) => text.test(title)).length, 1, String(text));
});

test('jobs keep to the times that were set after the feed was connected', async (t) => {
  const { schedule, connect, work } = await setUp(t);
  await connect([event('a', 2, 5)]);
  await schedule();
  assert.deepEqual(
    work().map((job) => [job.date, job.start_time]),
    [[day(5), '10:00']],
  );
});

test('a pro who has jobs at two properties at once keeps both if one setting moves them by an hour', async (t) => {
  const { server, owner, account, address_id, schedule, connect, take, work } = await setUp(t, {
    samples: true,
  });
  const place = { address1: '2 Main Street', city: 'San Diego', add_state: 'CA', country_code: 'US' };
  const { id: cabin } = await owner.post(`${api}/addresses`, { ...place, zip: '92101' });
  const setting = { address_ids: [address_id, cabin], bookable_service_keys: 'regular_cleaning.one_hour' };
  await schedule(setting);
  await connect([event('a', 2, 5)]);
  await owner.post(sourcesPath, feedBody(cabin, publishFeed(server, 'cabin', [event('b', 3, 5)])));
  const pro = work().map(take)[0];
  await schedule({ ...setting, booking_start_time_no_earlier_than: '11:00' });
  assert.deepEqual(
    work().map((job) => [job.start_time, sharesOf(server.store, account, job)[0]?.homekeeper_id]),
    [
      ['11:00', pro],
      ['11:00', pro],
    ],
  );
});

test('a feed that cannot be read whole changes nothing, and its run says why', async (t) => {
  const { server, connect, sync, stays, lastRun } = await setUp(t);
  const events = [event('a', 2, 5), event('b', 8, 10)];
  const source = await connect(events);
  const before = stays();
  const whole = calendarText(events);
  for (const [text, reason] of [
    [' \n', /empty/],
    ['<html>Sign in</html>', /not a calendar/],
    [whole.slice(0, whole.lastIndexOf('BEGIN:VEVENT')), /cut off/],
    [whole.replace(/DTSTART.*\r\n/, ''), /damaged/],
  ] as const) {
    publishFeed(server, 'house', text);
    assert.equal((await sync(source)).status, 422);
    const run = await lastRun();
    assert.equal(run.status, 'failure');
    assert.match(run.failure_info.message, reason);
    assert.deepEqual(stays(), before);
  }
});

test('if a feed drops stays that have begun or are over, their jobs stay', async (t) => {
  const { server, schedule, connect, sync, stays, work } = await setUp(t);
  await schedule();
  const source = await connect([event('over', -9, -5), event('here', -1, 3)]);
  publishFeed(server, 'house', []);
  await sync(source);
  assert.deepEqual(
    stays().map(({ status }) => status),
    ['active', 'inactivated_after_check_in'],
  );
  assert.deepEqual(
    work().map((job) => job.date),
    [day(3)],
  );
});

test('the host hears what stays booked after a guest has cancelled, and a disabled feed keeps guests who have arrived', async (t) => {
  const { server, account, owner, address_id, schedule, connect, publish, sync, enter, stays, work } =
    await setUp(t, { samples: true });
  await schedule();
  const { body: entered } = await enter(2, 5);
  await enter(16, 20);
  const source = await connect([
    event('here', -2, 1),
    event('a', 2, 5),
    event('b', 8, 14),
    event('blocked', 16, 20),
  ]);
  // On the first of these days the guest whom the host has entered is there, too.
  for (const offset of [4, 10, 14]) {
    const start = { date: day(offset), time: '11:00', homekeeper_ids: [] };
    createJob(server, account, { address_id, service_type_key: cleaning }, start);
  }
  const before = (await owner.get(`${api}/notifications`)).length;
  // The site has joined days that are blocked. There nobody has cancelled.
  publish([event('here', -2, 1), event('joined', 16, 24)]);
  await sync(source);
  const news: { title: string; page_data: object }[] = await owner.get(`${api}/notifications`);
  assert.equal(news.length, before + 3);
  const opened = news.find(({ title }) => /You have entered the stay/.test(title))?.page_data;
  assert.partialDeepStrictEqual(opened, { data: { guest_reservation_id: entered.id } });
  const keptJobs = (all: typeof news) =>
    all.filter(({ title }) => /Your job on .+ is still booked/.test(title)).length;
  assert.equal(keptJobs(news), 2);

  await owner.put(`${sourcesPath}/${source.id}/deactivate`, {});
  assert.deepEqual(
    work().map(({ date }) => date),
    [5, 20, 1, 4, 10, 14].map(day),
  );
  assert.equal(
    stays().find(({ external_id }) => external_id === 'here')?.status,
    'inactivated_after_check_in',
  );

  // Nor does a job that was booked by hand go with a stay that the host deletes.
  await owner.delete(`${api}/guest-reservations/${entered.id}`);
  assert.equal(keptJobs(await owner.get(`${api}/notifications`)), 3);
});

test("a feed's times are read in the property's zone", () => {
  for (const [start, date, time] of [
    [';VALUE=DATE:20300301', '2030-03-01', null],
    [':20300301', '2030-03-01', null],
    [':20300301T150000', '2030-03-01', '15:00'],
    [':20300301T020000Z', '2030-02-28', '20:00'],
    [';TZID=Asia/Tokyo:20300301T090000', '2030-02-28', '18:00'],
  ]) {
    const lines = [
      'BEGIN:VCALENDAR',
      'BEGIN:VEVENT',
      'UID:a',
      `DTSTART${start}`,
      'DTEND;VALUE=DATE:20300305',
      'END:VEVENT',
      'END:VCALENDAR',
    ];
    const [stay] = readFeed(lines.join('\r\n'), 'America/Chicago');
    assert.deepEqual([stay?.check_in, stay?.check_out.date], [{ date, time }, '2030-03-05']);
  }
});

test("a job is done before the next check-in, and none is booked against the host's wish", async (t) => {
  const { owner, schedule, enter, work } = await setUp(t);
  const windows = () => work().map((job) => `${job.service_type_key} ${job.date} ${job.requested_until}`);
  await enter(2, 5);
  assert.deepEqual(work(), []);
  await schedule({
    max_days_to_perform_job_after_checkout: 3,
    bookable_service_keys: [cleaning, 'laundry.one_hour'],
  });
  const both = (until: string) => [cleaning, 'laundry.one_hour'].map((key) => `${key} ${day(5)} ${until}`);
  assert.deepEqual(windows(), both(`${day(8)}T17:00`));

  const { body: next } = await enter(6, 9, { check_in_time: '15:00' });
  assert.deepEqual(windows().slice(0, 2), both(`${day(6)}T15:00`));

  const [, , skipped] = work();
  await owner.post(`${api}/bookings/${skipped?.booking_id}/cancel`);
  await enter(30, 33);
  assert.equal(work().length, 3);
  for (const is_automatic_booking_enabled of [false, true]) {
    await owner.put(`${api}/guest-reservations/${next.id}/automatic-booking-settings`, {
      automatic_booking_settings: [{ bookable_service_key: cleaning, is_automatic_booking_enabled }],
    });
  }
  assert.equal(work().length, 4);

  await enter(7, 15);
  assert.equal(work().length, 4);
  await owner.delete(`${api}/guest-reservations/${next.id}`);
  assert.deepEqual(
    work().map((job) => job.date),
    [day(5), day(5), day(15), day(15)],
  );
});

test('a turnover is done once, even if one pro was asked for it or the host books it', async (t) => {
  const { server, owner, account, address_id, schedule, enter, work } = await setUp(t, { samples: true });
  const [alone, other] = server.store.list(pros, platform).map(({ id }) => id);
  const ask = (...dates: string[]) =>
    requestPro(server, account, {
      address_id,
      homekeeper_id: alone ?? 0,
      service_type_key: cleaning,
      request_times: dates.map((date) => ({ date, times: ['11:00'] })),
    });
  await schedule();
  const [first, second] = [day(5), day(9)].map((date) => ask(date));
  await enter(2, 5);
  await enter(6, 9);
  const [taken, open] = work();
  const sayYesAlone = (request_id = 0, date: string) =>
    acceptRequest(server, account, { request_id, date, time: '11:00' });
  const sayYes = (job_id = 0) => acceptRequest(server, account, { job_id, homekeeper_id: other ?? 0 });

  sayYesAlone(first?.id, day(5));
  assert.throws(() => sayYes(taken?.id), /not looking for a pro/);
  sayYes(open?.id);
  assert.throws(() => sayYesAlone(second?.id, day(9)), /already been answered/);
  assert.deepEqual(
    work().map((job) => [job.date, job.job_progress]),
    [day(9), day(5)].map((date) => [date, 'scheduled']),
  );
  const news: { title: string }[] = await owner.get(`${api}/notifications`);
  assert.equal(news.filter(({ title }) => /^Your request to .+ has ended/.test(title)).length, 1);

  const either = ask(day(21), day(24));
  await enter(22, 24);
  sayYesAlone(either.id, day(21));
  assert.deepEqual(
    work()
      .filter(({ date }) => date >= day(21))
      .map((job) => [job.date, job.job_progress])
      .sort(),
    [
      [day(21), 'scheduled'],
      [day(24), 'request_waiting_reply'],
    ],
    'Who comes before these guests does not clean up after them.',
  );

  await enter(10, 12);
  await enter(13, 19);
  saveCard(server.store, account, cardToken());
  await owner.post(`${api}/plans`, {
    address_id,
    service_type_key: cleaning,
    frequency: 'every_week',
    dates: [{ date: day(12), time: '11:00', homekeeper_ids: [] }],
  });
  const inTheWeek = work().filter(({ date }) => date >= day(12) && date <= day(19));
  assert.deepEqual(
    inTheWeek.map((job) => [job.date, job.job_progress]),
    [day(12), day(19)].map((date) => [date, 'scheduled']),
  );
});

test('impossible stays are refused', async (t) => {
  const { owner, address_id, connect, enter, stays } = await setUp(t);
  const { url } = await connect([event('a', 2, 5)]);
  const add = (body: object) => owner.send('POST', sourcesPath, body);
  for (const [answer, message] of [
    [await enter(9, 8), /check-out must be after/],
    [await enter(9, 9, { check_in_time: '16:00', check_out_time: '11:00' }), /check-out must be after/],
    [await enter(9, 12, { total_pets: -1 }), /negative/],
    [await enter(2, 5), /already has a reservation/],
    [await add(feedBody(address_id, url.replace('localhost', '127.0.0.1:80'), 'Vrbo')), /already connected/],
    [await add(feedBody(address_id, url.replace('localhost', 'example.com'))), /\/local\/feeds/],
    [await add(directBody('Hostaway', { client_secret: 'x' })), /client_id/],
    [
      await add(directBody('Buildium', { base_url: 'x', credentials: { clientId: 'x', secret: 'wrong' } })),
      /did not accept/,
    ],
    [await add(directBody('Smoobu', { code: 'made up' })), /not valid/],
  ] as const) {
    assert.equal(answer.status, 422);
    assert.match(answer.body.error.message, message);
  }
  assert.deepEqual([stays().length, (await owner.get(sourcesPath)).length], [1, 1]);
});

test('a host can enter that their own guest stays longer, even if a site already reports it', async (t) => {
  const { connect, enter } = await setUp(t);
  await connect([event('a', 2, 5)]);
  const answers = [];
  for (const [from, until] of [
    [3, 4],
    [2, 5],
    [2, 4],
    [2, 5],
    [2, 5],
  ] as const)
    answers.push((await enter(from, until)).status);
  assert.deepEqual(answers, [200, 422, 200, 200, 422]);
});

test('a rental system adds its listings once, even after it has lost access', async (t) => {
  const { server, account, owner, address_id, sync, stays } = await setUp(t);
  const secret = 'a secret of the host';
  const first = await owner.post(sourcesPath, directBody('Guesty', { integration_token: secret }));
  assert.deepEqual([first.addresses.length, first.addresses[0].id, stays().length], [3, address_id, 6]);
  assert.ok(!JSON.stringify([first, server.store.list(sources, account)]).includes(secret));

  await owner.post(sourcesPath, directBody('Lodgify', { api_key: secret }));
  await sync(first);
  assert.deepEqual([server.store.ids(addresses, account).length, stays().length], [3, 6]);

  const unmatched = await owner.post(sourcesPath, directBody('Doorloop', { api_key: secret }));
  revokePartnerAccess(server, account, 'Doorloop');
  await sync(unmatched);
  assert.equal((await owner.get(`${sourcesPath}/${unmatched.id}`)).state, 'paused');
  changePartnerStay(server, account, { confirmation_code: 'R-1002', status: 'cancelled' });
  await owner.post(sourcesPath, directBody('Doorloop', { api_key: secret }));
  assert.deepEqual(
    [server.store.ids(addresses, account).length, stays().length, (await owner.get(sourcesPath)).length],
    [6, 12, 3],
  );
  assert.equal(stays().filter(({ status }) => status === 'inactive').length, 1);

  await owner.put(`${api}/addresses/${address_id}`, { address1: '1207 Pacific Highway' });
  await owner.put(`${sourcesPath}/${first.id}/deactivate`, {});
  const again = await owner.post(sourcesPath, directBody('Guesty', { integration_token: secret }));
  const homes = ({ addresses }: { addresses: { id: number }[] }) => addresses.map(({ id }) => id);
  assert.deepEqual(homes(again), homes(first));
});

test("mappings fill stays, but don't change what people have entered", async (t) => {
  const { server, account, owner, sync, stays } = await setUp(t);
  const source = await owner.post(sourcesPath, directBody('Harborkeep'));
  const path = `${api}/guest-reservation-source-mappings`;
  const ofSource = { guest_reservation_source_id: source.id };
  const custom = await owner.post(`${api}/custom-fields`, {
    field_name: 'Door',
    field_type: 'integer',
    is_visible_to_homekeeper: true,
    model_type: 'GuestReservation',
  });
  const [checkIn] = await owner.get(`${path}/overridable-fields?guest_reservation_source_id=${source.id}`);
  for (const { id, type } of [checkIn, custom, custom]) {
    await owner.post(path, { ...ofSource, field_id: id, field_type: type, source_data: null });
  }
  const rows: { id: number }[] = await owner.get(`${path}?guest_reservation_source_id=${source.id}`);
  assert.equal(rows.length, 2);
  await owner.put(`${api}/guest-reservations/${stays()[0]?.id}`, { custom_fields: { crib: true } });

  const map = async (...values: (string | null)[]) => {
    const mappings = rows.map(({ id }, row) => ({
      guest_reservation_source_mapping_id: id,
      source_data: values[row],
    }));
    await owner.put(path, { ...ofSource, mappings });
    await sync(source);
    return [stays()[0]?.check_in_time, stays()[0]?.custom_fields];
  };
  assert.deepEqual(await map('{{expected_arrival_time}}', '{{door_code}}'), [
    '18:30',
    { crib: true, [custom.field_key]: 4821 },
  ]);
  assert.deepEqual(await map('{{guest_name}}', null), ['16:00', { crib: true }]);

  // The rental system takes back its code, and the host enters their own.
  await map(null, '{{door_code}}');
  changePartnerStay(server, account, { confirmation_code: 'R-1001', door_code: '' });
  assert.deepEqual(await map(null, '{{door_code}}'), ['16:00', { crib: true }]);
  const entered = { crib: true, [custom.field_key]: 77 };
  await owner.put(`${api}/guest-reservations/${stays()[0]?.id}`, { custom_fields: entered });
  assert.deepEqual(await map(null, '{{door_code}}'), ['16:00', entered]);

  // Here the host enters it before a sync has removed the code.
  changePartnerStay(server, account, { confirmation_code: 'R-1001', door_code: '4821' });
  await map(null, '{{door_code}}');
  changePartnerStay(server, account, { confirmation_code: 'R-1001', door_code: '' });
  await owner.put(`${api}/guest-reservations/${stays()[0]?.id}`, { custom_fields: entered });
  assert.deepEqual(await map(null, '{{door_code}}'), ['16:00', entered]);
});

test("the partner's page only returns to this application, with a code that works once and for one vendor", async (t) => {
  const { server, owner } = await setUp(t);
  const press = (answer: string, back: string) =>
    fetch(`${server.address}/local/partner/hospitable/oauth/authorize?state=s1&redirect_uri=${back}`, {
      method: 'POST',
      body: new URLSearchParams({ answer }),
      redirect: 'manual',
    });
  const returned = async (answer: string) =>
    new URL(
      (await press(answer, `${server.address}/?integrationType=hospitable`)).headers.get('Location') ?? '',
    ).searchParams;
  assert.equal((await press('allow', '//example.com/')).status, 422);
  assert.equal((await returned('deny')).get('code'), null);

  const { code, ...rest } = Object.fromEntries(await returned('allow'));
  assert.deepEqual(rest, { integrationType: 'hospitable', state: 's1' });
  const use = (name: string) => owner.send('POST', sourcesPath, directBody(name, { code }));
  assert.deepEqual([(await use('Smoobu')).status, (await use('Hospitable')).status], [422, 200]);
  assert.match((await use('Hospitable')).body.error.message, /already used/);
});

test('a lock location is at one property, and goes with its integration', async (t) => {
  const { server, owner, account, address_id } = await setUp(t);
  const model = server.store.get(addresses, account, address_id) ?? assert.fail();
  const other = server.store.create(addresses, account, model);
  const data = { code: issueCode(server.store, 'RemoteLock') };
  const lock = await owner.post(`${api}/customer-integrations`, {
    type: 'remote_property_access',
    key: 'remote_lock',
    data,
  });
  const path = `${api}/remote-access-addresses`;
  const [{ id }] = await owner.get(path);
  const twice = [address_id, other.id].map((address_id) => ({ id, address_id }));
  assert.equal(
    (await owner.send('PUT', `${path}/update-all`, { remote_access_addresses_changes: twice })).status,
    422,
  );
  assert.equal((await owner.get(`${path}/${id}`)).address, null);

  await owner.put(`${path}/${id}`, { address_id: other.id });
  await owner.delete(`${api}/addresses/${other.id}`);
  await owner.put(`${path}/${id}`, { address_id });
  await owner.put(`${api}/customer-integrations/${lock.id}/deactivate`, {});
  assert.deepEqual([await owner.get(path), await owner.get(`${api}/remote-access-devices`)], [[], []]);
});

test('syncing the sample feeds changes no stay and no job', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const { id: account } = await owner.get(`${api}/me`);
  const before = server.store.list(jobs, account);
  for (const { id, url, state } of await owner.get(sourcesPath)) {
    if (url && state === 'active') await owner.post(`${sourcesPath}/${id}/start-sync`);
  }
  assert.deepEqual(server.store.list(jobs, account), before);
  for (const { data } of await owner.get(
    `${api}/guest-reservation-source-sync-runs?filters[status]=success`,
  )) {
    assert.deepEqual({ ...data.sync_results, units: [] }, { added: 0, changed: 0, ended: 0, units: [] });
  }
});

test('a group manager manages the feeds of their properties, and reads the rest', async (t) => {
  const server = await start(t, { samples: true });
  const [owner, manager] = [
    await signInAs(server, 'rental@example.com'),
    await signInAs(server, 'rental.manager@example.com'),
  ];
  const own: number[] = (await manager.get(`${api}/addresses`)).map(({ id }: { id: number }) => id);
  const all: { id: number; address_id: number }[] = await owner.get(sourcesPath);
  const ids = (list: { id: number }[]) => list.map(({ id }) => id);
  assert.deepEqual(
    ids(await manager.get(sourcesPath)),
    ids(all.filter(({ address_id }) => own.includes(address_id))),
  );
  assert.deepEqual(await manager.get(`${api}/remote-access-addresses`), []);
  for (const list of [
    'customer-integrations',
    'workflows',
    'workflow-templates',
    'guest-reservation-source-types',
  ]) {
    await manager.get(`${api}/${list}`);
  }

  const foreign = all.find(({ address_id }) => address_id && !own.includes(address_id)) ?? assert.fail();
  const [run] = await owner.get(
    `${api}/guest-reservation-source-sync-runs?filters[address_ids]=${foreign.address_id}`,
  );
  const url = publishFeed(server, 'house', []);
  const answers = [
    await manager.send('GET', `${api}/guest-reservation-source-sync-runs/${run.id}`),
    await manager.send('PUT', `${sourcesPath}/${foreign.id}/deactivate`, {}),
    await manager.send('POST', sourcesPath, feedBody(foreign.address_id, url)),
    await manager.send('POST', sourcesPath, directBody('Harborkeep')),
    await manager.send('POST', sourcesPath, feedBody(own[0] ?? 0, url)),
  ];
  assert.deepEqual(
    answers.map(({ status }) => status),
    [404, 404, 404, 403, 200],
  );
});
