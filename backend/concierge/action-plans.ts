import { conciergeItems } from '../records/concierge-item.ts';
import type { Store } from '../store.ts';
import { changeTicket } from './tickets.ts';

// The steps that the concierge takes for a maintenance task.

function stepsOf(store: Store, account: number, task: { id: number }) {
  const steps = store
    .list(conciergeItems, account)
    .filter(({ metadata }) => metadata.issue_report_id === task.id);
  return steps.flatMap(({ ticket, ...step }) => (ticket ? { ...step, ticket } : []));
}

/** The task is done, gone or no longer the concierge's: nobody goes on with what is open. */
export function closePlan(store: Store, account: number, task: { id: number }): void {
  for (const { id, is_marked_done, ticket } of stepsOf(store, account, task)) {
    if (is_marked_done || ticket.status === 'completed' || ticket.status === 'closed') continue;
    const closed = { status: 'closed', before_closing: ticket.status } as const;
    changeTicket(store, account, id, closed, { is_marked_done: true });
  }
}

/** The task is back, and what was closed with it goes on. */
export function reopenPlan(store: Store, account: number, task: { id: number }): void {
  for (const { id, ticket } of stepsOf(store, account, task)) {
    const { before_closing: status } = ticket;
    if (status) changeTicket(store, account, id, { status }, { is_marked_done: false });
  }
}

/** A new plan is made: nobody goes on with the former, and what is closed of it is no longer part of the task. */
export function replacePlan(store: Store, account: number, task: { id: number }): void {
  closePlan(store, account, task);
  for (const { id, ticket, metadata } of stepsOf(store, account, task)) {
    if (!ticket.before_closing) continue;
    store.update(conciergeItems, account, id, { metadata: { ...metadata, issue_report_id: undefined } });
  }
}
