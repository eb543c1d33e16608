import { addComment, askerOf, changeTicket, type Said, type TicketItem } from '../concierge/tickets.ts';
import type { BackEnd } from '../http.ts';
import type { TicketComment } from '../records/concierge-item.ts';
import { notify } from '../records/notification.ts';
import type { Stored } from '../store.ts';
import { sendMail } from './mails.ts';

const staff = { user_type: 'Admin', user_first_name: 'Robin', user_last_name: null } as const;

/** Answers an item as the staff, in the application and by mail. From now on the assistant leaves the item to them. */
export function staffReplies(
  backEnd: BackEnd,
  account: number,
  { id, ...said }: Said & { id: number },
): Stored<TicketComment> {
  const { store } = backEnd;
  return store.transaction(() => {
    const waiting = { status: 'waiting_on_customer', handled_by: 'staff' } as const;
    const item = changeTicket(store, account, id, waiting, { is_marked_done: false });
    const comment = addComment(backEnd, account, id, staff, said);
    const { subject } = item.ticket;
    notify(backEnd, account, {
      address_id: item.address_id,
      title: `VESK Concierge replied: ${subject}`,
      template_key: 'customer.chat.message_received',
      page_data: { name: 'no_page', data: { chat_room_type: 'concierge_customer', concierge_item_id: id } },
    });
    const readers = [askerOf(store, account, item).email, ...(item.metadata.request_data?.emails ?? [])];
    for (const to of new Set(readers)) sendMail(store, to, `Re: ${subject}`, said.content);
    return comment;
  });
}

/** Completes an item for the staff. It stays on the customer's lists, where they can still answer it. */
export function staffCompletes(
  { store }: BackEnd,
  account: number,
  { id, status = 'completed' }: { id: number; status?: 'completed' | 'closed' },
): TicketItem {
  return changeTicket(store, account, id, { status, handled_by: 'staff' });
}
