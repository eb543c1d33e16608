/*
 * Opens the confirm pages directly with a ready draft and checks that each booking ends in the
 * right number of jobs, cards and payments, whatever is refused, lost or declined on the way. One
 * function finds a free time for the account and builds three drafts from it: a single job, a
 * weekly plan and a request. It also returns functions that read the back end's records for what
 * the test has added since. It therefore has to be called before the test books anything. Tests
 * then hand a draft to a page, stage a failure, press the button again and compare the records
 * with the sums on the screen.
 */
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { paidFor } from '../backend/money/ledger.ts';
import {
  addBankAccount,
  linkBankAccount,
  makePrimary,
  saveCard,
  setGroupCard,
  testBank,
} from '../backend/money/methods.ts';
import { pay } from '../backend/money/paying.ts';
import { raiseRate } from '../backend/outside/pros-on-the-market.ts';
import { groups } from '../backend/records/group.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { cardFor } from '../backend/records/payment-method.ts';
import { cardToken } from '../backend/samples/cards.ts';
import type { RunningServer } from '../backend/server.ts';
import { Client } from '../backend/tests/client.ts';
import { freeAllDays } from './support/booking.ts';
import { openWith } from './support/open-with.ts';
import { press, typeCard } from './support/paying.ts';
import { sleepUntil } from './support/sleep-until.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
/**
 * Neither pattern matches a path that goes on after its last word, so a staged refusal of a
 * booking leaves the request that cancels one alone.
 */
const [PLANS, BOOKINGS] = [`**/${API}/plans`, `**/${API}/bookings`];
const VISA = '4242424242424242';
/**
 * The price is that of a visit in a weekly plan. The page shows $125 for the weekly draft and,
 * with the 25% for a single job, $156 for the single one.
 */
const service = {
  key: 'regular_cleaning.two_and_a_half_hours',
  title: '2.5 hour cleaning',
  duration: 150,
  price: 12500,
  billingType: 'flat_rate',
};
const rating = { hk_rating: 'specific_hk', rating_chosen: true };

/** Drafts for the first free time at the account's first property, and what comes of them. */
async function bookingOf({ store }: RunningServer, account: Account) {
  const [home] = await account.get(`${API}/addresses`);
  // Five days ahead leaves the job clear of today, and "today" is that of the property. The search
  // then covers this day and the seven after it.
  const date = addDays(todayAt(home), 5);
  const search = `address_id=${home.id}&frequency=every_week&start_date=${date}&end_date=${addDays(date, 7)}`;
  const { available_times: days } = await account.get(
    `api/v1/calendar/available-times-for-range?${search}&filter=all&service_type_key=${service.key}`,
  );
  // Takes the first listed day, its first time and the first pro for it. The sample data must have
  // one free in this range, because destructuring an empty list throws here, before the test
  // itself begins.
  const [
    {
      date: day,
      times: [
        {
          time,
          hk_ids: [proId],
        },
      ],
    },
  ] = days;
  // The id comes from the search, but the name is fixed, so the page may show a name that is not
  // that of the pro with this id.
  const common = {
    kind: 'booking',
    addressId: home.id,
    service,
    pro: { id: proId, name: 'Ingrid', private: false },
  };
  // The jobs that exist at this moment. Whatever the account gets later counts as made by the
  // test, including jobs that the test creates through the API.
  const known = store.list(jobs, account.accountId).map(({ id }) => id);
  // Reads the store on each call, so the same function can be used before and after a press.
  const made = () => store.list(jobs, account.accountId).filter(({ id }) => !known.includes(id));
  // The request may be filled from 08:00 on the found day until 18:30 on the day after.
  const window = {
    start_date_no_earlier_than: day,
    start_time_no_earlier_than: '08:00',
    end_date_no_later_than: addDays(day, 1),
    end_time_no_later_than: '18:30',
  };
  return {
    proId,
    made,
    standing: () => made().filter((job) => !isCancelled(job)),
    // Adds up what was paid for each job made since, cancelled ones included. Payments with
    // another purpose, such as a subscription, are left out, and without jobs the sum is 0.
    paid: () =>
      made().reduce(
        (sum, { id }) => sum + paidFor(store, account.accountId, { purpose: 'job', job_id: id }),
        0,
      ),
    single: {
      ...common,
      body: {
        address_id: home.id,
        booking: { service_type_key: service.key, preferred_start_date: day, preferred_start_time: time },
        rating_options: rating,
        homekeeper_ids: [proId],
      },
    },
    weekly: {
      ...common,
      body: {
        address_id: home.id,
        frequency: 'every_week',
        service_type_key: service.key,
        dates: [{ date: day, time, homekeeper_ids: [proId] }],
        ...rating,
      },
    },
    request: {
      kind: 'request',
      addressId: home.id,
      service,
      body: {
        address_id: home.id,
        booking: { service_type_key: service.key, ...window, request_type: 'waterfall' },
        rating_options: { hk_rating: 'same_day', rating_chosen: false },
      },
    },
  };
}

