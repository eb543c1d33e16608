/*
 * Looks after an account's credit: its balances and history, the charges that load it, refunds,
 * waived fees and gift codes. Bundles and gifts add credits through the ledger, and the balance
 * routes total up what is left of them. Loading credit, refunding, waiving and redeeming need an
 * admin, while other routes take any signed-in user and limit what is shown through the session or
 * the role. Validating and redeeming share one lookup for gift codes, but only redeeming accepts a
 * friend's invitation code.
 */
import { z } from 'zod';
import type { BillingBalance } from '../../src/models/billing-balance.ts';
import type { CustomerCharge } from '../../src/models/customer-charge.ts';
import type { GiftCode } from '../../src/models/gift-code.ts';
import type { ProCreditBalance } from '../../src/pros/shared/pro-records.ts';
import { body, fail, id, text, type App } from '../http.ts';
import { loadCredit, noCard } from '../money/charging.ts';
import { acceptInvitation, accountWithCode, inviterOf } from '../money/invitations.ts';
import { addCredit, balanceOf, creditsLeft, totalLeft } from '../money/ledger.ts';
import { refundCharge, waiveFee } from '../money/refunds.ts';
import { billingHistory, jobBilling, showCredit } from '../money/views.ts';
import { listOf, query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import { charges, credits, giftCards, type Charge, type GiftCard } from '../records/credit.ts';
import { groups } from '../records/group.ts';
import { jobOfBooking, jobs } from '../records/job.ts';
import { findPartner } from '../records/partner.ts';
import { cardFor } from '../records/payment-method.ts';
import { findPro, proOfTeam, type Pro } from '../records/pro.ts';
import { find } from '../resource.ts';
import { bearer, signedIn, signedInAsAdmin, type Session } from '../session.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { findToken } from '../tokens.ts';

const billing = '/api/v1/customer/billing';

/** In cents. */
const bundle = { price: 50_000, bonus: 5000 };

const code = z.object({ gift_code: text });
/**
 * A list that is left out stays undefined, which the charges route takes as no filter at all.
 */
const ids = listOf(id).optional();
const refund = z.object({
  charge_token: text,
  refund_reason: z.enum([
    'no_availability',
    'moving',
    'do_not_need',
    'bad_cleaning',
    'no_show',
    'work_directly',
  ]),
});

/**
 * Names the fields one by one, so that others kept on a charge, such as bonus_credit_id, stay out
 * of the answer.
 */
const showCharge = ({ id, amount, status, date, payment_method_id }: Stored<Charge>): CustomerCharge => ({
  id,
  amount,
  status,
  date,
  payment_method_id,
});

export default function (app: App): void {
  // The group and the job are only checked: an account has one balance.
  app.get(`${billing}/balance-history`, (c) => {
    const session = signedInAsAdmin(c);
    const { store, account } = session;
    const of = query(
      c,
      z.object({ customer_account_team_id: id.optional(), billing_account_from_job_id: id.optional() }),
    );
    if (of.customer_account_team_id) find(session, groups, of.customer_account_team_id);
    if (of.billing_account_from_job_id) find(session, jobs, of.billing_account_from_job_id);
    // One list feeds all the credit figures, so they agree with each other. Only credit that came
    // from a charge is refundable: with 2000 left from a charge and 500 without one,
    // credit_balance is 2500 and total_refundable is 2000.
    const left = creditsLeft(store, account.id);
    return c.json({
      balance: balanceOf(store, account.id),
      credit_balance: totalLeft(left),
      total_refundable: totalLeft(left.filter(({ charge_id }) => charge_id !== null)),
      balance_details: left.map((credit) => showCredit(store, account.id, credit)),
    } satisfies BillingBalance);
  });

  // Credit with a pro pays for their work at any property, so the property is only checked.
  app.get(`${billing}/credit-balance`, (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const wish = query(c, z.object({ homekeeper_team_id: id, address_id: id.optional() }));
    if (wish.address_id) find(session, addresses, wish.address_id);
    // The request names a team, so the pro is found through it first. The pro's id then narrows
    // the credits to those that count for this pro.
    const pro = seenPro(session, proOfTeam(store, account.id, wish.homekeeper_team_id));
    const left = creditsLeft(store, account.id, pro.id);
    return c.json({
      credit_balance: totalLeft(left),
      balance_details: left.map((credit) => showCredit(store, account.id, credit)),
    } satisfies ProCreditBalance);
  });

  app.get(`${billing}/history`, (c) => {
    const session = signedIn(c);
    const address_ids = query(c, z.object({ 'filters[address_ids]': ids }))['filters[address_ids]'];
    return c.json(billingHistory(session, { address_ids }));
  });

  app.get(`${billing}/private-detail-history`, (c) => {
    const session = signedIn(c);
    const wish = query(c, z.object({ homekeeper_id: id, addresses: ids }));
    const pro = seenPro(session, findPro(session.store, session.account.id, wish.homekeeper_id));
    return c.json(billingHistory(session, { homekeeper_id: pro.id, address_ids: wish.addresses }));
  });

  app.get('/api/v1/customer/cleanings/:id{[0-9]+}/billing/info', (c) => {
    const session = signedIn(c);
    return c.json(jobBilling(session.store, session.account.id, find(session, jobs, c.req.param('id'))));
  });

  app.get('/api/v1/customer/cleanings/:id{[0-9]+}/billing/credits-added', (c) => {
    const session = signedIn(c);
    const job = find(session, jobs, c.req.param('id'));
    const added = session.store.where(credits, session.account.id, 'job_id', job.id);
    return c.json(added.map(({ amount }) => ({ amount })));
  });

  app.get('/api/v1/customer/charges', (c) => {
    const session = signedIn(c);
    const wish = query(c, z.object({ payment_method_ids: ids, status: listOf(text).optional() }));
    // A settled charge shows what a job at another property cost, so group managers don't see it. A pending charge
    // becomes credit for everybody.
    const isTold = ({ status }: Charge) =>
      session.user.role !== 'member' || status === 'pending' || status === 'processing';
    // Both filters must hold, and one that is left out lets every charge through. With
    // payment_method_ids [3] and no status, a charge on method 3 fits whatever its status.
    const fits = ({ payment_method_id, status }: Charge) =>
      (wish.payment_method_ids?.includes(payment_method_id) ?? true) &&
      (wish.status?.includes(status) ?? true);
    // The check by role stands beside the wish, so a group manager who asks for settled charges by
    // status still gets none.
    return c.json(session.list(charges).filter(isTold).filter(fits).map(showCharge));
  });

  app.post('/api/v1/customer/charges', async (c) => {
    const { account } = signedInAsAdmin(c);
    const load = await body(c, z.object({ payment_method_id: id, amount: z.number() }));
    return c.json(showCharge(loadCredit(c.var, account.id, load)));
  });

  app.post(`${billing}/buy-bundle`, (c) => {
    const { store, account } = signedInAsAdmin(c);
    const card = cardFor(store, account.id) ?? noCard();
    // A payment method without card details gives undefined here and goes on to the charge.
    if (card.card?.declines_charges) {
      // Only here, the application recognises a declined card by the code 500.
      const message = 'Your card was declined.';
      fail(402, message, { error: { code: 500, message } });
    }
    // The charge, its bonus and the link between them belong together. If the bonus fails, the
    // transaction keeps no charge record without it.
    return store.transaction(() => {
      const charge = loadCredit(c.var, account.id, { payment_method_id: card.id, amount: bundle.price });
      // The customer pays 50,000 cents and gets 5000 on top. The bonus is a credit of its own, and
      // its id is saved on the charge so that the two can be found together later.
      const bonus = addCredit(c.var, account.id, { amount: bundle.bonus, reason: 'bundle' });
      store.update(charges, account.id, charge.id, { bonus_credit_id: bonus.id });
      // `charge` was read before the update and lacks the bonus id, which does no harm because
      // `showCharge` leaves that field out.
      return c.json(showCharge(charge));
    });
  });

  app.post(`${billing}/refund`, async (c) => {
    const { account } = signedInAsAdmin(c);
    return c.json({ amount: refundCharge(c.var, account.id, await body(c, refund)) });
  });

  app.put('/api/v1/customer/bookings/:id{[0-9]+}/waive-cancellation-fee', (c) => {
    const session = signedInAsAdmin(c);
    const { store, account } = session;
    // The path names a booking, but a fee is waived by job, so the booking is looked up first and
    // then its job.
    const job = jobOfBooking(store, account.id, find(session, bookings, c.req.param('id')).id);
    return c.json({ amount: waiveFee(c.var, account.id, { job_id: job.id }).amount });
  });

  // Also works without a sign-in.
  app.post(`${billing}/gift/validate`, async (c) => {
    const { gift_code } = await body(c, code);
    const { store } = c.var;
    // Without a matching token, `account` is undefined and the caller counts as a visitor.
    // `unusedGift` then can't check for earlier use, so that check comes when the code is
    // redeemed.
    const account = findToken(store, bearer(c) ?? '')?.account_id;
    // Group managers are refused here: a checkout relies on accepted codes.
    if (account && signedIn(c).user.role === 'member') {
      fail(403, "Only the account's owner or an admin can use a gift code.");
    }
    const { amount, giver_name, gift_instructions } = unusedGift(store, account, gift_code);
    return c.json({ code: gift_code, amount, giver_name, gift_instructions } satisfies GiftCode);
  });

  app.post(`${billing}/gift/redeem`, async (c) => {
    const { store, account } = signedInAsAdmin(c);
    const { gift_code } = await body(c, code);
    // The gift card is marked and its credit added in one transaction, so a card can't end up
    // redeemed without the credit.
    return store.transaction(() => {
      // For accounts with a card, only this page accepts a friend's code.
      const inviter = inviterOf(store, account, gift_code);
      if (inviter)
        return c.json(showCredit(store, account.id, acceptInvitation(c.var, account.id, inviter.id)));
      const gift = unusedGift(store, account.id, gift_code);
      // Only a stored gift card has an id. The promotion and partner codes have none and stay open
      // to other customers; for them, the credit saved below is what shows that this account has
      // used the code. Gift cards are kept under `platform`, not under an account.
      if (gift.id) store.update(giftCards, platform, gift.id, { redeemed: true });
      // This `code` is spelled as the gift has it, not as the customer typed it. `unusedGift`
      // compares that same spelling, so a different use of capitals doesn't allow a second use.
      const { amount, code, giver_name } = gift;
      const label = `gift from ${giver_name}`;
      const credit = addCredit(c.var, account.id, { amount, reason: 'direct', label, code });
      return c.json(showCredit(store, account.id, credit));
    });
  });
}

/**
 * A pro who doesn't exist and one whom the user may not see give the same 404, so the answer
 * doesn't tell them apart. As a constant, this is only set once the module has loaded, which is
 * early enough because handlers call it later.
 */
const seenPro = (session: Session, pro: Stored<Pro> | undefined): Stored<Pro> =>
  pro && session.seesPro(pro.id) ? pro : fail(404, 'This pro does not exist any more.');

/** The code that the booking pages offer to newcomers. */
const promotion: GiftCard = {
  code: 'MARLOWVIP3',
  amount: 1000,
  giver_name: 'VESK',
  gift_instructions: '',
  redeemed: false,
};

/**
 * Adds the check by account to `findGift`: a code found on any of the account's credits is
 * refused. This is what limits the promotion and partner codes to one use, since their `redeemed`
 * is always false.
 */
function unusedGift(store: Store, account: number | undefined, code: string): GiftCard & { id?: number } {
  const gift = findGift(store, code);
  if (account && store.list(credits, account).some((credit) => credit.code === gift.code)) {
    fail(422, 'You have already used this code.');
  }
  return gift;
}

/** The gift card with this code. Every customer may use the codes of the promotion and of partners once. */
function findGift(store: Store, code: string): GiftCard & { id?: number } {
  // Spaces around the code and the use of capitals don't matter, so ' marlowvip3 ' matches. The
  // promotion is tried first, then partners, then stored gift cards.
  if (code.trim().toUpperCase() === promotion.code) return promotion;
  const partner = findPartner(code);
  if (partner) {
    const { credit: amount, name: giver_name } = partner;
    // Returns the partner's own spelling of the code, which is then saved on the credit and
    // compared at the next try.
    return { code: partner.code, amount, giver_name, gift_instructions: '', redeemed: false };
  }
  const card: Stored<GiftCard> | undefined = store.find(giftCards, code.trim().toUpperCase());
  // A friend's code does exist, so it gets a message of its own before the general one below.
  if (!card && accountWithCode(store, code)) fail(422, 'This code is for a first booking.');
  if (!card) fail(422, 'This code does not exist.');
  if (card.redeemed) fail(422, 'This code has already been used.');
  return card;
}
