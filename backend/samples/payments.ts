/*
 * Builds the money side of the sample accounts: bank accounts, months of charges and refunds,
 * present credit, and a failed renewal. It calls the same functions for paying, loading and
 * refunding that the rest of the back end offers, and wraps many calls in at with a past time to
 * date them. Order matters throughout, because a refund, rating or cancellation works on what an
 * earlier call returned. States that these calls don't produce here are written directly with
 * store.update.
 */
import { at } from '../clock.ts';
import { sendCredit } from '../employer/credit.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import { loadCredit } from '../money/charging.ts';
import {
  addBankAccount,
  confirmBankAccount,
  linkBankAccount,
  makePrimary,
  saveCard,
  setGroupCard,
  testBank,
} from '../money/methods.ts';
import { pay, type Choice } from '../money/paying.ts';
import { refundCharge } from '../money/refunds.ts';
import { renewSubscription, subscribe } from '../money/subscribing.ts';
import { failCharge, settleCharge } from '../outside/banks.ts';
import { giveCredit } from '../outside/billing-staff.ts';
import { reportProgress } from '../outside/pros-at-work.ts';
import { charges, credits, giftCards } from '../records/credit.ts';
import { paymentMethods } from '../records/payment-method.ts';
import { Sample } from '../sample.ts';
import { platform } from '../store.ts';
import { sampleAccounts } from './account.ts';
import { cardToken, sampleCards } from './cards.ts';
import { sampleEmployer } from './employer.ts';
import { daysAgo, Place } from './place.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';
import { sampleGroups } from './users.ts';

/** Bank accounts of the rental account, one in each state. */
export const sampleBankAccounts = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  // The result is not used. The call is here so that the cards exist before the first bank account
  // is added.
  need(sampleCards);
  // Adds an account and links it at once. The named fields come after the spread, so they replace
  // those of testBank.
  const linked = (bank_name: string, last4: string, needs_microdeposits = false) =>
    linkBankAccount(store, account_id, addBankAccount(store, account_id), {
      ...testBank,
      bank_name,
      last4,
      needs_microdeposits,
    });
  // Each state comes from stopping at a different step: add, link, then confirm. Confirming an
  // account that needs microdeposits leaves it waiting for them, while one that doesn't becomes
  // usable.
  const named = {
    usable: confirmBankAccount(store, account_id, linked('Harbor Credit Union', '6120')),
    awaitsDeposits: confirmBankAccount(store, account_id, linked('Mesa Savings', '3307', true)),
    awaitsConfirmation: linked('Lakeside Bank', '8841'),
    awaitsDetails: addBankAccount(store, account_id),
    inactivated: linked('Old Town Bank', '5092', true),
  };
  // This state is written directly, and action_required is cleared with it so that no next step is
  // left on the account.
  store.update(paymentMethods, account_id, named.inactivated.id, {
    status: 'inactivated',
    action_required: null,
  });
  return named;
});