test('a booking that fails after card and code leaves one card, one redemption and one plan', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('realtor@example.com');
  const { weekly, paid } = await bookingOf(backEnd, account);
  // Taken before the code is entered, because the credit on the page is compared with it later.
  const { balance } = await account.get(`${API}/billing/balance-history`);
  await openWith(page, 'confirm-booking-payment', { draft: weekly });
  await expect(page.getByRole('radio', { name: 'Pay Now - $125' })).toBeChecked();

  await typeCard(page, VISA);
  // Without the agreement the press must stop at the message, so nothing is booked yet when the
  // box is ticked again.
  await page.getByLabel('I agree to the').uncheck();
  await press(page, 'Complete Booking');
  await expect(page.getByText('You must agree to the terms to continue.')).toBeVisible();
  await page.getByLabel('I agree to the').check();

  await page.route(
    PLANS,
    (route) => route.fulfill({ status: 422, json: { error: { message: 'Not now.' } } }),
    { times: 1 },
  );
  await press(page, 'Referral / Gift Code');
  // Pressed before the code has been checked.
  await page.getByLabel('Referral/Gift Code').fill('MARLOWVIP3');
  // The booking has to wait for the code itself, since the test does not. The plan is then
  // refused, after the code was redeemed.
  await press(page, 'Complete Booking');
  await expect(page.getByText('Not now.')).toBeVisible();
  // The code adds 1000 cents, so a balance of 2000 would read as $30 in credit. The credit stays
  // although the booking failed.
  await expect(page.getByText(`You have $${(balance + 1000) / 100} in credit`)).toBeVisible();

  // The page starts afresh from its history state and the card is typed a second time. The same
  // card must not be saved twice, nor the code redeemed again.
  await page.reload();
  await typeCard(page, VISA);
  await press(page, 'Complete Booking');
  await expect(page.getByText("You're Scheduled!").first()).toBeVisible();
  expect(await account.get(`${API}/payment-methods`)).toHaveLength(1);
  expect((await account.get(`${API}/addresses/${weekly.addressId}?includes=plans`)).plans).toHaveLength(1);
  // The job is paid in full, and the balance of 0 below shows that the credit, gift included, went
  // into it.
  expect(paid()).toBe(12500);
  expect((await account.get(`${API}/billing/balance-history`)).balance).toBe(0);
});

