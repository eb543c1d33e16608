/*
 * Turns a stored concierge item into the shape that the front end shows. An item with a ticket
 * also gets its comments, which are read from the store for the session's account and pass through
 * `showComment` one by one. File paths that start with a slash get the server's address in front
 * on the way.
 */
import type {
  ConciergeComment,
  ConciergeItem as ShownItem,
  SupportTicket,
} from '../../src/models/concierge-item.ts';
import type { ConciergeItem, TicketComment } from '../records/concierge-item.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { commentsOf } from './tickets.ts';

/** Adds the server's address to a sample's file: samples are made before the server knows it. */
const inFull = (file: string, address: string) => (file.startsWith('/') ? address + file : file);

/** The place before a path that the assistant has written as a link. */
const assistantsLink = /(?<=\s)(?=\/(?:shared-link|my-pro)\/)/g;

export function showComment(comment: Stored<TicketComment>, address: string): ConciergeComment {
  const { id, content, created_at, user_type, user_first_name, user_last_name, attachments } = comment;
  // The pattern matches the empty place before a path, so the address is inserted and nothing is
  // lost: "See /my-pro/5" keeps its path. A path at the very start of the text has no space before
  // it and stays as it is.
  return {
    id,
    content: user_type === 'AiTask' ? content.replace(assistantsLink, address) : content,
    created_at,
    user_type,
    user_first_name,
    user_last_name,
    attachments: attachments.map((file) => inFull(file, address)),
  };
}

/** `address` is the address of this server. */
export function showConciergeItem(
  item: Stored<ConciergeItem>,
  { store, account }: Session,
  address = '',
): ShownItem {
  const { id, type, header_text, created_by, created_at, updated_at, ticket, components } = item;
  const { custom, request_data, customer_cleaning_dispute_id, homekeeper_job_id } = item.metadata;
  const shown: ShownItem = {
    id,
    type,
    header_text,
    created_by,
    created_at,
    address_id: item.address_id,
    is_marked_done: item.is_marked_done,
    metadata: {
      support_ticket_id: ticket && id,
      custom,
      request_data,
      customer_cleaning_dispute_id,
      homekeeper_job_id,
    },
    components,
    attachments: (request_data?.attachments ?? []).map((file) => ({ file_url: inFull(file, address) })),
  };
  if (!ticket) return shown;

  const comments = commentsOf(store, account.id, id).map((comment) => showComment(comment, address));
  const { subject, status } = ticket;
  const value: SupportTicket = { id, subject, status, comments, updated_at, last_update_at: updated_at };
  // The ticket goes first and shares the item's id. Both lists are copied, so the stored
  // components don't change.
  return { ...shown, components: [{ id, key: 'support_ticket', value }, ...components] };
}