/** The rental account's payments of the last months, with every kind and every use of credit. */
export const sampleBillingHistory = new Sample((context) => {
  const { store, need } = context;
  const account = need(sampleAccounts).rental.account_id;
  const { sunsetLoft, zilkerGardenHouse } = need(sampleProperties).rental;
  const { rosa, nina, chloe } = need(samplePros).rental;
  const { rental: card, rentalSecond: groupCard } = need(sampleCards);
  const bank = need(sampleBankAccounts).usable;
  setGroupCard(store, account, need(sampleGroups).austin.id, groupCard);

  // Each Place keeps the current time in its property's own time zone. The cast is needed because
  // map returns a plain array type, not a pair.
  const [loft, house] = [sunsetLoft, zilkerGardenHouse].map(
    (property) => new Place(context, account, property),
  ) as [Place, Place];
  // Takes days as a positive number and passes it on as a negative offset. Place.book dates the
  // booking three days before the job, so 83 means work 83 days ago that was booked 86 days ago.
  const book = (place: Place, pro: { id: number }, days: number) =>
    place.book('regular_cleaning.two_and_a_half_hours', -days, '14:00', [pro], { price: 12000 }).job;
  // Returns the charge, whose id or token the later steps need to refund, settle or fail it.
  const load = ({ id }: { id: number }, amount: number, days: number) =>
    at(daysAgo(days), () => loadCredit(context, account, { payment_method_id: id, amount }));
  const refund = ({ token }: { token: string }, days: number) =>
    at(daysAgo(days), () => refundCharge(context, account, { charge_token: token, refund_reason: 'moving' }));

  // A month on the Standard plan.
  at(daysAgo(130), () => subscribe(context, account, { plan_type_key: 'standard_monthly' }));
  // The change of plan comes 20 days into the month. The renewal runs 31 days after the start,
  // when a month of any length is over.
  at(daysAgo(110), () => subscribe(context, account, { plan_type_key: 'flex' }));
  at(daysAgo(99), () => renewSubscription(context, account));

  // Refunded a day after loading, with no job of this sample in between.
  refund(load(card, 5000, 88), 87);
  // The job of 12000 takes place 83 days ago, between this load of 20000 and its refund 81 days
  // ago. Moving any of the three dates past another would change what the refund finds.
  const partlyUsed = load(card, 20000, 85);
  // The job must be reported before it is rated. The rated job is kept because the credit for bad
  // cleaning refers to its id.
  const poorJob = loft.rate(loft.report(book(loft, nina, 83)), 'negative');
  refund(partlyUsed, 81);

  at(daysAgo(80), () =>
    giveCredit(context, account, { amount: 3000, reason: 'bad_cleaning', job_id: poorJob.id }),
  );
  at(daysAgo(79), () => giveCredit(context, account, { amount: 2000, reason: 'other' }));
  // Bank loads get their outcome in a separate step: this one settles, and later ones fail or are
  // cancelled.
  settleCharge(context, account, { charge_id: load(bank, 7000, 78).id });
  loft.rate(loft.report(book(loft, nina, 75)));

  const byPhone = load(card, 12000, 72);
  // loadCredit returns the charge, not the credit, so the credit is found through its charge_id.
  for (const { id, charge_id } of store.list(credits, account)) {
    if (charge_id === byPhone.id) store.update(credits, account, id, { added_by: 'concierge' });
  }
  house.rate(house.report(book(house, chloe, 70)));

  const late = book(house, chloe, 64);
  // The job starts at 14:00, so the pro checks in and the customer cancels six hours before, at
  // 8:00 in the property's time zone. The check-in has to come first, since it reports progress on
  // a job that still stands.
  at(house.now.minus({ days: 64 }).set({ hour: 8 }).toMillis(), () => {
    reportProgress(context, account, { job_id: late.id, progress: 'checked_in' });
    cancelJob(context, account, { job_id: late.id });
  });

  // The fee is given as an amount and a percentage that must agree: 3 percent of 9500 is 285.
  const choice: Choice = { payment_method: { type: 'default_payment_method' } };
  at(daysAgo(58), () =>
    pay(context, account, {
      purpose: 'pro_payment',
      homekeeper_id: rosa.id,
      address_id: sunsetLoft.id,
      amount: 9500,
      fee: { amount: 285, percentage: 3 },
      choice,
    }),
  );
  at(daysAgo(57), () =>
    giveCredit(context, account, { amount: 2500, reason: 'direct', homekeeper_id: rosa.id }),
  );

  // The last four bank loads differ in outcome: failed, cancelled, left as loadCredit made it, and
  // set to pending by hand.
  failCharge(context, account, { charge_id: load(bank, 40000, 20).id });
  failCharge(context, account, { charge_id: load(bank, 15000, 12).id, status: 'canceled' });
  load(bank, 25000, 2);
  store.update(charges, account, load(bank, 10000, 1).id, { status: 'pending' });
});

/** The accounts' present credit. It is dated now, so that no earlier job has used it. */
export const sampleCredits = new Sample((context) => {
  const { store, need } = context;
  const { rental, regular, employer } = need(sampleAccounts);
  giveCredit(context, rental.account_id, { amount: 5000, reason: 'bundle' });
  loadCredit(context, rental.account_id, { payment_method_id: need(sampleCards).rental.id, amount: 7500 });
  // The employer's account sends the credit, and the regular account receives it as the customer.
  sendCredit(context, employer.account_id, {
    campaign_id: need(sampleEmployer).campaign.id,
    customer_id: regular.account_id,
    amount: 15000,
  });

  // Gift cards are stored under platform instead of an account, and both start unredeemed.
  for (const [code, amount, giver_name] of [
    ['WELCOME25', 2500, 'VESK'],
    ['HAPPYHOME', 10000, 'Aunt Clara'],
  ] as const) {
    const gift_instructions = 'The credit pays your next jobs.';
    store.create(giftCards, platform, { code, amount, giver_name, gift_instructions, redeemed: false });
  }
});

/** Three days ago, the primary card was declined for the last renewal. The other card works. */
export const sampleDebt = new Sample((context) => {
  const { store, need } = context;
  const { account_id } = need(sampleAccounts).owing;
  need(sampleProperties);
  // The working card is saved first and is the only card this sample has added when the plan
  // starts. The failing card becomes primary only after that, so the first payment is not made
  // with it and the renewal 30 days later is.
  saveCard(store, account_id, cardToken());
  at(daysAgo(33), () => subscribe(context, account_id, { plan_type_key: 'standard_monthly' }));
  makePrimary(store, account_id, saveCard(store, account_id, cardToken('0341', 'fails')));
  at(daysAgo(3), () => renewSubscription(context, account_id));
});