test('the gift code of a link is taken off the sum, also with a card on file', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('weekly@example.com');
  const { weekly, paid } = await bookingOf(backEnd, account);
  // A function rather than a value, as the balance is read again at several points below.
  const balance = async () => (await account.get(`${API}/billing/balance-history`)).balance;
  const before = await balance();
  await page.goto('/r/happyhome');
  await expect(page.getByText('"HAPPYHOME" code applied!')).toBeVisible();
  await openWith(page, 'confirm-booking', { draft: weekly });
  const total = page.getByText('Total:');
  // The code takes $100 off the $125. Removing it must bring the full price back.
  await expect(total).toHaveText('Total: $25');
  await press(page, 'Remove gift code');
  await expect(total).toHaveText('Total: $125');

  // The code was removed and not used, so the same link has to work a second time.
  await page.goto('/r/happyhome');
  await expect(page.getByText('"HAPPYHOME" code applied!')).toBeVisible();
  await openWith(page, 'confirm-booking', { draft: weekly });
  await expect(total).toHaveText('Total: $25');
  await press(page, 'Book Now');
  await expect(page.getByText('2.5 Hour Cleaning Booked')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Remove gift code' })).toBeHidden();
  // The job counts as paid in full at 12500, while the balance ends up only 2500 lower, which is
  // the $25 that the page showed.
  expect([paid(), await balance()]).toEqual([12500, before - 2500]);

  await page.goto('/r/happyhome');
  await expect(page.getByText('"HAPPYHOME" code applied!')).toBeVisible();
  await openWith(page, 'confirm-booking', { draft: weekly });
  // After the booking the code is spent, so the link still applies it but the confirm page turns
  // it down and asks the full $125.
  await expect(page.getByText('This code has already been used.')).toBeVisible();
  await expect(total).toHaveText('Total: $125');

  // A partner gives $15 beside the discount and another code.
  await page.goto('/r/welcome25');
  await expect(page.getByText('"WELCOME25" code applied!')).toBeVisible();
  await page.goto('/add-first-property/uzohomes');
  await expect(page.getByText('Uzo Homes offers a 15% discount on all cleanings.')).toBeVisible();
  // 15% off $125 is $106.25, and the draft carries it as a price of 10600. The page has to reckon
  // from the draft's price.
  const draft = { ...weekly, service: { ...service, price: 10600 } };
  await openWith(page, 'confirm-booking', { draft });
  // $106 less $25 for the code and $15 from the partner leaves $66. The pattern is bound to the
  // end of the text, whatever stands before the sum.
  await expect(total).toHaveText(/\$66$/);

  // What is owed takes its part of the gifts first, and comes on top with VESK+.
  const { store } = backEnd;
  const { accountId } = account;
  // The primary card has to fail, or the payment on the next line would be settled by it and
  // nothing would be owed.
  makePrimary(store, accountId, saveCard(store, accountId, cardToken('0341', 'fails')));
  // Asks for $15 more than the balance holds, so the credit is used up and 1500 cents stay owed.
  pay(backEnd, accountId, { purpose: 'number', amount: (await balance()) + 1500, unattended: true });
  // Two presses in quick succession, on a page that still shows the sum from before the debt. It
  // must say that the price has changed.
  await page.getByRole('button', { name: 'Book Now' }).dblclick({ delay: 100 });
  await expect(page.getByText('The price has changed.')).toBeVisible();
  // The $66 from before and the $15 owed make $81. With VESK+ at $36 on top, the next opening
  // shows $117.
  await expect(total).toHaveText(/\$81 \(Balance: \$15\)$/);
  await openWith(page, 'confirm-booking', { draft, addsVeskPlus: true });
  await expect(total).toHaveText(/\$117$/);
  // The debt grows once more behind the page's back, so the same draft must show another sum when
  // it is opened anew.
  pay(backEnd, accountId, { purpose: 'number', amount: 5000, unattended: true });
  await openWith(page, 'confirm-booking', { draft });
  await expect(total).toHaveText(/\$106 \(Balance: \$40\)$/);
});

test("a partner's visitor who is a customer already books in that account, with the discount", async ({
  page,
  backEnd,
}) => {
  await page.goto('/add-first-property/uzohomes');
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Phone', { exact: true }).fill('2125550123');
  await dialog.getByRole('combobox', { name: 'Address' }).pressSequentially('123 main st aus');
  await page.getByRole('option', { name: '123 Main Street, Austin, TX, USA' }).click();
  await dialog.getByRole('button', { name: 'Add Property' }).click();
  await expect(page.getByRole('heading', { name: 'Select Service' })).toBeVisible();

  // The visitor never signed in, but the app has stored a token for them. With it the test can
  // call the API as this visitor.
  const token = await page.evaluate(() => localStorage.getItem('vesk_token'));
  // The visitor's account id is not known here and is set to 0. Of what bookingOf returns, only
  // the drafts are of use then, as the functions that read the store would look under the wrong
  // account.
  const visitor = Object.assign(new Client(backEnd, token ?? ''), { accountId: 0 });
  const { weekly } = await bookingOf(backEnd, visitor);
  // Pushed within the open page, so the visitor's stored token and the partner's offer stay. The
  // reload then makes the app read the draft from the history state.
  await page.evaluate(([state, url]) => history.pushState(state, '', url), [
    { draft: { ...weekly, service: { ...service, price: 10600 } } },
    '/confirm-booking-payment',
  ] as const);
  await page.reload();
  await typeCard(page, VISA);
  await page.getByLabel('First Name').fill('Ana');
  await page.getByLabel('Last Name').fill('Reis');
  await page.getByLabel('Email').fill('weekly@example.com');
  await page.getByLabel('Phone', { exact: true }).fill('2125550123');
  await press(page, 'Complete Booking');
  // The locator looks anew at each use, so the same constant that stood for the property dialog
  // now finds this one.
  await expect(dialog.getByText('You have an account already.')).toBeVisible();
  await dialog.getByLabel('Password', { exact: true }).fill('welcome home');
  await page.keyboard.press('Enter');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sign In' }).click();
  // Signing in leads back to choosing, not on to the payment. The partner's discount has to come
  // along into the account, as the $106 shows.
  await expect(page).toHaveURL(/book-job/);
  await expect(page.getByText('Uzo Homes offers a 15% discount on all cleanings.')).toBeVisible();
  await expect(page.getByText('$106').first()).toBeVisible();
});

