import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { at } from '../clock.ts';
import { balanceOf } from '../money/ledger.ts';
import { saveCard } from '../money/methods.ts';
import { giveCredit } from '../outside/billing-staff.ts';
import { sendBill, writeBillNote } from '../outside/pros.ts';
import { blockPro, unblockPro } from '../pros/blocking.ts';
import { charges, debits } from '../records/credit.ts';
import { invoices, paymentTypes } from '../records/invoice.ts';
import { jobs } from '../records/job.ts';
import { paymentMethods } from '../records/payment-method.ts';
import { pros } from '../records/pro.ts';
import { teamServices } from '../records/team-service.ts';
import { cardToken } from '../samples/cards.ts';
import { Client, signInAs, signUp, start } from './client.ts';

const api = 'api/v1/customer';
const byCard = { payment_method: { type: 'default_payment_method' } };
const credit = (from_type: string, amount_to_use: number) => ({
  credits_to_use: [{ from_type, amount_to_use }],
});

/** The rental account has $50 of bundle credit, $75 loaded by card, and two cards. */
async function setUp(t: TestContext, email = 'rental@example.com') {
  const server = await start(t, { samples: true });
  const { store } = server;
  const owner = await signInAs(server, email);
  const account: number = (await owner.get(`${api}/me`)).customer_account.id;
  const serviceOf = (name: string) => {
    const pro = store.list(pros, account).find(({ first_name }) => first_name === name)!;
    return { pro, ...store.list(teamServices, account).find((row) => row.homekeeper_id === pro.id)! };
  };
  const bill = (amount: number, name = 'Rosa') => {
    const { homekeeper_id, address_id } = serviceOf(name);
    return sendBill(server, account, { homekeeper_id, address_id, amount });
  };
  const books = () => [store.list(debits, account), store.list(invoices, account), store.ids(jobs, account)];
  const useOnlyCard = (token?: string) => {
    for (const id of store.ids(paymentMethods, account)) store.remove(paymentMethods, account, id);
    if (token) saveCard(store, account, token);
  };
  return { server, store, owner, account, serviceOf, bill, books, useOnlyCard };
}

test('each bill is on exactly one page of the list, which can be filtered by the day of the job', async (t) => {
  const { owner, store, account } = await setUp(t);
  const paged = [];
  for (let page = 1; page < 9; page++)
    paged.push(...(await owner.get(`${api}/invoices?per_page=25&page=${page}`)));
  assert.deepEqual(paged.map(({ id }) => id).sort(), store.ids(invoices, account).sort());
  const dates: string[] = paged.map(({ items }) => items[0].service_details.date);
  assert.deepEqual(
    dates.map(Date.parse),
    dates.map(Date.parse).sort((a, b) => b - a),
  );

  const day = dates[40]!.slice(0, 10);
  const ofDay = await owner.get(`${api}/invoices?jobs_since_date=${day}&jobs_until_date=${day}`);
  assert.equal(ofDay.length, dates.filter((date) => date.startsWith(day)).length);
  const twoJobs = paged.find(({ items }) => items.length === 2);
  const [found] = await owner.get(`${api}/invoices?job_ids=${twoJobs.items[1].item_id}`);
  assert.equal(found.id, twoJobs.id);
});

test('a payment takes what its preview shows, and the job lists it with its fees', async (t) => {
  const { owner, store, account, bill } = await setUp(t);
  const { id, items } = bill(20_000);
  const { credits_to_use: offered } = await owner.get(`${api}/invoices/${id}?includes=credits_to_use`);
  const credits_to_use = offered.map((one: { from_type: string; available_amount: number }) => ({
    from_type: one.from_type,
    amount_to_use: one.available_amount,
  }));
  const preview = await owner.post(`${api}/invoices/${id}/payment-preview`, { credits_to_use, ...byCard });
  const linesOf = ({ payments }: { payments: { amount: number; fee?: { amount: number } }[] }) =>
    payments.map(({ amount, fee }) => `${amount} ${Math.abs(fee?.amount ?? 0)}`);
  assert.deepEqual(linesOf(preview.items[0].preview.cleaning_detail), ['5000 0', '7288 211', '7712 224']);
  assert.equal(preview.total_fee_amount, 435);

  await owner.post(`${api}/invoices/${id}/pay`, { credits_to_use, ...byCard });
  assert.equal(balanceOf(store, account), 12_500 - 5000 - 7288 - 211);
  assert.ok(
    (await owner.get(`${api}/charges`)).some(({ amount }: { amount: number }) => amount === 7712 + 224),
  );
  const { payment } = await owner.get(`api/v1/me/jobs/cards/${items[0].job_id}?includes=payment`);
  // Both times the money came from the same card.
  assert.deepEqual(linesOf(payment.cleaning_detail), ['15000 435', '5000 0']);
  assert.equal(payment.cleaning_detail.payments[0].fee.amount, -435);
  assert.equal((await owner.send('POST', `${api}/invoices/${id}/pay`, byCard)).status, 422);

  // The cent that is left of the loaded credit pays nothing.
  const next = await owner.get(`${api}/invoices/${bill(4000).id}?includes=credits_to_use`);
  assert.deepEqual(next.credits_to_use, []);
});

