import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { at } from '../clock.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import { balanceOf, creditsLeft, kindOfCredit, paidFor } from '../money/ledger.ts';
import { giveBack, pay } from '../money/paying.ts';
import { renewSubscription } from '../money/subscribing.ts';
import { failCharge, settleCharge } from '../outside/banks.ts';
import { giveCredit, suspendAccount } from '../outside/billing-staff.ts';
import { addresses } from '../records/address.ts';
import { groups } from '../records/group.ts';
import { cardFor, paymentMethods } from '../records/payment-method.ts';
import { pros } from '../records/pro.ts';
import { cardToken } from '../samples/cards.ts';
import { hoursAgo, Place } from '../samples/place.ts';
import { signInAs, signUp, start, type Client } from './client.ts';

const api = 'api/v1/customer';
const methods = `${api}/payment-methods`;

interface Row {
  amount: number;
  last4: string;
  details: { amount_used: number; address_id: number }[];
}

const saveCard = (client: Client, stripe_card_token = cardToken(), primary_payment_method = false) =>
  client.post(methods, { type: 'card', stripe_card_token, primary_payment_method });
const statusOf = async (client: Client, method: string, path: string, body: object = {}) =>
  (await client.send(method, `${api}/${path}`, body)).status;

async function newAccount(t: TestContext) {
  const server = await start(t);
  const owner = await signUp(server);
  const account: number = (await owner.get(`${api}/me`)).customer_account.id;
  const balance = () => balanceOf(server.store, account);
  return { server, owner, account, balance };
}

async function sampleAccount(t: TestContext, email: string) {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, email);
  const account: number = (await owner.get(`${api}/me`)).customer_account.id;
  return { server, owner, account };
}

test("a payment takes gifts, paid-in credit and the group's card in this order, and is returned in the reverse order", async (t) => {
  const { server, owner, account, balance } = await newAccount(t);
  const primary = await saveCard(owner);
  const { id: payment_method_id } = await saveCard(owner, cardToken('4444'));
  const group = server.store.create(groups, account, {
    name: 'West',
    parent_team_id: null,
    address_ids: [77],
  });
  await owner.post(`${api}/account-teams/${group.id}/set-payment-method`, { payment_method_id });
  await owner.post(`${api}/charges`, { payment_method_id: primary.id, amount: 3000 });
  giveCredit(server, account, { amount: 2000, reason: 'other' });
  const used = async () =>
    (await owner.get(`${api}/billing/history`)).map((row: Row) => [
      row.last4,
      ...row.details.map(({ amount_used }) => amount_used),
    ]);

  const use = { purpose: 'number', address_id: 77 } as const;
  pay(server, account, { ...use, amount: 2500 });
  pay(server, account, { ...use, amount: 4000 });
  assert.deepEqual(await used(), [
    ['4444', 1500],
    [null, 2000],
    ['4242', 500, 2500],
  ]);

  assert.equal(giveBack(server, account, { ...use, amount: 2000 }), 2000);
  assert.deepEqual(await used(), [['4444'], [null, 2000], ['4242', 500, 2000]]);
  assert.deepEqual(
    [giveBack(server, account, use), giveBack(server, account, use), balance()],
    [4500, 0, 6500],
  );
});