test('a bank account alone does not pay for a booking, so a card is asked for', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('realtor@example.com');
  const { single, made } = await bookingOf(backEnd, account);
  const { store } = backEnd;
  // Without microdeposits to wait for, the account is linked at once. A refusal can then only come
  // from its being a bank account.
  const bank = { ...testBank, needs_microdeposits: false };
  linkBankAccount(store, account.accountId, addBankAccount(store, account.accountId), bank);
  await openWith(page, 'confirm-booking', { draft: single });
  await press(page, 'Book Now');
  await expect(page.getByText('Please add a card.')).toBeVisible();
  await typeCard(page, VISA);
  await press(page, 'Save & Book');
  await expect(page.getByRole('heading', { name: '2.5 Hour Cleaning Booked' })).toBeVisible();
  expect(made()).toHaveLength(1);
});

test('a first booking is paid after the job, once a card works', async ({ page, signIn, backEnd }) => {
  const account = await signIn('realtor@example.com');
  const { single, made, paid } = await bookingOf(backEnd, account);
  await openWith(page, 'confirm-booking-payment', { draft: single });
  await page.getByRole('radio', { name: 'Pay After Job - $172' }).check();
  // This card is declined, so the first press ends without a booking.
  await typeCard(page, '4000000000000341');
  await press(page, 'Complete Booking');
  await expect(page.getByText('Your card was declined again. Please try another card.')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Pay Now - $156' })).toBeVisible();
  // A declined card must not throw the choice back to paying now, which would change the sum from
  // $172 to $156.
  await expect(page.getByRole('radio', { name: 'Pay After Job - $172' })).toBeChecked();

  await typeCard(page, VISA);
  await press(page, 'Complete Booking');
  await expect(page.getByText("You're Scheduled!").first()).toBeVisible();
  const [job] = made();
  expect((await account.get(`${API}/booking-details/${job?.booking_id}`)).booking.price).toBe(17200);
  // One job in spite of two presses, and nothing paid yet, since this homeowner pays after the
  // job. The agreed price of 17200 is already on the booking.
  expect([made().length, paid()]).toEqual([1, 0]);
});

test('VESK+ is bought with a first card exactly when its line is on the page', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('realtor@example.com');
  const { single, paid } = await bookingOf(backEnd, account);
  await openWith(page, 'confirm-booking-payment', { draft: single, addsVeskPlus: true });
  // Taking the line away brings back the 25% of a single job, from $125 to $156.
  await press(page, 'remove');
  await expect(page.getByRole('radio', { name: 'Pay Now - $156' })).toBeVisible();

  // A new opening starts from the handed-over values, so the line is there again.
  await openWith(page, 'confirm-booking-payment', { draft: single, addsVeskPlus: true });
  await expect(page.getByText('$36 for VESK+')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Pay Now - $125' })).toBeVisible();
  await typeCard(page, VISA);
  const refusal = { status: 422, json: { error: { message: 'Not now.' } } };
  // Refuses only the booking, so the purchase of VESK+ before it goes through and the page is left
  // with half of the work done.
  await page.route(BOOKINGS, (route) => route.fulfill(refusal), { times: 1 });
  await press(page, 'Complete Booking');
  await expect(page.getByText('VESK+ is bought, but the job is not booked yet. Not now.')).toBeVisible();
  // The second press has only the booking left to do.
  await press(page, 'Complete Booking');
  await expect(page.getByText("You're Scheduled!").first()).toBeVisible();
  const [subscription] = await account.get(`${API}/subscription/subscriptions`);
  // The 12500 shows that the job was booked at the lower price. The $36 is not in it, because only
  // payments for jobs are counted.
  expect([subscription.plan.key, paid()]).toEqual(['vesk_plus_yearly_subscription_not_trial', 12500]);
});

test("a card that replaces a group's declined one pays for this group only", async ({
  page,
  signIn,
  backEnd,
}) => {
  const { store } = backEnd;
  const account = await signIn('office@example.com');
  freeAllDays(backEnd, account.accountId);
  const { single, paid } = await bookingOf(backEnd, account);
  const team = { name: 'Offices', address_ids: [single.addressId], parent_team_id: null };
  const group = store.create(groups, account.accountId, team);
  const declined = saveCard(store, account.accountId, cardToken('0341', 'fails'), false);
  // The group's own card is the one that fails, although the account has another as its primary.
  setGroupCard(store, account.accountId, group.id, declined);
  // Remembered before the booking, to show afterwards that the new card did not take the primary's
  // place.
  const primary = cardFor(store, account.accountId);

  await openWith(page, 'confirm-booking', { draft: single });
  await press(page, 'Book Now');
  await typeCard(page, VISA);
  await press(page, 'Save & Book');
  await expect(page.getByRole('heading', { name: '2.5 Hour Cleaning Booked' })).toBeVisible();
  // The exact price does not matter here, only that the job was paid with the new card after the
  // group's one was declined.
  expect(paid()).toBeGreaterThan(0);
  expect(cardFor(store, account.accountId)?.id).toBe(primary?.id);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a lost answer books nothing twice, and keeps the note', async ({ page, signIn, backEnd }) => {
    const account = await signIn('qavo905@example.com');
    const { request, made } = await bookingOf(backEnd, account);
    // The spaces around the note are there on purpose: the stored note has to come out without
    // them.
    await openWith(page, 'confirm-booking', { draft: { ...request, note: ' Ring twice ' } });
    // The back end makes the booking, but the page never gets the answer and reports a lost
    // connection.
    await page.route(BOOKINGS, (route) => route.fetch().then(() => route.abort()), { times: 1 });
    await press(page, 'Request Job');
    await expect(page.getByText('No connection.')).toBeVisible();

    // After the reload the page has no memory of its own left beyond its history state, and the
    // second press must still end in the booking that exists.
    await page.reload();
    await press(page, 'Request Job');
    await expect(page.getByRole('heading', { name: 'Job Requested' })).toBeVisible();
    expect(made()).toHaveLength(1);
    const { booking_notes: notes } = await account.get(`${API}/booking-details/${made()[0]?.booking_id}`);
    // The array must have the same length, so a note that was stored twice would fail here.
    expect(notes).toMatchObject([{ text: 'Ring twice' }]);
  });

  test('a raised rate and a declined card end in one booking, at the sum shown', async ({
    page,
    signIn,
    backEnd,
  }) => {
    const account = await signIn('qavo905@example.com');
    const { single, proId, made, paid } = await bookingOf(backEnd, account);
    // Raised after the draft was built, so the page opens at the old $156 and learns of the new
    // rate only when it tries to book.
    raiseRate(backEnd, { homekeeper_id: proId, minimum_rate: 6400 });
    const { store } = backEnd;
    // The saved card fails as well, so raising the price alone cannot finish the booking.
    makePrimary(store, account.accountId, saveCard(store, account.accountId, cardToken('0341', 'fails')));
    await openWith(page, 'confirm-booking', { draft: single });
    await expect(page.getByText('Total: $156')).toBeVisible();
    await press(page, 'Book Now');
    await press(page, 'Raise My Price to $200 & Book');

    await expect(page.getByText('Your card was declined. Please update your card here:')).toBeVisible();
    // The raised price has to stay agreed while the card is replaced. Falling back to $156 would
    // charge another sum than the one accepted.
    await expect(page.getByText('Total: $200')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Save & Book' })).toBeDisabled();
    await typeCard(page, VISA);
    await press(page, 'Save & Book');
    await expect(page.getByRole('heading', { name: '2.5 Hour Cleaning Booked' })).toBeVisible();
    // 6400 an hour for 2.5 hours is 16000, and 25% on top makes 20000.
    expect([made().length, paid()]).toEqual([1, 20000]);
  });
});

