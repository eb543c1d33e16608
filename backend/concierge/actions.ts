import { z } from 'zod';
import { answerProposal } from '../feedback/disputes.ts';
import { accepted, fail, refusal, text, type BackEnd } from '../http.ts';
import { conciergeItems, type ConciergeItem } from '../records/concierge-item.ts';
import { disputes } from '../records/dispute.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { changeTicket } from './tickets.ts';
import { namesSameStay, propertyOfUpsell, upsellTypes } from './upsells.ts';

const disputeAnswers = new Map<string, 'accepted' | 'rejected'>([
  ['accept_dispute_counter_proposal', 'accepted'],
  ['reject_dispute_counter_proposal', 'rejected'],
]);

const requestChange = z.object({
  subject: text.trim().min(1, 'Please enter a subject.'),
  body: text.optional(),
  type: z.enum(upsellTypes, 'There is no such type of request.').optional(),
});

const refuse = (): never => fail(422, 'This item has no such action.');

/** Carries out the action that the customer's request names. */
export function actOn(
  backEnd: BackEnd,
  session: Session,
  item: Stored<ConciergeItem>,
  { action_name, params }: { action_name: string; params?: unknown },
): void {
  const { store, account } = session;
  const [dispute] = store.where(disputes, account.id, 'concierge_item_id', item.id);
  if (dispute) {
    answerProposal(backEnd, account.id, dispute, disputeAnswers.get(action_name) ?? refuse());
  } else if (action_name === 'update_request_data') {
    changeRequest(session, item, accepted(requestChange.safeParse(params, { error: refusal })));
  } else if (action_name === 'mark_ticket_as_closed') {
    // An item of text blocks has no ticket, but can still be closed.
    if (item.ticket) changeTicket(store, account.id, item.id, { status: 'closed' });
    store.update(conciergeItems, account.id, item.id, { is_marked_done: true });
  } else if (action_name === 'mark_upsell_as_done' && upsellTypes.includes(item.type)) {
    changeTicket(store, account.id, item.id, { status: 'completed' }, { is_marked_done: true });
  } else refuse();
}

/** Renames an item. Only upsells can also change their type and text. */
function changeRequest(
  session: Session,
  item: Stored<ConciergeItem>,
  change: z.output<typeof requestChange>,
): void {
  const { store, account } = session;
  const before = item.metadata.request_data;
  if ((change.type || change.body !== undefined) && !upsellTypes.includes(item.type)) refuse();
  if (!before) {
    store.update(conciergeItems, account.id, item.id, { header_text: change.subject });
    return;
  }
  const { subject, body = before.body, type } = change;
  // Doesn't check an unchanged reservation: it may be gone.
  const address_id = namesSameStay(body, before.body) ? item.address_id : propertyOfUpsell(session, body);
  const metadata = { ...item.metadata, request_data: { ...before, subject, body } };
  changeTicket(store, account.id, item.id, { subject }, { header_text: subject, type, address_id, metadata });
}
