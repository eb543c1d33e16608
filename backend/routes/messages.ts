/*
 * Serves the shared inbox: reading and sending messages, assigning conversations, smart numbers,
 * chat suggestions, feedback on the concierge, and one action behind a shared link. Handlers that
 * receive a room key resolve it through an `Inbox` built for the session before they use the room.
 * Sending first reduces the possible ways to name a recipient to a single room and then adds the
 * entry there. The shared link works without a session, so its account comes from the link itself.
 */
import { z } from 'zod';
import type { ProxyNumber } from '../../src/messages/shared/proxy-number.ts';
import type { SharedInboxMessage } from '../../src/models/shared-inbox-message.ts';
import { body, fail, given, id, text, type App } from '../http.ts';
import { Inbox } from '../inbox/inbox.ts';
import { buyNumber } from '../inbox/numbers.ts';
import { ownMember, roomWith } from '../inbox/rooms.ts';
import { hideSuggestion, performSuggestion } from '../inbox/suggestions.ts';
import { showLatest, showMessage, showRooms, showSubject } from '../inbox/views.ts';
import { addEntry, isReachable, markAsRead, undelivered } from '../inbox/writing.ts';
import { assistantGetsCard } from '../outside/assistant.ts';
import { saveCard } from '../money/methods.ts';
import { clock, count, day, flag, listOf, query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { chatRooms, smartNumbers, type ChatRoom } from '../records/chat-room.ts';
import { conciergeItems, ticketComments } from '../records/concierge-item.ts';
import { isOutdated, messageFeedbacks, type Message } from '../records/message.ts';
import { findLink, hasExpired, sharedLinks } from '../records/shared-link.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

const base = '/api/v1/customer';
const inboxPath = `${base}/shared-inbox`;

const threadQuery = z.object({
  'filters[team_id]': id.optional(),
  'filters[chat_room_key]': text.optional(),
  'filters[job_ids]': listOf(id).optional(),
  add_chat_suggestions: flag.optional(),
  per_page: count.optional(),
});

const periodQuery = z.object({ 'filters[from_date]': day.optional(), 'filters[until_date]': day.optional() });

/**
 * The schema allows three ways to name the recipient and does not limit how many are used;
 * `addressedRoom` insists on exactly one.
 */
const newMessage = z.object({
  message: z.object({
    text: given(text),
    files: given(z.array(z.url({ protocol: /^https?$/ }).max(2000)).max(50)),
  }),
  to_homekeeper_id: given(id),
  to_chat_room_key: given(text),
  chat: given(
    z.discriminatedUnion('type', [
      z.object({ type: z.literal('proxy'), key: text }),
      z.object({ type: z.literal('account'), data: z.object({ team_id: id }) }),
    ]),
  ),
});

const assignment = z.object({
  chat_room_key: text,
  assign_to: z.object({ id, type: z.enum(['homekeeper', 'address']) }),
});

const agreement = z.object({
  user_data: given(z.object({ booking_id: given(id), new_date: given(day), new_start_time: given(clock) })),
});

const feedback = z.object({
  action_taken_key: z.literal('chat_room_message_sent'),
  action_object_id: id,
  feedback_status: z.enum(['approved', 'rejected']),
  feedback_text: text.nullable().default(null),
});

const linkAction = z.object({
  action: z.literal('add_payment_method'),
  action_params: z.object({ stripe_card_token: text }),
});

export default function (app: App): void {
  app.get(`${inboxPath}/latest-messages`, (c) => {
    const session = signedIn(c);
    const { 'filters[from_date]': from, 'filters[until_date]': until } = query(c, periodQuery);
    const rooms = showRooms(session, c.var.address).filter((room) => {
      // The first ten characters of the timestamp are its day, as in 2024-05-01. Days in this form
      // sort correctly as text, so plain comparison works, and both ends of the period are
      // included.
      const date = room.last_chat_room_message.sent_at.slice(0, 10);
      return (!from || date >= from) && (!until || date <= until);
    });
    return c.json(showLatest(session, rooms));
  });

  app.get(`${inboxPath}/messages`, (c) => {
    const session = signedIn(c);
    const inbox = new Inbox(session);
    const wish = query(c, threadQuery);
    const { 'filters[team_id]': team, 'filters[chat_room_key]': key, 'filters[job_ids]': jobIds } = wish;
    // A key narrows the search to one room; otherwise all rooms of the inbox are used. The team
    // filter applies in both cases and drops proxy rooms, so a proxy key combined with a team
    // gives an empty list.
    const rooms = (key ? [inbox.roomByKey(key)] : inbox.rooms).filter(
      (room) => !team || (room.type !== 'proxy' && room.team_id === team),
    );
    const wanted = inbox
      .entriesOf(rooms)
      .filter(({ job_id = 0 }) => !jobIds || jobIds.includes(job_id))
      .filter(({ suggestion }) => !suggestion || wish.add_chat_suggestions)
      // Outdated suggestions are sent as hidden. If they were left out, an open page would keep showing them.
      .map((entry) =>
        entry.suggestion && isOutdated(session.store, session.account.id, entry.suggestion)
          ? { ...entry, suggestion: { ...entry.suggestion, status: 'hidden' as const } }
          : entry,
      );
    // Without `per_page`, or with 0, the page size is the whole length, so the entries keep their
    // order from oldest to newest.
    return sendList(c, session, inPagesFromTheEnd(wanted, wish.per_page || wanted.length), {
      view: (message) => showMessage(message, c.var.address),
      includes: {
        chat_room_key: (message): SharedInboxMessage['chat_room_key'] => message.chat_room_key,
        metadata: (message): SharedInboxMessage['metadata'] => showSubject(message, session),
      },
    });
  });

  app.get(`${base}/communication/:id{[0-9]+}/messages`, (c) => {
    const inbox = new Inbox(signedIn(c));
    // The room is searched among those of the inbox, so a bare id from the path gives no access
    // beyond them.
    const room = inbox.room(({ id }) => id === Number(c.req.param('id')));
    const written = inbox.entriesOf([room]).filter(({ suggestion }) => !suggestion);
    // Entries come oldest first, so reversing them puts the newest at the top. Unlike the inbox
    // route above, this one does no reordering by page.
    return c.json(written.reverse().map((message) => showMessage(message, c.var.address)));
  });

  app.post(`${inboxPath}/send-message`, async (c) => {
    const session = signedIn(c);
    const { store, account, user } = session;
    const { message, ...addressee } = await body(c, newMessage);
    const { text = '', files = [] } = message;
    // Files alone make a valid message, and so does text alone; blank text without files is
    // refused before a room is looked up.
    if (!text.trim() && !files.length) fail(422, 'Please add a message or attachment to continue.');
    // Finding the room may write as well, so it shares a transaction with the new entry.
    return store.transaction(() => {
      const room = addressedRoom(session, addressee);
      // An unreachable room is not treated as an error: the reply is a normal one that carries the
      // `undelivered` text, and no entry is added.
      if (!isReachable(room)) return c.json({ data: { message: undelivered } });
      const sent = addEntry(store, account.id, room, { from_member: ownMember(user), text, files });
      return c.json({ ...showMessage(sent, c.var.address), chat_room_key: room.key });
    });
  });

  app.post(`${inboxPath}/mark-chat-as-read`, async (c) => {
    const session = signedIn(c);
    const { chat_room_keys } = await body(c, z.object({ chat_room_keys: z.array(text).max(1000) }));
    const inbox = new Inbox(session);
    // Repeated keys are reduced to one, and every key is resolved through the inbox before the
    // first room is marked. An unknown key therefore stops the request while all rooms are still
    // unchanged.
    const keys = [...new Set(chat_room_keys)].map((key) => inbox.roomByKey(key).key);
    markAsRead(session.store, session.account.id, keys);
    return c.json({});
  });

  app.post(`${inboxPath}/assign-chat`, async (c) => {
    const session = signedIn(c);
    const { chat_room_key, assign_to } = await body(c, assignment);
    const inbox = new Inbox(session);
    const room = inbox.roomByKey(chat_room_key);
    if (room.type !== 'proxy') fail(422, 'Only a conversation through a smart number can be assigned.');
    // The id means a different record for each type, so each has its own lookup. Both serve only
    // as checks; what gets stored is the type and id as they were sent.
    if (assign_to.type === 'address') find(session, addresses, assign_to.id);
    else inbox.pro(({ id }) => id === assign_to.id);
    session.store.update(chatRooms, session.account.id, room.id, { assigned_to: assign_to });
    return c.json({});
  });

  app.get(`${inboxPath}/list-proxy-numbers`, (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(smartNumbers) satisfies readonly ProxyNumber[], {
      includes: {
        // Rooms are matched to a number by its type and not by the number itself.
        chat_rooms: ({ number_type }): ProxyNumber['chat_rooms'] =>
          showRooms(session, c.var.address).filter(({ data }) => data.number_type === number_type),
      },
    });
  });

  app.post(`${inboxPath}/create-proxy-number`, async (c) => {
    const { account } = signedInAsAdmin(c);
    const { number_type } = await body(c, z.object({ number_type: z.enum(['homekeeper', 'guest']) }));
    return c.json(buyNumber(c.var, account.id, number_type) satisfies ProxyNumber);
  });

  app.post(`${base}/chat-suggestions/:id{[0-9]+}/perform`, async (c) => {
    const session = signedIn(c);
    // The user may agree without changing anything, so missing data becomes an empty object.
    const { user_data = {} } = await body(c, agreement);
    performSuggestion(c.var, session, Number(c.req.param('id')), user_data);
    return c.json({});
  });

  app.post(`${base}/chat-suggestions/:id{[0-9]+}/hide`, (c) => {
    hideSuggestion(signedIn(c), Number(c.req.param('id')));
    return c.json({});
  });

  app.post(`${base}/action-taken-user-feedbacks`, async (c) => {
    const session = signedIn(c);
    const { action_object_id, feedback_status, feedback_text } = await body(c, feedback);
    // The id may belong to a comment on a ticket or to an entry in the inbox. Ticket comments are
    // tried first, and the inbox is searched only if none is found.
    const comment = session.get(ticketComments, action_object_id);
    if (comment) find(session, conciergeItems, comment.concierge_item_id);
    // The two kinds record their sender differently. On a ticket, everyone but the customer counts
    // as the concierge; in the inbox, the sender must be named as such.
    const isConcierges = comment
      ? comment.user_type !== 'customer'
      : new Inbox(session).entry(action_object_id).was_sent_by === 'concierge';
    if (!isConcierges) fail(422, 'This message was not sent by the concierge.');
    const word = { user_id: session.user.id, action_object_id, feedback_status, feedback_text };
    return c.json(session.store.put(messageFeedbacks, session.account.id, word));
  });

  // For everybody who has the link, signed in or not.
  app.post('/api/v1/vesk-website/shared-links/:uuid/execute-action', async (c) => {
    const { store } = c.var;
    const { action_params } = await body(c, linkAction);
    // Saving the card and marking the link as used succeed or fail together. The link is returned
    // so that the assistant can be told afterwards.
    const used = store.transaction(() => {
      const link = findLink(store, c.req.param('uuid'));
      if (link.link_origin_key !== 'ai_task') fail(422, 'This link has no such action.');
      if (hasExpired(link)) fail(422, 'This link has expired.');
      // Nobody needs to be signed in here, so the account that receives the card is the one stored
      // with the link, never one named in the request.
      saveCard(store, link.account_id, action_params.stripe_card_token);
      store.update(sharedLinks, link.account_id, link.id, { is_used: true });
      return link;
    });
    // Runs after the transaction, so the assistant hears of the card only once it has been stored.
    assistantGetsCard(c.var, used);
    return c.json({});
  });
}