test('a confirm page that stays open until the day of the job shows the price for that day', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('qavo905@example.com');
  const { single } = await bookingOf(backEnd, account);
  // The clock has to be replaced before the app loads, so that the app's timers and dates follow
  // the one that the test moves.
  await page.clock.install();
  await openWith(page, 'confirm-booking', { draft: single });
  await expect(page.getByText('Total: $156')).toBeVisible();
  const note = page.getByText('You selected times today.');
  await expect(note).toBeHidden();
  // The day has begun everywhere in the country.
  const morning = Date.parse(`${single.body.booking.preferred_start_date}T12:00Z`);
  // Noon UTC is 7 or 8 in the morning in New York and 2 at night in Hawaii, so the job's date has
  // been reached in both. The open page has to notice the new day without a reload.
  await sleepUntil(page, morning);
  await expect(note).toBeVisible();
});

test('the old work stays after a refusal, and only a failed cancellation is repeated', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('qavo905@example.com');
  const { single, request, made, standing } = await bookingOf(backEnd, account);
  // The old job is booked through the API after the snapshot of known jobs, so it is the first
  // entry in what was made.
  const old = await account.post(`${API}/bookings`, single.body);
  const refusal = { status: 422, json: { error: { message: 'Not now.' } } };
  await page.route('**/booking-details/*', (route) => route.fulfill(refusal), { times: 1 });
  await openWith(page, 'confirm-booking', { draft: { ...request, replaces: { bookingId: old.booking_id } } });
  await expect(page.getByText('Not now.')).toBeVisible();
  // As long as the old job could not be loaded, the page cannot say what would be cancelled, so it
  // must not offer the request at all.
  await expect(page.getByRole('button', { name: 'Request Job' })).toHaveCount(0);
  await press(page, 'Try Again');
  await expect(page.getByText(/^This cancels the job on .* and asks Pro Search Agent/)).toBeVisible();
  await page.route(BOOKINGS, (route) => route.fulfill(refusal), { times: 1 });
  // Both refusals are set up together, but they are met on different presses. The first press
  // fails at the booking and never gets as far as cancelling, so this one is still waiting at the
  // second.
  await page.route(`${BOOKINGS}/*/cancel*`, (route) => route.fulfill(refusal), { times: 1 });

  await press(page, 'Request Job');
  await expect(page.getByText('Not now.')).toBeVisible();
  // The old job is still standing and alone, which means that nothing is cancelled before the new
  // booking exists.
  expect(standing()).toMatchObject([{ booking_id: old.booking_id }]);
  await press(page, 'Request Job');
  await expect(
    page.getByText('The new booking is made, but the old one is not cancelled yet.'),
  ).toBeVisible();
  // The third press has only the cancellation to repeat. Booking again would leave a third job in
  // the list below.
  await press(page, 'Request Job');
  await expect(page.getByRole('heading', { name: 'Job Requested' })).toBeVisible();
  // In the order of making: the old job is cancelled, the new one stands, and there are no others.
  expect(made().map(isCancelled)).toEqual([true, false]);
});

