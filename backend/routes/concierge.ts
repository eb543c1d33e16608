/*
 * Serves the customer's concierge requests, the comments on them, and the account's concierge
 * rules and suggestions. A new request is checked against `newItem`, completed by `requestOf` with
 * its property and user, and stored by `openItem`. New items and comments then pass through
 * `received`, which lets the assistant hear of them before the answer is built. Reading goes
 * through `shown`, which holds the view, the extra parts and the order of items.
 */
import { z } from 'zod';
import type {
  ConciergeRule,
  ConciergeSuggestion,
  ConciergeItem as ShownItem,
} from '../../src/models/concierge-item.ts';
import { replacePlan } from '../concierge/action-plans.ts';
import { actOn } from '../concierge/actions.ts';
import {
  commentsOf,
  customerWrites,
  findTicket,
  openItem,
  type NewItem,
  type TicketItem,
} from '../concierge/tickets.ts';
import { propertyOfUpsell, upsellTypes } from '../concierge/upsells.ts';
import { showComment, showConciergeItem } from '../concierge/views.ts';
import { body, fail, given, id, text, type App, type Call } from '../http.ts';
import { assistantHears } from '../outside/assistant.ts';
import { count, day, flag, listOf, query } from '../query.ts';
import { email } from '../records/account.ts';
import {
  conciergeItems,
  conciergeRules,
  conciergeSuggestions,
  typeKeyOf,
  type ConciergeItem,
} from '../records/concierge-item.ts';
import { issueReports } from '../records/issue-report.ts';
import { jobs } from '../records/job.ts';
import { find, resource, send, sendList, type Shown } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';

const base = '/api/v1/customer';
const items = `${base}/concierge-items`;

/**
 * These keys are not valid types by themselves: `newItem` puts 'support.' before each, so a client
 * sends 'support.billing', for example. Upsell types are used without a prefix.
 */
const supportKeys = [
  'other',
  'how_to',
  'job_issue',
  'billing',
  'developer',
  'integration',
  'to_do_help',
  'concierge_task',
];

const message = z.string().max(100_000);
/**
 * A missing list becomes an empty one, so later code can read its length without a check. Empty
 * strings are refused.
 */
const files = z.array(text.min(1)).max(100).default([]);

const newItem = z.object({
  type: z.enum(
    [...supportKeys.map((key) => `support.${key}`), ...upsellTypes],
    'There is no such type of request.',
  ),
  data: z.object({
    subject: text,
    body: message.nullish().transform((body) => body ?? ''),
    emails: z.array(email).max(20).default([]),
    attachments: files,
    scheduled: given(z.union([z.enum(['Immediate', 'immediate']), day, z.iso.datetime({ offset: true })])),
    metadata: z.looseObject({}).nullish(),
  }),
  metadata: z.looseObject({ job_id: z.int().nullish() }).nullish(),
});

const batch = z.object({ concierge_items: z.array(newItem).max(100), issue_report_id: given(id) });
const newComment = z.object({ support_ticket_id: id, content: message.nullish(), attachments: files });

/**
 * Turns a time into milliseconds, the form that `fits` compares. The offset is required, because a
 * time without one would depend on the server's time zone.
 */
const moment = z.iso.datetime({ offset: true }).transform(Date.parse);
/**
 * The two infinite defaults are already numbers and leave the range open, so `fits` needs no
 * special case for a missing bound.
 */
const listQuery = z.object({
  concierge_item_type_key: listOf(text).optional(),
  not_concierge_item_type_key: listOf(text).default([]),
  address_id: id.optional(),
  created_after: moment.default(-Infinity),
  created_before: moment.default(Infinity),
  is_marked_done: flag.optional(),
  not_created_by: text.optional(),
});

