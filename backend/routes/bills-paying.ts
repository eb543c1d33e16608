/*
 * Shows bills and takes the payments and notes that belong to them. There are three ways in: a
 * signed-in customer works with the bills of the session, anyone who holds a bill's link reaches
 * that one bill by its uuid, and a payment to an own pro starts without a bill and is answered
 * with one. Previewing and paying read the same choice of credits and payment method, so the
 * application can send what it has previewed. Amounts are whole cents throughout.
 */
import { z } from 'zod';
import type { Invoice as ShownBill, InvoiceNote as ShownNote } from '../../src/models/invoice.ts';
import { creditsToUse, paymentParts, showPreview } from '../bills/payment-parts.ts';
import { markAsPaid, partsOfBill, payBill, payPro } from '../bills/settling.ts';
import { showBill, showPaymentOptions } from '../bills/views.ts';
import { now } from '../clock.ts';
import { body, fail, Failure, given, id, text, type App, type Call } from '../http.ts';
import { clock, day, listOf, query } from '../query.ts';
import { fullName } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { invoiceNotes, invoices, type Invoice, type InvoiceNote } from '../records/invoice.ts';
import { pros } from '../records/pro.ts';
import { findTeamService } from '../records/team-service.ts';
import { find, send, sendList, type Shown } from '../resource.ts';
import { signedIn } from '../session.ts';
import type { Stored } from '../store.ts';

/**
 * The default days are the outer ends of the calendar, so the filter can compare without asking
 * whether a limit was given.
 */
const listQuery = z.object({
  status: listOf(z.enum(['pending', 'paid'])).optional(),
  job_ids: listOf(id).optional(),
  jobs_since_date: day.default('0000-01-01'),
  jobs_until_date: day.default('9999-12-31'),
});

/**
 * The upper limit of 99,999,999 cents is 999,999.99 in full units. Zero is allowed here because
 * credits may be left unused.
 */
const cents = z.number().int().min(0).max(99_999_999, 'This amount is too large.');

/**
 * Which part credits cover and what pays the rest. The `type` decides whether an `id` is needed:
 * the default method has none, a certain one must be named.
 */
const choice = z.object({
  credits_to_use: given(z.array(z.object({ from_type: text, amount_to_use: cents })).max(50)),
  payment_method: given(
    z.discriminatedUnion('type', [
      z.object({ type: z.literal('default_payment_method') }),
      z.object({ type: z.literal('payment_method'), id }),
    ]),
  ),
});

/**
 * Without a bill, the customer sets the amount, so zero, which `cents` alone would allow, is
 * refused.
 */
const proPreview = choice.extend({ amount: cents.min(1, 'Please select an amount.'), address_id: id });
const proPayment = proPreview.extend({
  job: z.object({ date: day, start_time: clock, service_type_key: text }),
});

/**
 * A note is either a text or a photo, never both, and `type` decides which field is required. The
 * text is trimmed before its length is checked, so one of blanks only is refused. Photo addresses
 * must use http or https and have at most 2000 characters.
 */
const note = z
  .object({ invoice_id: id, is_internal: z.boolean().default(false) })
  .and(
    z.discriminatedUnion('type', [
      z.object({ type: z.literal('text'), text: text.trim().min(1, 'Please enter a message to send.') }),
      z.object({ type: z.literal('photo'), media_url: z.url({ protocol: /^https?$/ }).max(2000) }),
    ]),
  );

const shown: Shown<Invoice> = {
  view: (bill, { store }) => showBill(store, bill),
  includes: {
    // Credits belong to the account and not to a bill, so the bill itself is ignored.
    credits_to_use: (_, { store, account }): ShownBill['credits_to_use'] => creditsToUse(store, account.id),
  },
};

export default function (app: App): void {
  const path = '/api/v1/customer/invoices';
  const one = `${path}/:id{[0-9]+}` as const;

  app.get(path, (c) => {
    const session = signedIn(c);
    const { status, job_ids, jobs_since_date, jobs_until_date } = query(c, listQuery);
    const wanted = session.list(invoices).filter(({ full_paid, items }) => {
      // The first item's date stands for the whole bill, so a bill must have at least one item.
      // Cutting "2024-03-05T10:00" to its first ten characters gives "2024-03-05", the day as
      // written, without a shift to another time zone. Such texts sort like the days they name.
      const jobDay = items[0].date.slice(0, 10);
      return (
        (!status || status.includes(full_paid ? 'paid' : 'pending')) &&
        (!job_ids || items.some(({ job_id }) => job_ids.includes(job_id))) &&
        jobDay >= jobs_since_date &&
        jobDay <= jobs_until_date
      );
    });
    return sendList(c, session, wanted, {
      ...shown,
      parameters: ['team_ids', 'address_ids', 'state'],
      // Sorts by the moment and not by the text, since dates with different offsets wouldn't
      // compare correctly as texts. Newest first, and the higher id leads among equals.
      order: (a, b) => Date.parse(b.items[0].date) - Date.parse(a.items[0].date) || b.id - a.id,
    });
  });

  app.get(one, (c) => {
    const session = signedIn(c);
    return send(c, session, find(session, invoices, c.req.param('id')), shown);
  });

  app.post(`${one}/payment-preview`, async (c) => {
    const session = signedIn(c);
    const chosen = await body(c, choice);
    return c.json(
      showPreview(partsOfBill(session.store, find(session, invoices, c.req.param('id')), chosen)),
    );
  });

  app.post(`${one}/pay`, async (c) => {
    const session = signedIn(c);
    const chosen = await body(c, choice);
    return send(c, session, payBill(c.var, find(session, invoices, c.req.param('id')), chosen), shown);
  });

  byLink(app);
  notes(app);
  withoutBill(app);
}

