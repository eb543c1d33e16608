import { conciergeItems } from '../records/concierge-item.ts';
import type { Store } from '../store.ts';
import { changeTicket } from './tickets.ts';

// The concierge's steps for a maintenance task.

function stepsOf(store: Store, account: number, task: { id: number }) {
  const steps = store
    .list(conciergeItems, account)
    .filter(({ metadata }) => metadata.issue_report_id === task.id);
  return steps.flatMap(({ ticket, ...step }) => (ticket ? { ...step, ticket } : []));
}

/** Closes the open steps of a task that is done, deleted or taken from the concierge. */
export function closePlan(store: Store, account: number, task: { id: number }): void {
  for (const { id, is_marked_done, ticket } of stepsOf(store, account, task)) {
    if (is_marked_done || ticket.status === 'completed' || ticket.status === 'closed') continue;
    const closed = { status: 'closed', before_closing: ticket.status } as const;
    changeTicket(store, account, id, closed, { is_marked_done: true });
  }
}

/** Reopens the steps that `closePlan` closed, because the task is back. */
export function reopenPlan(store: Store, account: number, task: { id: number }): void {
  for (const { id, ticket } of stepsOf(store, account, task)) {
    const { before_closing: status } = ticket;
    if (status) changeTicket(store, account, id, { status }, { is_marked_done: false });
  }
}

/** Makes room for a task's new plan: closes the open steps and takes them off the task. Completed steps stay. */
export function replacePlan(store: Store, account: number, task: { id: number }): void {
  closePlan(store, account, task);
  for (const { id, ticket, metadata } of stepsOf(store, account, task)) {
    if (!ticket.before_closing) continue;
    store.update(conciergeItems, account, id, { metadata: { ...metadata, issue_report_id: undefined } });
  }
}
