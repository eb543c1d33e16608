/*
 * Adds, confirms, ranks and removes the ways an account pays, and ties them to groups. Handlers
 * check the role and the input, then leave the work to the functions in the money modules;
 * `showMethod` shapes the methods they send back. Most changes need an admin, but any signed-in
 * user may add a card or ask to remove a method, and those two handlers decide by role what is
 * allowed. A bank account is created first, and linking, confirming and verifying then work on
 * that stored record.
 */
import { z } from 'zod';
import type { PaymentMethod as ShownMethod } from '../../src/models/payment-method.ts';
import { body, fail, given, id, optionalFlag, text, type App, type Call } from '../http.ts';
import { refusePaid } from '../bills/settling.ts';
import { usableMethod } from '../money/charging.ts';
import {
  addBankAccount,
  confirmBankAccount,
  linkBankAccount,
  makePrimary,
  removeMethod,
  saveCard,
  saveCardForBill,
  setGroupCard,
  testBank,
  verifyDeposits,
} from '../money/methods.ts';
import { showMethod } from '../money/views.ts';
import { groups } from '../records/group.ts';
import { invoices } from '../records/invoice.ts';
import { cardFor, cardsOf, paymentMethods, type PaymentMethod } from '../records/payment-method.ts';
import { find, sendList, type Shown } from '../resource.ts';
import { signedIn, signedInAsAdmin } from '../session.ts';

const path = '/api/v1/customer/payment-methods';
const one = `${path}/:id{[0-9]+}`;
const group = '/api/v1/customer/account-teams/:id{[0-9]+}';

const newMethod = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('card'),
    stripe_card_token: text,
    primary_payment_method: optionalFlag,
    invoice_id: given(id),
    account_team_id: given(id),
  }),
  z.object({ type: z.literal('us_bank_account') }),
]);
const deposits = z.union([z.object({ code: text }), z.object({ amounts: z.array(z.int()).length(2) })]);
const bankLink = z.object({ client_secret: text, verification: z.enum(['instant', 'microdeposits']) });

const shown: Shown<PaymentMethod> = {
  view: showMethod,
  includes: {
    // Groups that the session can't get are dropped, because `flatMap` flattens the empty list
    // away. With group_ids [4, 9] and only 4 to be had, the answer lists just 4.
    account_teams: ({ group_ids }, session): ShownMethod['account_teams'] =>
      group_ids
        .flatMap((id) => session.get(groups, id) ?? [])
        .map(({ id, address_ids }) => ({ id, address_ids })),
  },
  filters: {
    // The wanted ids are compared as text, so each group id is turned into a string first. One
    // shared group is enough to match.
    account_team_ids: ({ group_ids }, wanted) => group_ids.some((id) => wanted.includes(String(id))),
  },
};

/** The payment method in the path. Fails if the user may not change it. */
function named(c: Call, session = signedInAsAdmin(c)) {
  // The role is settled before this lookup. Without a second argument the default demands an
  // admin, while the delete handler passes a plain session and checks the role once it knows the
  // method.
  const method =
    session.get(paymentMethods, Number(c.req.param('id'))) ??
    fail(404, 'This payment method does not exist any more.');
  return { session, store: session.store, account: session.account.id, method };
}

