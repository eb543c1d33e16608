import { z } from 'zod';
import { body, fail, text, type App } from '../http.ts';
import { addCredit, balanceOf, creditsLeft, totalLeft } from '../money/ledger.ts';
import { credits, giftCards, type GiftCard } from '../records/credit.ts';
import { findPartner } from '../records/partner.ts';
import { bearer, signedIn } from '../session.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { findToken } from '../tokens.ts';

const code = z.object({ gift_code: text });

export default function (app: App): void {
  app.get('/api/v1/customer/billing/balance-history', (c) => {
    const session = signedIn(c);
    session.only('owner', 'admin');
    const left = creditsLeft(session.store, session.account.id);
    return c.json({
      balance: balanceOf(session.store, session.account.id),
      credit_balance: totalLeft(left),
      total_refundable: totalLeft(left.filter((credit) => credit.charge_id)),
      balance_details: left,
    });
  });

  // Works before signing in, too.
  app.post('/api/v1/customer/billing/gift/validate', async (c) => {
    const { gift_code } = await body(c, code);
    const { store } = c.var;
    const account = findToken(store, bearer(c) ?? '')?.account_id;
    const { amount, giver_name, gift_instructions } = unusedGift(store, account, gift_code);
    return c.json({ code: gift_code, amount, giver_name, gift_instructions });
  });

  app.post('/api/v1/customer/billing/gift/redeem', async (c) => {
    const { store, account } = signedIn(c);
    const { gift_code } = await body(c, code);
    return store.transaction(() => {
      const gift = unusedGift(store, account.id, gift_code);
      if (gift.id) store.update(giftCards, platform, gift.id, { redeemed: true });
      const { amount, code, giver_name } = gift;
      const label = `Gift from ${giver_name}`;
      const credit = addCredit(c.var, account.id, { amount, reason: 'direct', label, code });
      return c.json(credit);
    });
  });
}

/** What the booking pages offer to newcomers. */
const promotion: GiftCard = {
  code: 'MARLOWVIP3',
  amount: 1000,
  giver_name: 'VESK',
  gift_instructions: '',
  redeemed: false,
};

function unusedGift(store: Store, account: number | undefined, code: string): GiftCard & { id?: number } {
  const gift = findGift(store, code);
  if (account && store.list(credits, account).some((credit) => credit.code === gift.code)) {
    fail(422, 'You have already used this code.');
  }
  return gift;
}

/** The gift card of this code, or the promotion's or a partner's code, which every customer may use once. */
function findGift(store: Store, code: string): GiftCard & { id?: number } {
  if (code.trim().toUpperCase() === promotion.code) return promotion;
  const partner = findPartner(code);
  if (partner) {
    const { credit: amount, name: giver_name } = partner;
    return { code: partner.code, amount, giver_name, gift_instructions: '', redeemed: false };
  }
  const card: Stored<GiftCard> | undefined = store.find(giftCards, code.trim().toUpperCase());
  if (!card) fail(422, 'This code does not exist.');
  if (card.redeemed) fail(422, 'This code has already been used.');
  return card;
}