export default function (app: App): void {
  app.get(items, (c) => {
    const session = signedIn(c);
    const wish = query(c, listQuery);
    return sendList(
      c,
      session,
      session.list(conciergeItems).filter((item) => fits(item, wish)),
      shown(c),
    );
  });

  app.get(`${items}/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    return send(c, session, find(session, conciergeItems, c.req.param('id')), shown(c));
  });

  app.get(`${items}/:id{[0-9]+}/comments`, (c) => {
    const session = signedIn(c);
    const item = find(session, conciergeItems, c.req.param('id'));
    // `reverse` changes the array in place, so `commentsOf` has to return one that nothing else
    // relies on.
    return sendList(c, session, commentsOf(session.store, session.account.id, item.id).reverse(), {
      view: (comment) => showComment(comment, c.var.address),
    });
  });

  app.post(items, async (c) => {
    const session = signedIn(c);
    const input = await body(c, newItem);
    // Spaces alone don't count as a subject. The subject is passed on as it was typed, though, not
    // trimmed.
    if (!input.data.subject.trim()) fail(422, 'Please enter a subject.');
    const item = openItem(c.var, session.account.id, requestOf(session, input));
    return c.json(received(c, session, item));
  });

  // Requires no subjects: the steps of an action plan may have none.
  app.post(`${items}/create-many`, async (c) => {
    const session = signedIn(c);
    const { concierge_items, issue_report_id } = await body(c, batch);
    const task = issue_report_id && find(session, issueReports, issue_report_id);
    // Built before the transaction, so a job or property that can't be found stops the request
    // while the old plan is still in place. The task's address is spread last and so replaces the
    // one from `requestOf`.
    const wanted = concierge_items.map((input) => ({
      ...requestOf(session, input),
      ...(task && { issue_report_id, address_id: task.address_id }),
    }));
    // Replacing the old plan and opening the new items belong together: if one item can't be
    // opened, the old plan stays.
    const made = session.store.transaction(() => {
      if (task) replacePlan(session.store, session.account.id, task);
      return wanted.map((item) => openItem(c.var, session.account.id, item));
    });
    // The assistant hears of the items after the transaction, and so never of items that were
    // rolled back.
    return c.json(made.map((item) => received(c, session, item)));
  });

  app.post(`${items}/:id{[0-9]+}/action`, async (c) => {
    const session = signedIn(c);
    const action = await body(c, z.object({ action_name: text, params: z.unknown().optional() }));
    const item = find(session, conciergeItems, c.req.param('id'));
    session.store.transaction(() => actOn(c.var, session, item, action));
    // Looks the item up again, so that the answer shows what the action changed.
    return send(c, session, find(session, conciergeItems, item.id), shown(c));
  });

  app.post(`${base}/support/ticket-comments`, async (c) => {
    const session = signedIn(c);
    const { store, account, user } = session;
    const { support_ticket_id, content, attachments } = await body(c, newComment);
    // A ticket has the id of its concierge item, so the item's own lookup decides whether this
    // session may reply.
    const { id } = find(session, conciergeItems, support_ticket_id);
    // A reply needs text or at least one attachment. Files alone are stored with an empty text.
    if (!content && !attachments.length) fail(422, 'Please enter a reply.');
    customerWrites(c.var, account.id, id, { content: content ?? '', attachments, by: user });
    return c.json(received(c, session, findTicket(store, account.id, id)));
  });

  resource(app, `${base}/concierge-rules`, {
    kind: conciergeRules,
    fields: z.object({ description: text.trim().min(1, 'Please enter the rule.') }),
    writers: ['owner', 'admin'],
    view: (rule): ConciergeRule => rule,
  });

  app.get(`${base}/concierge-suggestions`, (c) => {
    const session = signedIn(c);
    const { not_dismissed } = query(c, z.object({ not_dismissed: flag.optional() }));
    // Dismissed suggestions are left out just when `not_dismissed` is true. If it is false or
    // missing, all of them are listed.
    const wanted = session
      .list(conciergeSuggestions)
      .filter(({ is_dismissed }) => !(not_dismissed && is_dismissed));
    return sendList(c, session, wanted, {
      view: ({ id, description }): ConciergeSuggestion => ({ id, description }),
    });
  });

  app.post(`${base}/concierge-suggestions/:id{[0-9]+}/dismiss`, (c) => {
    // Listing suggestions needs a plain sign-in, but dismissing one needs an admin, as it changes
    // the suggestion for the whole account.
    const session = signedInAsAdmin(c);
    const { id } = find(session, conciergeSuggestions, c.req.param('id'));
    return c.json(session.store.update(conciergeSuggestions, session.account.id, id, { is_dismissed: true }));
  });
}

/** Lets the assistant read a customer's new item or comment, and returns the item. */
function received(c: Call, session: Session, item: TicketItem): ShownItem {
  assistantHears(c.var, session, item);
  return showConciergeItem(item, session, c.var.address);
}

function shown(c: Call): Shown<ConciergeItem> {
  const { address } = c.var;
  // Read from the query of the current request, so `shown` has to be called anew for each one.
  const { comments_limit } = query(c, z.object({ comments_limit: count.default(50) }));
  return {
    view: (item, session) => showConciergeItem(item, session, address),
    includes: {
      agent_info: ({ is_processing = false }): ShownItem['agent_info'] => ({ processing: is_processing }),
      // An item without a ticket has no comments to show. Reversing before the cut picks the end
      // of the list: of comments 1 to 5, a limit of 2 gives 5 and 4, where cutting first would
      // give 2 and 1.
      recent_comments: ({ id, ticket }, { store, account }): ShownItem['recent_comments'] =>
        ticket &&
        commentsOf(store, account.id, id)
          .reverse()
          .slice(0, comments_limit)
          .map((comment) => showComment(comment, address)),
    },
    // The latest update comes first. Equal times give 0, and then the higher id wins, which keeps
    // the order stable between requests.
    order: (a, b) => Date.parse(b.updated_at) - Date.parse(a.updated_at) || b.id - a.id,
  };
}

/**
 * Tells whether an item passes all filters, where a missing filter lets everything through. An
 * excluded type loses even if it is also wanted, and both time bounds are inclusive. An item
 * without a property passes any `address_id`. A missing `is_marked_done` compares the item's value
 * with itself, which is always equal.
 */
function fits(item: ConciergeItem, wish: z.output<typeof listQuery>): boolean {
  const key = typeKeyOf(item);
  const created = Date.parse(item.created_at);
  return (
    (wish.concierge_item_type_key?.includes(key) ?? true) &&
    !wish.not_concierge_item_type_key.includes(key) &&
    (!wish.address_id || item.address_id === null || item.address_id === wish.address_id) &&
    created >= wish.created_after &&
    created <= wish.created_before &&
    item.is_marked_done === (wish.is_marked_done ?? item.is_marked_done) &&
    item.created_by !== wish.not_created_by
  );
}

/**
 * Finds the property in one of two ways. An upsell names it in its body, which `propertyOfUpsell`
 * reads. Other requests take it from the job in their metadata, looked up under the session, so a
 * job that can't be found fails the request. Without a job the address is null.
 */
function requestOf(session: Session, { type, data, metadata }: z.output<typeof newItem>): NewItem {
  const request = { type, data, custom: metadata, by: session.user };
  if (upsellTypes.includes(type)) return { ...request, address_id: propertyOfUpsell(session, data.body) };
  const jobId = metadata?.job_id;
  return { ...request, address_id: jobId ? find(session, jobs, jobId).address_id : null };
}
