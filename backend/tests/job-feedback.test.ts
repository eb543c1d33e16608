import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { balanceOf, paidFor } from '../money/ledger.ts';
import { askForParking, counterDispute } from '../outside/pros-after-the-job.ts';
import { reportNoAccess } from '../outside/pros-at-work.ts';
import { addresses } from '../records/address.ts';
import { sharesOf } from '../records/job-pro.ts';
import { jobToDos } from '../records/job-to-do.ts';
import { isBlocked, pros } from '../records/pro.ts';
import { Place } from '../samples/place.ts';
import { addSamples } from '../samples/samples.ts';
import { Store } from '../store.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';

const template = new Store(':memory:');
await addSamples(template);

/** The rental account with a new property, where Nina and Omar have finished a job of $200. */
async function setUp(t: TestContext) {
  const server = await start(t, { template });
  const { store } = server;
  const owner = await signInAs(server, 'rental@example.com');
  const { id: account } = await owner.get(`${api}/me`);
  const model = store.list(addresses, account)[0] ?? assert.fail();
  const place = new Place(server, account, store.create(addresses, account, { ...model, id: undefined }));
  const pro = (name: string) =>
    store.list(pros, account).find((one) => one.first_name === name) ?? assert.fail();
  const [nina, omar] = [pro('Nina'), pro('Omar')];
  const book = (offset: number) =>
    place.book('regular_cleaning.turnover_two_and_a_half_hours', offset, '10:00', [nina, omar], {
      price: 20000,
    }).job;
  const job = place.report(book(-1));
  const [share = 0, otherShare = 0] = sharesOf(store, account, job).map(({ id }) => id);
  const balance = balanceOf(store, account);
  return {
    server,
    owner,
    account,
    nina,
    book,
    job,
    share,
    otherShare,
    gained: () => balanceOf(store, account) - balance,
    paid: () => paidFor(store, account, { purpose: 'job', job_id: job.id }),
    status: async (method: string, path: string, body?: object) =>
      (await owner.send(method, path, body)).status,
  };
}

test('feedback is about one pro of a finished job, and starting it saves and changes nothing', async (t) => {
  const { server, owner, account, nina, job, share, otherShare } = await setUp(t);
  const path = `${api}/cleanings/${job.id}/feedbacks`;
  const said = async (id = share) => (await owner.get(`${path}/${id}`)).homekeeper_job_feedback;
  const complain = (answers: object) =>
    owner.put(`${path}/${share}`, { feedback: { type: 'negative' }, answers });

  await owner.post(`${path}/${share}`, { type: 'negative' });
  assert.equal(await said(), null);
  await complain({ 'what_happened.bad_ability': true });
  await complain({ 'bad_ability.star_rating': 2, blacklist_hk: true, disputed: null });
  await owner.post(`${path}/${share}`, { type: 'positive' });
  assert.equal((await said()).type, 'negative');
  assert.deepEqual((await said()).answers, [
    { key: 'what_happened.bad_ability', value: 't' },
    { key: 'bad_ability.star_rating', value: '2' },
    { key: 'blacklist_hk', value: 't' },
  ]);
  assert.equal(await said(otherShare), null);

  const manager = await signInAs(server, 'rental.manager@example.com');
  assert.equal((await manager.send('GET', `${path}/${share}`)).status, 404);
  assert.ok(isBlocked(server.store, account, nina.id));
});

test('a no-show gives its credit once, $10 at most, and not before its time', async (t) => {
  const { server, owner, account, nina, book, job, gained, paid, status } = await setUp(t);
  const path = `api/v1/customers/${account}/homekeeper-did-not-show-up`;
  const report = (job_id: number, homekeeper_id = nina.id) => ({
    job_id,
    homekeeper_ids: [],
    add_credit: true,
    amount: 99999,
    performances: [{ performance: 'no_show', homekeeper_id }],
  });
  const coming = book(1);
  assert.equal(await status('POST', path, report(coming.id)), 422);
  assert.equal(
    await status(
      'POST',
      `${api}/cleanings/${coming.id}/feedbacks/${sharesOf(server.store, account, coming)[0]?.id}`,
      { type: 'positive' },
    ),
    422,
  );
  assert.equal(await status('POST', path, report(job.id, 99999)), 422);
  assert.equal(await status('POST', path.replace(`/${account}/`, '/99999/'), report(job.id)), 403);
  assert.equal(gained(), 0);

  await owner.post(path, report(job.id));
  await owner.post(path, report(job.id));
  assert.deepEqual([paid(), gained()], [10000, 10000 + 1000]);

  reportNoAccess(server, account, { job_id: coming.id });
  assert.equal(await status('POST', path, report(coming.id)), 200);
});

