import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { paidFor } from '../money/ledger.ts';
import { jobPros } from '../records/job-pro.ts';
import { tips } from '../records/tip.ts';
import { hoursAgo } from '../samples/place.ts';
import { Client, signInAs, start } from './client.ts';

const api = 'api/v1/customer';

interface Row {
  cleaning_id: number;
  start_datetime_local: string;
  display_address: string;
  job_progress: string;
}

async function rentals(t: TestContext) {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const account: number = (await owner.get(`${api}/me`)).customer_account.id;
  const history = (): Promise<Row[]> => owner.get(`${api}/cleanings/history?per_page=60`);
  const rows = await history();
  const jobAt = (property: string, time: string) => {
    const row = rows.findLast(
      (row) => row.display_address === property && row.start_datetime_local.endsWith(time),
    );
    return owner.get(`api/v1/me/jobs/cards/${row?.cleaning_id}`);
  };
  return { server, owner, account, history, jobAt, full: await jobAt('Ocean Beach Studio', '19:00') };
}

const photo = (name: string) => ({
  media_url: `/storage/${name}`,
  media_format: 'photo',
  category: 'after_job',
});

test('a tip is set, not added, and only for 48 hours', async (t) => {
  const { server, owner, account, full } = await rentals(t);
  const [share] = full.homekeeper_jobs;
  const tip = async (amount: number, id = share.id) =>
    (await owner.send('PUT', `${api}/cleanings/${full.id}/homekeeper_jobs/${id}/tips`, { amount })).status;
  const paid = () => paidFor(server.store, account, { purpose: 'tip', job_id: full.id });

  for (const amount of [1234, 1234, 500, 0, 700]) {
    assert.equal(await tip(amount), 200);
    assert.equal(paid(), amount);
  }
  assert.deepEqual([await tip(-100), await tip(12.5), await tip(100, share.id + 1000)], [422, 422, 422]);

  for (const { id } of server.store.where(tips, account, 'job_id', full.id)) {
    server.store.update(tips, account, id, { created_at: hoursAgo(49) });
  }
  assert.equal(await tip(900), 422);
  assert.equal(paid(), 700);
  const [listed] = await owner.get(`${api}/cleanings/${full.id}/tips`);
  assert.deepEqual([listed.amount, listed.status], [700, 'paid']);
});

test('media are saved all or none, once, and with their uploader', async (t) => {
  const { owner, full } = await rentals(t);
  const own = async () =>
    (await owner.get(`${api}/job-medias/?job_ids=${full.id}`))
      .filter((media: { uploaded_by_type: string }) => media.uploaded_by_type === 'CustomerMember')
      .map((media: { media_url: string }) => media.media_url);
  const save = async (...job_medias: object[]) =>
    (await owner.send('POST', `${api}/job-medias`, { job_id: full.id, job_medias })).status;

  assert.equal(await save(photo('a'), { ...photo('b'), media_url: 'javascript:alert(1)' }), 422);
  assert.deepEqual(await own(), []);
  await save(photo('a'), photo('b'));
  await save(photo('a'), photo('b'));
  assert.deepEqual(await own(), ['/storage/a', '/storage/b']);
});

test('only an open job of a private pro can be marked complete', async (t) => {
  const { server, owner, account, history, jobAt, full } = await rentals(t);
  const complete = async ({ booking }: { booking: { id: number } }) =>
    (
      await owner.send('POST', `${api}/bookings/${booking.id}/complete`, {
        job_amount: 6000,
        job_duration: 90,
      })
    ).status;
  const open = await jobAt('Mission Hills Casita', '18:00');
  const cancelled = await jobAt('Mission Hills Casita', '16:30');
  assert.equal(open.job.status, 'scheduled');
  server.store.update(jobPros, account, open.homekeeper_jobs[0].id, { rate: 9500 });

  const answers = [
    await complete(full),
    await complete(cancelled),
    await complete(open),
    await complete(open),
  ];
  assert.deepEqual(answers, [422, 422, 200, 422]);
  const { booking, homekeeper_jobs } = await owner.get(`api/v1/me/jobs/cards/${open.id}`);
  assert.equal(booking.bookable_service.price, 6000);
  assert.equal(homekeeper_jobs[0].job_durations.reported_by_homekeeper, 90);
  assert.equal((await history()).find((row) => row.cleaning_id === open.id)?.job_progress, 'completed');
});

test('a public link shows the report, but no secret of the property', async (t) => {
  const { server, owner, full } = await rentals(t);
  await owner.put(`${api}/addresses/${full.address.id}`, { home_access: 'Door code 4711' });
  const { uuid } = await owner.post(`${api}/shared-links`, {
    link_origin_key: 'booking',
    link_origin_id: full.booking.id,
  });
  const visitor = new Client(server);

  const { shared_link_data: shared } = await visitor.get(`api/v1/vesk-website/shared-links/${uuid}`);
  assert.equal(shared.homekeepers.length, 2);
  assert.equal(shared.billing_info.details[0].amount_used, 25000);
  assert.doesNotMatch(JSON.stringify(shared), /Door code|@|as in this picture|Only when it was used|wifi/i);
  assert.equal((await visitor.send('GET', 'api/v1/vesk-website/shared-links/0000')).status, 404);
});

test('a member reaches nothing of a job outside their groups', async (t) => {
  const { server, owner, full } = await rentals(t);
  const member = await signInAs(server, 'rental.manager@example.com');
  const [media] = await owner.get(`${api}/job-medias/?job_ids=${full.id}`);
  const calls: [string, string, object?][] = [
    ['GET', `cleanings/${full.id}/tips`],
    ['PUT', `cleanings/${full.id}/homekeeper_jobs/${full.homekeeper_jobs[0].id}/tips`, { amount: 1 }],
    ['GET', `job-medias/?job_ids=${full.id}`],
    ['POST', 'job-medias', { job_id: full.id, job_medias: [photo('a')] }],
    ['DELETE', `job-medias/${media.id}`],
    ['POST', `bookings/${full.booking.id}/complete`, { job_amount: 1, job_duration: 30 }],
    ['POST', 'shared-links', { link_origin_key: 'booking', link_origin_id: full.booking.id }],
  ];
  for (const [method, path, body] of calls) {
    assert.equal((await member.send(method, `${api}/${path}`, body)).status, 404, path);
  }
  const rows: Row[] = await member.get(`${api}/cleanings/history`);
  assert.ok(rows.length > 0 && rows.every((row) => row.cleaning_id !== full.id));
});
