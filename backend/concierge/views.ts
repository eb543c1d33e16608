import type { ConciergeItem, TicketComment } from '../records/concierge-item.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { commentsOf } from './tickets.ts';

/** Adds the server's address to a sample's file: samples are made before the server knows it. */
const inFull = (file: string, address: string) => (file.startsWith('/') ? address + file : file);

/** The place before a path that the assistant has written as a link. */
const assistantsLink = /(?<=\s)(?=\/(?:shared-link|my-pro)\/)/g;

export function showComment(comment: Stored<TicketComment>, address: string): object {
  const content =
    comment.user_type === 'AiTask' ? comment.content.replace(assistantsLink, address) : comment.content;
  return { ...comment, content, attachments: comment.attachments.map((file) => inFull(file, address)) };
}

/** `address` is the address of this server. */
export function showConciergeItem(
  item: Stored<ConciergeItem>,
  { store, account }: Session,
  address = '',
): object {
  const { id, type, header_text, created_by, created_at, updated_at, ticket, metadata, components } = item;
  const { address_id, is_marked_done } = item;
  const head = { id, type, header_text, created_by, created_at, address_id, is_marked_done };
  if (!ticket) return { ...head, metadata, components, attachments: [] };

  const comments = commentsOf(store, account.id, id).map((comment) => showComment(comment, address));
  const { subject, status } = ticket;
  const value = { id, subject, status, comments, updated_at, last_update_at: updated_at };
  return {
    ...head,
    metadata: { ...metadata, support_ticket_id: id },
    components: [{ id, key: 'support_ticket', value }, ...components],
    attachments: (metadata.request_data?.attachments ?? []).map((file) => ({
      file_url: inFull(file, address),
    })),
  };
}