test('a declined payment writes nothing, but if the customer is not there to pay, it becomes a debt until credit comes', async (t) => {
  const { server, owner, account, balance } = await newAccount(t);
  await saveCard(owner, cardToken('0341', 'fails'));
  at(hoursAgo(99), () => giveCredit(server, account, { amount: 1000, reason: 'other' }));
  const owedSince = () => owner.get(`${api}/metadata?keys[]=negative_balance_since`);

  assert.throws(() => pay(server, account, { purpose: 'number', amount: 2500 }), { code: 402 });
  assert.deepEqual([balance(), await owner.get(`${api}/charges`), await owedSince()], [1000, [], []]);

  const failToPay = (amount: number) => pay(server, account, { purpose: 'number', amount, unattended: true });
  for (const amount of [2000, 400]) failToPay(amount);
  await saveCard(owner, cardToken('0119', 'fails'), true);
  failToPay(100);
  assert.equal(balance(), -1500);
  assert.match((await owedSince())[0].value, /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d UTC$/);
  const [newest] = await owner.get(`${api}/billing/history`);
  assert.deepEqual([newest.type, newest.amount], ['debt', 100]);

  giveCredit(server, account, { amount: 2000, reason: 'other' });
  assert.deepEqual([balance(), paidFor(server.store, account, { purpose: 'number' })], [500, 2500]);
  // So it does for what was due before it came, and is charged only now.
  at(hoursAgo(9), () => pay(server, account, { purpose: 'number', amount: 500, unattended: true }));
  assert.deepEqual([balance(), await owedSince()], [0, []]);

  const failForGroup = async (name: string, property: number, payment_method_id?: number) => {
    const group = { name, parent_team_id: null, address_ids: [property] };
    const { id } = server.store.create(groups, account, group);
    await owner.post(`${api}/account-teams/${id}/set-payment-method`, { payment_method_id });
    pay(server, account, { purpose: 'number', address_id: property, amount: 100, unattended: true });
  };
  await failForGroup('East', 78, cardFor(server.store, account)?.id);
  const forGroup = { type: 'card', stripe_card_token: cardToken('4444', 'fails'), account_team_id: 1 };
  await failForGroup('West', 77, (await owner.post(methods, forGroup)).id);
  const told: { title: string }[] = await owner.get(`${api}/notifications`);
  assert.deepEqual(
    told.map(({ title }) => title),
    [
      ['4444 for the group West', ' You can replace the card under "Groups".'],
      ...['0119', '0119', '0341'].map((card) => [card, '']),
    ].map(([card, place]) => `Your card ending in ${card} was declined, and a payment is owed.${place}`),
  );
});

test('a bill takes only what the payer chose', async (t) => {
  const { server, owner, account, balance } = await newAccount(t);
  await saveCard(owner);
  const { id } = await saveCard(owner, cardToken('4444'));
  giveCredit(server, account, { amount: 5000, reason: 'other' });
  const credit = (amount_to_use: number) => ({ credits_to_use: [{ from_type: 'any', amount_to_use }] });
  const bill = { purpose: 'bill', amount: 6000 } as const;

  for (const choice of [credit(1000), credit(6000)]) {
    assert.throws(() => pay(server, account, { ...bill, choice }), { code: 422 });
  }
  pay(server, account, {
    ...bill,
    choice: { ...credit(1000), payment_method: { type: 'payment_method', id } },
  });
  const [charge] = await owner.get(`${api}/charges`);
  assert.deepEqual([charge.amount, charge.payment_method_id, balance()], [5000, id, 4000]);
});

test('a card token works once, the oldest card replaces a deleted primary one, and impossible charges are refused', async (t) => {
  const { server, owner } = await newAccount(t);
  const stripe_card_token = cardToken();
  const first = await saveCard(owner, stripe_card_token);
  assert.equal(await statusOf(owner, 'POST', 'payment-methods', { type: 'card', stripe_card_token }), 422);
  await saveCard(owner);
  await owner.delete(`${methods}/${(await saveCard(owner, cardToken(), true)).id}`);
  const left: { is_primary: boolean }[] = await owner.get(methods);
  assert.deepEqual(
    left.map(({ is_primary }) => is_primary),
    [true, false],
  );

  const unlinked = await owner.post(methods, { type: 'us_bank_account' });
  const foreign = await saveCard(await signUp(server));
  for (const [{ id }, amount] of [
    [first, 0],
    [first, -5],
    [first, 19.99],
    [unlinked, 500],
    [foreign, 500],
  ]) {
    assert.equal(await statusOf(owner, 'POST', 'charges', { payment_method_id: id, amount }), 422);
  }
});

