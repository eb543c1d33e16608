import { z } from 'zod';
import { body, fail, text, type App } from '../http.ts';
import { addCredit, balanceOf, creditsLeft, totalLeft } from '../money/ledger.ts';
import { credits, giftCards, type GiftCard } from '../records/credit.ts';
import { findPartner } from '../records/partner.ts';
import { signedIn } from '../session.ts';
import { platform, type Store, type Stored } from '../store.ts';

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
    const { amount, giver_name, gift_instructions } = findGift(c.var.store, gift_code);
    return c.json({ code: gift_code, amount, giver_name, gift_instructions });
  });

  app.post('/api/v1/customer/billing/gift/redeem', async (c) => {
    const { store, account } = signedIn(c);
    const { gift_code } = await body(c, code);
    return store.transaction(() => {
      const gift = findGift(store, gift_code);
      if (store.list(credits, account.id).some((credit) => credit.code === gift.code)) {
        fail(422, 'You have already used this code.');
      }
      if (gift.id) store.update(giftCards, platform, gift.id, { redeemed: true });
      const { amount, code, giver_name } = gift;
      const label = `Gift from ${giver_name}`;
      const credit = addCredit(c.var, account.id, { amount, reason: 'direct', label, code });
      return c.json(credit);
    });
  });
}

/** The gift card of this code, or a partner's code, which every customer may use once. */
function findGift(store: Store, code: string): GiftCard & { id?: number } {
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