test('a refused payment writes nothing', async (t) => {
  const { owner, bill, books, useOnlyCard } = await setUp(t);
  const [rosa, jamal] = [bill(4000), bill(4000, 'Jamal')];
  const before = books();
  const refused = async (id: number, body: object, reason: RegExp) => {
    assert.match((await owner.send('POST', `${api}/invoices/${id}/pay`, body)).body.error.message, reason);
    assert.deepEqual(books(), before);
  };
  await refused(rosa.id, credit('bundle', 5001), /that much credit/);
  await refused(rosa.id, credit('bundle', 4001), /more than the amount owed/);
  await refused(rosa.id, credit('bundle', 500), /choose a card/);
  await refused(jamal.id, byCard, /does not accept/);
  useOnlyCard(cardToken('0341', 'fails'));
  await refused(rosa.id, { ...credit('bundle', 500), ...byCard }, /declined/);
  useOnlyCard();
  await refused(rosa.id, byCard, /add a credit card/);
  assert.equal(
    (await owner.post(`${api}/invoices/${rosa.id}/payment-preview`, byCard)).total_fee_amount,
    116,
  );
});

test('the link of a bill shows it without credit, and marks it as paid in a way that the pro accepts', async (t) => {
  const { server, owner, store, account, bill } = await setUp(t);
  const path = `api/v1/vesk-website/invoices/${bill(4000, 'Jamal').uuid}`;
  const visitor = new Client(server);
  const readers = [visitor, await signUp(server), owner];
  const read = await Promise.all(readers.map((reader) => reader.get(`${path}?includes=credits_to_use`)));
  assert.deepEqual(
    read.map((one) => 'credits_to_use' in one),
    [false, false, true],
  );

  const entries = store.ids(debits, account);
  const mark = (payment_type_id: number) =>
    visitor.send('POST', `${path}/direct-payment`, { payment_type_id, amount: 1 });
  assert.equal((await mark(paymentTypes.Cash)).status, 422);
  assert.equal((await mark(paymentTypes.Venmo)).body.amount_due, 0);
  assert.equal((await mark(paymentTypes.Venmo)).status, 422);
  assert.deepEqual(store.ids(debits, account), entries);
});

test('a note belongs to one bill, and only people who see the property reach the bill', async (t) => {
  const { server, owner, account, bill } = await setUp(t);
  const [{ id: invoice_id }, other] = [bill(4000), bill(5000)];
  writeBillNote(server, account, { invoice_id, text: 'Thank you!' });
  await owner.post(`${api}/invoice-notes`, {
    invoice_id,
    type: 'text',
    text: 'Check this',
    is_internal: true,
  });
  const notes = await owner.get(`${api}/invoice-notes?invoice_id=${invoice_id}`);
  assert.deepEqual(
    notes.map((note: { is_internal: boolean }) => note.is_internal),
    [false, true],
  );
  assert.deepEqual(await owner.get(`${api}/invoice-notes?invoice_id=${other.id}`), []);

  const manager = await signInAs(server, 'rental.manager@example.com');
  for (const [method, path, body] of [
    ['GET', `invoices/${invoice_id}`],
    ['GET', `invoice-notes?invoice_id=${invoice_id}`],
    ['POST', 'invoice-notes', { invoice_id, type: 'text', text: 'Hello' }],
    ['POST', `invoices/${invoice_id}/pay`, byCard],
  ] as const) {
    assert.equal((await manager.send(method, `${api}/${path}`, body)).status, 404, path);
  }
  await manager.post(`${api}/invoices/${bill(4000, 'Hana').id}/pay`, byCard);
});

test("a group manager's new card pays its bill and no other, and the account never has it", async (t) => {
  const { server, store, owner, account, bill, books } = await setUp(t);
  const manager = await signInAs(server, 'rental.manager@example.com');
  const [own, other, late] = [bill(4000, 'Hana'), bill(5000, 'Hana'), bill(6000, 'Hana')];
  const cards = await owner.get(`${api}/payment-methods`);
  const card = (invoice_id: number) => ({
    type: 'card',
    stripe_card_token: cardToken('9999'),
    primary_payment_method: false,
    invoice_id,
  });
  const { id } = await manager.post(`${api}/payment-methods`, card(own.id));
  const pay = (paid: { id: number }) =>
    manager.send('POST', `${api}/invoices/${paid.id}/pay`, {
      payment_method: { type: 'payment_method', id },
    });

  const before = books();
  assert.equal((await pay(other)).status, 422);
  assert.deepEqual(books(), before);
  assert.equal((await pay(own)).status, 200);
  assert.equal(store.list(charges, account).at(-1)?.last4, '9999');
  assert.deepEqual(await owner.get(`${api}/payment-methods`), cards);
  assert.equal((await pay(late)).status, 422);
  assert.equal((await manager.send('POST', `${api}/payment-methods`, card(own.id))).status, 422);
});

