import { issueReports, type IssueReport } from '../records/issue-report.ts';
import type { Store, Stored } from '../store.ts';

const column = (store: Store, account: number, status: IssueReport['status']) =>
  store
    .list(issueReports, account)
    .filter((task) => task.status === status && !task.archived_at)
    .sort((a, b) => a.display_order - b.display_order);

export const lastPlace = (store: Store, account: number, status: IssueReport['status']): number =>
  (column(store, account, status).at(-1)?.display_order ?? 0) + 1;

/**
 * Makes room for a dropped task, numbers the others of the column from 1, and returns the task's number. The task goes
 * before the card with the number `order`, or after this card if the task moved up in its column. Null means last.
 */
export function makeRoom(
  store: Store,
  account: number,
  task: Stored<IssueReport>,
  { status, order }: { status: IssueReport['status']; order: number | null },
): number {
  const others = column(store, account, status).filter(({ id }) => id !== task.id);
  const wanted = order ?? Infinity;
  const hasMovedUp = status === task.status && wanted < task.display_order;
  const above = others.filter(({ display_order }) =>
    hasMovedUp ? display_order <= wanted : display_order < wanted,
  ).length;
  for (const [index, other] of others.entries()) {
    const display_order = index + (index < above ? 1 : 2);
    if (display_order !== other.display_order)
      store.update(issueReports, account, other.id, { display_order });
  }
  return above + 1;
}