/**
 * These routes ask for no sign-in. The uuid in the address is what leads to the bill, and it is
 * searched without an account, as the reader may not have one.
 */
function byLink(app: App): void {
  const path = '/api/v1/vesk-website/invoices/:uuid';
  const billOf = (c: Call) =>
    c.var.store.find(invoices, c.req.param('uuid') ?? '') ?? fail(404, 'This bill does not exist any more.');

  app.get(path, (c) => {
    const bill = billOf(c);
    const { store } = c.var;
    // Only a signed-in reader who can reach the bill learns what credits the account has. For
    // others the value is undefined, and JSON leaves the field out.
    const credits_to_use = isOwn(c, bill) ? creditsToUse(store, bill.account_id) : undefined;
    return c.json({ ...showBill(store, bill), credits_to_use } satisfies ShownBill);
  });

  app.get(`${path}/payment-options`, (c) => c.json(showPaymentOptions(c.var.store, billOf(c))));

  app.post(`${path}/direct-payment`, async (c) => {
    const { payment_type_id } = await body(c, z.object({ payment_type_id: id }));
    return c.json(showBill(c.var.store, markAsPaid(c.var, billOf(c), payment_type_id)));
  });
}

/**
 * Most link readers needn't be signed in, so the `Failure` that `signedIn` throws is an ordinary
 * "no" here. Other errors are thrown again, or a real breakdown would look like a visitor. A
 * signed-in user whose session doesn't give the bill also gets false.
 */
function isOwn(c: Call, bill: Stored<Invoice>): boolean {
  try {
    return !!signedIn(c).get(invoices, bill.id);
  } catch (error) {
    if (error instanceof Failure) return false;
    throw error;
  }
}

const shownNote: Shown<InvoiceNote> = {
  // Takes the property out of the note before it is sent; it is stored only to find notes by
  // property.
  view: ({ address_id: _property, ...note }): ShownNote => note,
};

function notes(app: App): void {
  const path = '/api/v1/customer/invoice-notes';

  app.get(path, (c) => {
    const session = signedIn(c);
    const bill = find(session, invoices, query(c, z.object({ invoice_id: id })).invoice_id);
    // Notes are looked up by property first and then narrowed to the bill. This works because a
    // new note copies the property from its bill.
    const atProperty = session.store.where(invoiceNotes, session.account.id, 'address_id', bill.address_id);
    return sendList(
      c,
      session,
      atProperty.filter(({ invoice_id }) => invoice_id === bill.id),
      shownNote,
    );
  });

  app.post(path, async (c) => {
    const session = signedIn(c);
    const written = await body(c, note);
    // The property, author and time follow the spread, so they come from the server whatever the
    // request contained. The bill is looked up before `create` runs, so a note for an unknown bill
    // isn't stored.
    const created = session.store.create(invoiceNotes, session.account.id, {
      ...written,
      address_id: find(session, invoices, written.invoice_id).address_id,
      created_by: fullName(session.user),
      sent_at: now(),
    });
    return send(c, session, created, shownNote);
  });
}

function withoutBill(app: App): void {
  const path = '/api/v1/customer/homekeepers/:id{[0-9]+}';
  // Holds the checks that preview and payment share. The property's lookup result is dropped: the
  // call is there to stop a request for a property the session can't reach. After that, the pro
  // must be one of the customer's private ones.
  const payee = (c: Call, address_id: number) => {
    const session = signedIn(c);
    find(session, addresses, address_id);
    const pro = find(session, pros, c.req.param('id') ?? '');
    return pro.is_private ? pro : fail(422, 'Only your own pros can be paid directly.');
  };

  app.post(`${path}/send-payment-preview`, async (c) => {
    const { store, account } = signedIn(c);
    const payment = await body(c, proPreview);
    // Called for its checks alone, as the preview needs nothing from the pro.
    payee(c, payment.address_id);
    return c.json(showPreview(paymentParts(store, account.id, payment.amount, payment)));
  });

  app.post(`${path}/send-payment`, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { job, ...payment } = await body(c, proPayment);
    const pro = payee(c, payment.address_id);
    const service = findTeamService(store, account.id, {
      address_id: payment.address_id,
      key: job.service_type_key,
    });
    // Also catches a service that wasn't found, because undefined never equals the pro's id.
    // `fail` doesn't return, so `service` is certain to exist below.
    if (service?.homekeeper_id !== pro.id)
      fail(422, `${pro.name} does not offer this service at this property.`);
    // The bill gets the key stored with the service found, not the one the request used to find
    // it.
    const work = { ...job, service_type_key: service.service_type_key };
    return send(c, session, payPro(c.var, account.id, pro, { ...payment, job: work }), shown);
  });
}