test('autopay pays a new bill up to its limit, and the address for bills gets a mail about each', async (t) => {
  const { server, owner, store, account, bill, serviceOf, useOnlyCard } = await setUp(t);
  const team_id = serviceOf('Rosa').pro.main_team_id;
  await owner.put(`${api}/settings`, { invoices: { alt_email: 'books@example.com' } });
  await owner.put(`${api}/team-settings`, { team_id, key: 'payment.autopay_limit', value: 15_000 });
  assert.equal(bill(100).full_paid, false);
  await owner.put(`${api}/team-settings`, { team_id, key: 'payment.autopay', value: true });
  assert.deepEqual([bill(15_000).full_paid, bill(15_001).full_paid], [true, false]);
  const { homekeeper_id, address_id, id: service } = serviceOf('Rosa');
  store.update(teamServices, account, service, { auto_pay_limit: 9000 });
  assert.deepEqual([bill(9000).full_paid, bill(9001).full_paid], [true, false]);
  const { job_id } = bill(100).items[0];
  blockPro(server, account, homekeeper_id);
  assert.equal(
    sendBill(server, account, { homekeeper_id, address_id, job_id, amount: 100 }).full_paid,
    false,
  );
  unblockPro(store, account, homekeeper_id);
  useOnlyCard(cardToken('0341', 'fails'));
  const { full_paid, uuid } = bill(9000);
  assert.equal(full_paid, false);
  const [mail] = await owner.get('local/mails?to=books@example.com');
  assert.ok(mail.text.endsWith(`${owner.address}/client-pending-bill/${uuid}`));
});

test('a payment without a bill makes a finished job with a paid bill, or nothing', async (t) => {
  const { server, owner, account, serviceOf, books, useOnlyCard } = await setUp(t, 'home@example.com');
  const { pro, address_id, key } = serviceOf('Amara');
  at('2020-01-01', () => giveCredit(server, account, { amount: 900, reason: 'other' }));
  const path = `${api}/homekeepers/${pro.id}/send-payment`;
  const job = { date: '2026-03-03', start_time: '05:00', service_type_key: key };
  const payment = { amount: 20_000, address_id, job, ...credit('any', 15_000) };
  const before = books();
  for (const [token, body, message] of [
    [undefined, byCard, 'Customer Token not found'],
    [cardToken(), {}, 'Credit Card is required to send a payment!'],
    [cardToken('0341', 'fails'), byCard, 'Your card was declined.'],
  ] as const) {
    useOnlyCard(token);
    assert.equal((await owner.send('POST', path, { ...payment, ...body })).body.error.message, message);
    assert.deepEqual(books(), before);
  }

  useOnlyCard(cardToken());
  assert.equal((await owner.post(`${path}-preview`, { ...payment, ...byCard })).total_fee_amount, 145);
  await owner.post(path, { ...payment, ...byCard });
  // The employer's credit went first, though the other is older.
  const { balance_details: left } = await owner.get(`${api}/billing/balance-history`);
  assert.deepEqual(
    left.map((one: { amount_left: number }) => one.amount_left),
    [900],
  );
  const [bill] = await owner.get(`${api}/invoices?status=paid&jobs_until_date=2026-03-03`);
  assert.equal(server.store.get(jobs, account, bill.items[0].item_id)?.job_progress, 'completed');
  assert.match((await owner.get(`local/mails?to=${pro.email}`))[0].subject, /sent you \$200\.00/);

  // A second part is for the same job, and what was sent is taken off the pro's bill, once.
  await owner.post(path, { amount: 5000, address_id, job, ...byCard });
  const { item_id: job_id } = bill.items[0];
  for (const amount of [22_000, 8000, 1000])
    sendBill(server, account, { homekeeper_id: pro.id, address_id, job_id, amount });
  const bills: { amount: number }[] = await owner.get(`${api}/invoices?state=active&job_ids=${job_id}`);
  assert.deepEqual(
    bills.map(({ amount }) => amount),
    [1000, 5000, 5000, 20_000],
  );

  await owner.post(path, { amount: 5000, address_id, job: { ...job, date: '2099-03-03' }, ...byCard });
  const ahead = server.store.list(jobs, account).find(({ date }) => date === '2099-03-03');
  assert.equal(ahead?.job_progress, 'scheduled', 'What is paid ahead is still to come.');
});