test('a parking request is answered once, and paid with the tips', async (t) => {
  const { server, owner, account, job, status } = await setUp(t);
  const answer = ({ id }: { id: number }, answer: string) =>
    status('PUT', `${api}/cleanings/${job.id}/parking-reimbursements/${id}/response`, { status: answer });
  const [fair, steep] = [1500, 9000].map((amount) =>
    askForParking(server, account, { job_id: job.id, amount }),
  );
  assert.ok(fair && steep);
  assert.deepEqual(
    [
      await answer(fair, 'approved'),
      await answer(fair, 'approved'),
      await answer(steep, 'rejected'),
      await answer(steep, 'approved'),
    ],
    [200, 422, 200, 422],
  );
  const [{ amount, category }, ...more] = await owner.get(`${api}/cleanings/${job.id}/tips`);
  assert.deepEqual([amount, category, more], [1500, 'parking_reimbursement', []]);
});

test('a dispute is settled once, and all disputes of a job never return more than it cost', async (t) => {
  const { server, owner, account, nina, job, share, gained, paid, status } = await setUp(t);
  const open = (percentage: number, cashback_type = 'credit') =>
    owner.send('POST', `${api}/cleaning-disputes`, {
      homekeeper_job_id: share,
      cashback_type,
      percentage,
      message: '<img>',
    });
  const accept = (item: number) =>
    status('POST', `${api}/concierge-items/${item}/action`, {
      action_name: 'accept_dispute_counter_proposal',
    });

  assert.deepEqual([(await open(0)).status, (await open(101)).status], [422, 422]);
  const { concierge_item_id: item } = (await open(80)).body;
  assert.deepEqual([(await open(10)).status, await accept(item)], [422, 422]);
  counterDispute(server, account, { job_id: job.id, percentage: 60 });
  const rowsOf120 = async () => {
    const history: { amount: number }[] = await owner.get(`${api}/billing/history`);
    return history.filter(({ amount }) => Math.abs(amount) === 12000).length;
  };
  const rowsBefore = await rowsOf120();
  assert.deepEqual([await accept(item), await accept(item), gained()], [200, 422, 12000]);
  assert.equal(await rowsOf120(), rowsBefore + 1);
  assert.doesNotMatch(JSON.stringify(await owner.get(`${api}/concierge-items/${item}`)), /<img/);

  const { concierge_item_id: second } = (await open(100, 'refund')).body;
  counterDispute(server, account, { job_id: job.id, percentage: 90 });
  await accept(second);
  const noShow = { job_id: job.id, homekeeper_ids: [], add_credit: false, amount: 0 };
  const performances = [{ performance: 'no_show', homekeeper_id: nina.id }];
  const path = `api/v1/customers/${account}/homekeeper-did-not-show-up`;
  assert.equal(await status('POST', path, { ...noShow, performances }), 422);
  assert.equal(paid(), 12000);
});

test("photos of a job's room and to-do are shown in their places, and only for that job", async (t) => {
  const { server, owner, account, job, status } = await setUp(t);
  const { id, room_id, job_id, address_id } = server.store.list(jobToDos, account)[0] ?? assert.fail();
  const photo = (type: string, object_id: number) => ({ type, object_id, photo_url: `/${type}.png` });
  await owner.post(`${api}/photo-notes`, { photo_notes: [photo('room', room_id), photo('task', id)] });

  const path = (ofJob: number) => `${api}/addresses/${address_id}/jobs/${ofJob}/rooms/${room_id}/tasks`;
  const { room, tasks } = await owner.get(path(job_id));
  const kinds = (notes: { type: string }[]) => notes.map(({ type }) => type);
  assert.deepEqual([kinds(room.photo_notes), kinds(tasks[0].photo_notes)], [['room'], ['task']]);
  assert.equal(await status('GET', path(job.id)), 404);
});