export default function (app: App): void {
  app.get(path, (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(paymentMethods), shown);
  });

  app.post(path, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const input = await body(c, newMethod);
    if (input.type === 'us_bank_account') {
      // Checked on this branch only, because members may still save a card further down.
      session.only('owner', 'admin');
      return c.json(showMethod(addBankAccount(store, account.id), session));
    }
    if (input.invoice_id) {
      const bill = find(session, invoices, input.invoice_id);
      // Runs before the card is saved, so a refused bill leaves no new card behind.
      refusePaid(bill);
      const card = saveCardForBill(store, account.id, input.stripe_card_token, bill.id);
      return c.json(showMethod(card, session));
    }
    return store.transaction(() => {
      // The primary card pays for everybody. Beside it, a group manager's card is only for their own payments.
      const isMember = session.user.role === 'member';
      // Read before the new card is saved, since that card could otherwise be taken for the
      // primary one that was already there.
      const hasPrimary = cardsOf(store, account.id).some(({ is_primary }) => is_primary);
      const isOwn = isMember && hasPrimary;
      const isForGroup = !!input.account_team_id && hasPrimary;
      // The last argument is true for an owner or admin, unless the card is for a group and a
      // primary card exists. An admin who adds a group's card as the very first card therefore
      // passes true.
      const card = saveCard(store, account.id, input.stripe_card_token, !isMember && !isForGroup);
      // The user_id marks the card as a member's own. The delete handler reads it to decide
      // whether an owner or admin is needed.
      if (isOwn) store.update(paymentMethods, account.id, card.id, { user_id: session.user.id });
      // A member's own card is never made primary here, even if the request asks for it. If the
      // account has no primary card yet, `isOwn` is false and the wish is followed.
      const saved = input.primary_payment_method && !isOwn ? makePrimary(store, account.id, card) : card;
      return c.json(showMethod(saved, session));
    });
  });

  app.post(`${one}/set-as-primary`, (c) => {
    const { session, store, account, method } = named(c);
    return c.json(showMethod(makePrimary(store, account, method), session));
  });

  app.post(`${one}/confirm`, (c) => {
    const { session, store, account, method } = named(c);
    return c.json(showMethod(confirmBankAccount(store, account, method), session));
  });

  app.post(`${one}/verify-microdeposits`, async (c) => {
    // Turns away other users before the body is read. The session that `named` returns below is
    // the one used afterwards.
    signedInAsAdmin(c);
    const answer = await body(c, deposits);
    // Reads the payment method after the body, so that simultaneous tries all count.
    const { session, store, account, method } = named(c);
    return c.json(showMethod(verifyDeposits(store, account, method, answer), session));
  });

  app.delete(one, (c) => {
    const { session, store, account, method } = named(c, signedIn(c));
    if (!method.user_id) session.only('owner', 'admin');
    removeMethod(store, account, method);
    return c.body(null, 204);
  });

  app.delete('/api/v1/customer/billing/card', (c) => {
    const { store, account } = signedInAsAdmin(c);
    removeMethod(store, account.id, cardFor(store, account.id) ?? fail(404, 'There is no card on file.'));
    return c.body(null, 204);
  });

  app.post(`${group}/set-payment-method`, async (c) => {
    const session = signedInAsAdmin(c);
    const { store, account } = session;
    const { payment_method_id } = await body(c, z.object({ payment_method_id: id }));
    // Both the card and the group are looked up before `setGroupCard` runs, so a failure in either
    // lookup changes nothing.
    const card = usableMethod(store, account.id, payment_method_id);
    setGroupCard(store, account.id, find(session, groups, c.req.param('id')).id, card);
    return c.body(null, 204);
  });

  app.post(`${group}/remove-payment-method`, (c) => {
    const session = signedInAsAdmin(c);
    setGroupCard(session.store, session.account.id, find(session, groups, c.req.param('id')).id, null);
    return c.body(null, 204);
  });

  // The application's own dialog reports here, in place of the payment provider's.
  app.post('/api/v1/test-bank/links', async (c) => {
    const session = signedInAsAdmin(c);
    const { client_secret, verification } = await body(c, bankLink);
    // The dialog sends the client secret instead of an id, so the method is searched for by it.
    // Methods without a bank give undefined, which never equals the text sent.
    const method = session.list(paymentMethods).find(({ bank }) => bank?.client_secret === client_secret);
    if (!method) fail(404, 'This payment method does not exist any more.');
    const needs_microdeposits = verification === 'microdeposits';
    // The flag stands after the spread, so the dialog's answer wins over any value in `testBank`.
    linkBankAccount(session.store, session.account.id, method, { ...testBank, needs_microdeposits });
    return c.body(null, 204);
  });
}
