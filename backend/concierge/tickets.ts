import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { ownerOf, users, type User } from '../records/account.ts';
import {
  conciergeItems,
  isChat,
  ticketComments,
  type ConciergeItem,
  type RequestData,
  type Ticket,
  type TicketComment,
} from '../records/concierge-item.ts';
import type { Change, Store, Stored } from '../store.ts';

export type TicketItem = Stored<ConciergeItem> & { ticket: Ticket };

export interface NewItem {
  type: string;
  data: Pick<RequestData, 'subject'> & Partial<RequestData>;
  address_id?: number | null | undefined;
  custom?: Record<string, unknown> | null | undefined;
  issue_report_id?: number | undefined;
  /** The author. By default the account's owner. */
  by?: Stored<User> | undefined;
}

export interface Said {
  content: string;
  attachments?: string[] | undefined;
}

type Author = Pick<TicketComment, 'user_type' | 'user_first_name' | 'user_last_name'>;

/** The assistant's chats never wait for the staff: the application would show them as escalated. */
const statusAfterCustomer = (handled_by: Ticket['handled_by']) =>
  handled_by === 'assistant' ? 'waiting_on_customer' : 'waiting_on_vesk';

/** Opens a request with its ticket. The text and files become the first comment. */
export function openItem(backEnd: BackEnd, account: number, wanted: NewItem): TicketItem {
  const { store } = backEnd;
  const { type, address_id = null, custom, issue_report_id, by = ownerOf(store, account) } = wanted;
  const request_data = { body: '', emails: [], attachments: [], ...wanted.data };
  const { subject, body: content, attachments } = request_data;
  const handled_by = isChat({ type }) ? 'assistant' : 'staff';
  return store.transaction(() => {
    const { id } = store.create(conciergeItems, account, {
      address_id,
      user_id: by.id,
      type,
      header_text: subject,
      created_by: 'Customer',
      created_at: now(),
      updated_at: now(),
      is_marked_done: false,
      ticket: { subject, status: statusAfterCustomer(handled_by), handled_by },
      metadata: { request_data, custom: custom ?? {}, issue_report_id },
      components: [],
    });
    if (content || attachments.length) customerWrites(backEnd, account, id, { content, attachments, by });
    return findTicket(store, account, id);
  });
}

/** Adds a comment of the customer, which reopens a finished ticket. */
export function customerWrites(
  backEnd: BackEnd,
  account: number,
  id: number,
  { by, ...said }: Said & { by: Stored<User> },
): Stored<TicketComment> {
  const { store } = backEnd;
  return store.transaction(() => {
    const status = statusAfterCustomer(findTicket(store, account, id).ticket.handled_by);
    changeTicket(store, account, id, { status }, { is_marked_done: false });
    const names = { user_first_name: by.first_name, user_last_name: by.last_name };
    return addComment(backEnd, account, id, { user_type: 'customer', ...names }, said);
  });
}

/** Adds a comment of the assistant. The ticket's status stays. */
export function assistantWrites(
  backEnd: BackEnd,
  account: number,
  id: number,
  said: Said,
): Stored<TicketComment> {
  const author = { user_type: 'AiTask', user_first_name: 'VESK', user_last_name: null } as const;
  return addComment(backEnd, account, id, author, said);
}

/** Tells the open pages that the assistant has begun or ended work on an item. */
export function setAgentStatus(
  backEnd: BackEnd,
  account: number,
  id: number,
  status: 'running' | 'completed',
): void {
  const item = backEnd.store.update(conciergeItems, account, id, { is_processing: status === 'running' });
  if (item) tell(backEnd, account, item, 'agent_status_updated', { status });
}

/** Hands a chat over from the assistant to the staff. */
export function escalate({ store }: BackEnd, account: number, id: number): TicketItem {
  return changeTicket(store, account, id, { status: 'waiting_on_vesk', handled_by: 'staff' });
}

/** Adds a comment, and tells the open pages. They also hear of what the customer has written. */
export function addComment(
  backEnd: BackEnd,
  account: number,
  id: number,
  author: Author,
  { content, attachments = [] }: Said,
): Stored<TicketComment> {
  const { store } = backEnd;
  return store.transaction(() => {
    const item = changeTicket(store, account, id, {});
    const said = { concierge_item_id: id, content, attachments, created_at: now() };
    const comment = store.create(ticketComments, account, { ...said, ...author });
    tell(backEnd, account, item, 'comment_added', { comment_id: comment.id });
    return comment;
  });
}

/** The oldest comment first. */
export const commentsOf = (store: Store, account: number, id: number): Stored<TicketComment>[] =>
  store.where(ticketComments, account, 'concierge_item_id', id);

export function findTicket(store: Store, account: number, id: number): TicketItem {
  const item = store.get(conciergeItems, account, id);
  if (!item?.ticket) fail(422, 'This item has no ticket.');
  return { ...item, ticket: item.ticket };
}

export function changeTicket(
  store: Store,
  account: number,
  id: number,
  ofTicket: Partial<Ticket>,
  ofItem: Change<ConciergeItem> = {},
): TicketItem {
  const { ticket: before } = findTicket(store, account, id);
  const before_closing = ofTicket.status ? undefined : before.before_closing;
  const ticket = { ...before, before_closing, ...ofTicket };
  store.update(conciergeItems, account, id, { updated_at: now(), ...ofItem, ticket });
  return findTicket(store, account, id);
}

export const askerOf = (store: Store, account: number, { user_id }: ConciergeItem): Stored<User> =>
  (user_id && store.get(users, account, user_id)) || ownerOf(store, account);

function tell(
  backEnd: BackEnd,
  account: number,
  item: Stored<ConciergeItem>,
  type: string,
  data: object,
): void {
  // Tells everybody about a group manager's request: the manager must hear of it, even if it names no property. The
  // event holds no text.
  const isManagers = askerOf(backEnd.store, account, item).role === 'member';
  const event = { type, concierge_item_id: item.id, data };
  backEnd.events.publish(account, 'concierge_chat.updated', event, isManagers ? undefined : item.address_id);
}