test("the old job stays after a lost connection, even if it has the new job's pro and time", async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn('qavo905@example.com');
  const { single, weekly, made } = await bookingOf(backEnd, account);
  const old = await account.post(`${API}/bookings`, single.body);
  await openWith(page, 'confirm-booking', { draft: { ...weekly, replaces: { bookingId: old.booking_id } } });
  // Dropped without being passed on, so unlike a lost answer no plan exists afterwards.
  await page.route(PLANS, (route) => route.abort(), { times: 1 });
  await press(page, 'Book Now');
  await expect(page.getByText('No connection.')).toBeVisible();
  // The old job has the pro and time of the new plan's first visit. The page must not take it for
  // the plan that it tried to make, and so must not cancel it.
  expect(made().map(isCancelled)).toEqual([false]);
  await press(page, 'Book Now');
  await expect(page.getByRole('heading', { name: '2.5 Hour Cleaning Booked' })).toBeVisible();
  // A plan can bring several visits, so only the old job and the first new one are compared.
  expect(made().map(isCancelled).slice(0, 2)).toEqual([true, false]);
});

test('opened by their address, the confirm pages say that something is missing', async ({ page, signIn }) => {
  await signIn('qavo905@example.com');
  for (const path of ['/confirm-booking', '/confirm-booking-payment']) {
    // A plain visit carries no history state and hence no draft, so each page must explain itself
    // instead of showing an empty booking.
    await page.goto(path);
    await expect(page.getByRole('heading', { name: 'Issue Accessing Page' })).toBeVisible();
  }
});