test('a new card becomes the primary one if there is none, or if that one is declined', async (t) => {
  const { server, owner, account } = await sampleAccount(t, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  for (const { id } of await owner.get(methods)) await owner.delete(`${methods}/${id}`);
  const primaryAfter = async (last4: string, client = owner, more = {}) => {
    const stripe_card_token = cardToken(last4, last4 === '0341' ? 'fails' : 'works');
    await client.post(methods, { type: 'card', stripe_card_token, ...more });
    return cardFor(server.store, account)?.last4;
  };
  assert.equal(await primaryAfter('1111', manager), undefined);
  assert.equal(await primaryAfter('0341'), '0341');
  assert.equal(await primaryAfter('3333', manager), '0341');
  assert.equal(await primaryAfter('4444', owner, { account_team_id: 1 }), '0341');
  assert.equal(await primaryAfter('5555'), '5555');
  assert.equal(await primaryAfter('6666'), '5555');
});

test('a bank account is verified by its deposits, or ended by three wrong tries; its money counts once settled', async (t) => {
  const { server, owner, account, balance } = await newAccount(t);
  const link = async () => {
    const { id, metadata } = await owner.post(methods, { type: 'us_bank_account' });
    const early = await owner.send('POST', `${methods}/${id}/confirm`, {});
    assert.equal(early.body.error.message, 'This action is not allowed!');
    await owner.post('api/v1/test-bank/links', { ...metadata.stripe, verification: 'microdeposits' });
    await owner.post(`${methods}/${id}/confirm`);
    const verify = async (answer: object) => {
      const { status, body } = await owner.send('POST', `${methods}/${id}/verify-microdeposits`, answer);
      return body.status ?? status;
    };
    return { id, verify };
  };
  const wrong = { amounts: [1, 2] };
  const lost = await link();
  const tries = [];
  for (const answer of [wrong, wrong, wrong, { code: 'SM11AA' }]) tries.push(await lost.verify(answer));
  assert.deepEqual(tries, [422, 422, 'inactivated', 422]);

  const { id, verify } = await link();
  assert.equal(await verify({ amounts: [45, 32] }), 'succeeded');
  const load = async () => ({
    charge_id: (await owner.post(`${api}/charges`, { payment_method_id: id, amount: 1999 })).id,
  });
  const charge = await load();
  failCharge(server, account, await load());
  assert.equal(balance(), 0);
  settleCharge(server, account, charge);
  assert.throws(() => settleCharge(server, account, charge));
  assert.equal(balance(), 1999);
  await owner.delete(`${methods}/${id}`);
  const [loaded] = creditsLeft(server.store, account);
  assert.equal(loaded && kindOfCredit(server.store, account, loaded), 'bank_charge');
});

test("the back end sets the bundle's price and a refund's amount, and also refunds money that is returned later", async (t) => {
  const { server, owner, account, balance } = await newAccount(t);
  await saveCard(owner);
  await owner.post(`${api}/billing/buy-bundle`, { amount: 1 });
  pay(server, account, { purpose: 'number', amount: 15_000 });
  const [, { refundable }] = await owner.get(`${api}/billing/history`);
  const request = { ...refundable, amount_to_refund: 50_000, refund_reason: 'moving' };

  assert.deepEqual(await owner.post(`${api}/billing/refund`, request), { amount: 40_000 });
  assert.equal(await statusOf(owner, 'POST', 'billing/refund', request), 422);
  giveBack(server, account, { purpose: 'number', amount: 100 });
  assert.deepEqual(await owner.post(`${api}/billing/refund`, request), { amount: 100 });
  assert.equal(balance(), 0);
});

test('refunding a bundle also removes the rest of its bonus', async (t) => {
  const { server, owner, account, balance } = await newAccount(t);
  await saveCard(owner);
  for (const spent of [0, 2000]) {
    await owner.post(`${api}/billing/buy-bundle`, {});
    pay(server, account, { purpose: 'number', amount: spent });
    const [, { refundable }] = await owner.get(`${api}/billing/history`);
    await owner.post(`${api}/billing/refund`, { ...refundable, refund_reason: 'moving' });
    assert.equal(balance(), 0);
  }
});

test('two fees are waived in ten cleanings, each once and within 90 days', async (t) => {
  const { server, owner, account } = await sampleAccount(t, 'home@example.com');
  const [home] = server.store.list(addresses, account);
  const pro = server.store.list(pros, account).find(({ is_private }) => !is_private);
  assert.ok(home && pro);
  const cancelLate = (days: number) => {
    const place = new Place(server, account, home);
    const { job } = place.book('regular_cleaning.one_hour', 5, '10:00', [pro], { price: 8000 });
    cancelJob(server, account, { job_id: job.id });
    at(hoursAgo(24 * days), () =>
      pay(server, account, { purpose: 'cancellation_fee', job_id: job.id, amount: 4000 }),
    );
    return job;
  };
  const [old, first, second, third] = [cancelLate(91), cancelLate(89), cancelLate(2), cancelLate(1)];
  const before = balanceOf(server.store, account);

  const answers = [];
  for (const { booking_id } of [old, first, first, second, third]) {
    answers.push(await statusOf(owner, 'PUT', `bookings/${booking_id}/waive-cancellation-fee`));
  }
  assert.deepEqual(answers, [422, 200, 422, 200, 422]);
  assert.equal(balanceOf(server.store, account), before + 8000);
  assert.equal((await owner.get(`${api}/cleanings/${first.id}/billing/info`)).booking_id, null);
});

test('subscribing settles the debt and ends a suspension; a paid period runs to its end', async (t) => {
  const { server, owner, account } = await sampleAccount(t, 'owing@example.com');
  const choose = (plan_type_key: string) =>
    statusOf(owner, 'PUT', 'subscriptions/subscribe', { plan_type_key });
  const state = async () => ({
    plans: (await owner.get(`${api}/subscription/subscriptions`)).map(
      ({ plan }: { plan: { key: string } }) => plan.key,
    ),
    paid: (await owner.get(`${api}/subscription/subscription-invoices`))[0].paid_amount,
    isSuspended: !!(await owner.get(`${api}/me`)).suspended_at,
  });
  suspendAccount(server, account);

  assert.equal(await choose('flex'), 402);
  assert.deepEqual(await state(), { plans: ['standard_monthly'], paid: 0, isSuspended: true });
  await saveCard(owner, cardToken(), true);
  await choose('standard_yearly');
  await choose('flex');
  assert.deepEqual(await state(), { plans: ['standard_monthly', 'flex'], paid: 2000, isSuspended: false });
  renewSubscription(server, account);
  await choose('standard_yearly');
  await choose('standard_yearly');
  assert.deepEqual(await state(), { plans: ['standard_yearly'], paid: 18_720, isSuspended: false });
  assert.equal((await owner.get(`${api}/charges?status=succeeded`)).length, 3);
});

test('a subscription is renewed on its days, however long nobody came, and a change begins with its cycle', async (t) => {
  const server = await start(t, { samples: true });
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-31T18:00Z') });
  const choose = (client: Client, plan_type_key: string) =>
    client.put(`${api}/subscriptions/subscribe`, { plan_type_key });
  await choose(await signInAs(server, 'home@example.com'), 'standard_monthly');
  const after = async (day: string) => {
    t.mock.timers.setTime(Date.parse(`${day}T19:00Z`));
    const client = await signInAs(server, 'home@example.com');
    const plans = await client.get(`${api}/subscription/subscriptions`);
    const invoices = await client.get(`${api}/subscription/subscription-invoices`);
    return { client, plans, invoices };
  };

  const spring = await after('2027-04-30');
  assert.deepEqual(
    spring.invoices.map((invoice: { start_date: string }) => invoice.start_date),
    ['2027-04-30', '2027-03-31', '2027-02-28', '2027-01-31'],
  );
  for (const { paid_amount, total_amount } of spring.invoices) assert.equal(paid_amount, total_amount);
  assert.equal(spring.plans[0].next_charge_on, '2027-05-31T18:00:00.000Z');

  await choose(spring.client, 'flex');
  const summer = await after('2027-08-01');
  assert.deepEqual(
    summer.plans.map(({ plan }: { plan: { key: string } }) => plan.key),
    ['flex'],
  );
  assert.equal(summer.invoices.length, 4);
});

test('a group manager reads the money of their properties only, and moves none', async (t) => {
  const { owner, server, account } = await sampleAccount(t, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const own = (await manager.get(`${api}/addresses`)).map(({ id }: { id: number }) => id);
  const places = async (client: Client) =>
    ((await client.get(`${api}/billing/history`)) as Row[]).flatMap(({ details }) =>
      details.map(({ address_id }) => own.includes(address_id)),
    );
  assert.deepEqual(new Set(await places(owner)), new Set([true, false]));
  assert.deepEqual(new Set(await places(manager)), new Set([true]));

  // One credit pays here and elsewhere: its whole amount would tell what the other property has cost.
  const foreign = server.store.list(addresses, account).find(({ id }) => !own.includes(id))?.id;
  giveCredit(server, account, { amount: 90_000, reason: 'direct' });
  for (const [address_id, amount] of [
    [own[0], 1100],
    [foreign, 77_700],
  ]) {
    pay(server, account, { purpose: 'bill', address_id, amount });
  }
  const shared = ((await manager.get(`${api}/billing/history`)) as Row[]).filter(({ details }) =>
    details.some(({ amount_used }) => amount_used === 1100),
  );
  assert.deepEqual(
    shared.map(({ amount }) => amount),
    [1100],
  );
  assert.notDeepEqual(await owner.get(`${api}/charges?status=succeeded`), []);
  assert.deepEqual(await manager.get(`${api}/charges?status=succeeded`), []);

  const list = await manager.get(methods);
  assert.doesNotMatch(JSON.stringify(list), /client_secret/);
  const { id } = list[0];
  for (const [method, path] of [
    ['POST', 'charges'],
    ['POST', 'billing/buy-bundle'],
    ['POST', 'billing/refund'],
    ['PUT', 'subscriptions/subscribe'],
    ['POST', `payment-methods/${id}/set-as-primary`],
    ['DELETE', `payment-methods/${id}`],
  ] as const) {
    assert.equal(await statusOf(manager, method, path), 403, path);
  }

  // The group manager's own cards are saved, and everybody's payments stay where they were.
  const save = () => saveCard(manager, cardToken(), true);
  const [first, second] = [await save(), await save(), await save()];
  assert.equal(first.is_primary, false);
  const primaryId = list.find(({ is_primary }: { is_primary: boolean }) => is_primary).id;
  assert.equal(cardFor(server.store, account)?.id, primaryId);
  const added = async (user: Client) => (await user.get(methods)).length - list.length;
  assert.deepEqual([await added(owner), await added(manager)], [0, 3]);
  await manager.delete(`${methods}/${first.id}`);
  assert.equal(await added(manager), 2);

  const managerId = (await manager.get(`${api}/me`)).current_user.id;
  await owner.post(`${api}/customer-members/${managerId}/change-role`, { role: 'admin' });
  await manager.post(`${methods}/${second.id}/set-as-primary`, {});
  assert.equal(cardFor(server.store, account)?.id, second.id);
  await owner.delete(`${api}/customer-members/${managerId}`);
  assert.equal(server.store.ids(paymentMethods, account).length, list.length + 1);
});