function addressedRoom(
  session: Session,
  addressee: Omit<z.output<typeof newMessage>, 'message'>,
): Stored<ChatRoom> {
  // Counts the ways that are really given. A homekeeper id alone makes 1 and passes; adding a room
  // key makes 2, and an empty addressee makes 0, so both are refused.
  if (Object.values(addressee).filter((way) => way !== undefined).length !== 1)
    fail(422, 'Please name one recipient.');
  const { to_homekeeper_id, to_chat_room_key, chat } = addressee;
  const inbox = new Inbox(session);
  // A proxy chat and a plain room key both name an existing room, so they are treated alike and
  // skip the search for a pro.
  const key = chat?.type === 'proxy' ? chat.key : to_chat_room_key;
  if (key !== undefined) return inbox.roomByKey(key);
  // An account chat names a team, so the pro is matched by main team; otherwise the homekeeper id
  // decides.
  const pro = inbox.pro(({ id, main_team_id }) =>
    chat?.type === 'account' ? main_team_id === chat.data.team_id : id === to_homekeeper_id,
  );
  // Only a homekeeper id looks for the latest entry. A team goes straight to the room with its
  // pro, as `latest` is then false.
  const latest = to_homekeeper_id !== undefined && inbox.entriesOf(inbox.roomsWith(pro)).at(-1);
  // The message goes to the room of the latest entry with this pro, even if that entry is about a job.
  if (latest) return inbox.roomByKey(latest.chat_room_key);
  return roomWith(session.store, session.account.id, { homekeeper_id: pro.id });
}

/** The first page has the newest messages, and each page begins with its oldest. */
function inPagesFromTheEnd(oldestFirst: Stored<Message>[], size: number): Stored<Message>[] {
  const left = [...oldestFirst];
  const ordered: Stored<Message>[] = [];
  // Cuts pages off the end of a copy, so the caller's list stays as it was. Messages 1 to 5 with
  // size 2 give 4, 5, then 2, 3, then 1. The short page comes last, which keeps the earlier ones
  // full and in step with paging by the same size.
  while (left.length) ordered.push(...left.splice(-size));
  return ordered;
}
