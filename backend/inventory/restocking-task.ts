import type { BackEnd } from '../http.ts';
import { link } from '../maintenance/links.ts';
import { addTask, changeTask } from '../maintenance/tasks.ts';
import {
  isOpen,
  issueReportActivities,
  issueReports,
  linksTo,
  typeNamed,
  type IssueReport,
} from '../records/issue-report.ts';
import { isLow, type Item } from '../records/item.ts';
import type { Store, Stored } from '../store.ts';

const lowInventory = typeNamed('low_inventory');
const actor = { by: 'Restocking' };

const countOf = (item: Item): string =>
  `The count is ${item.current_quantity ?? 0}, ${isLow(item) ? '' : 'no longer '}below the minimum of ${item.min_quantity ?? 0}.`;
const anyCount = /The count is \d+, (no longer )?below the minimum of \d+\./;

/**
 * Makes a task to restock a low item, unless one is open. An open task shows the new count, and is done once there is
 * enough, unless somebody has worked on it: then they decide. `before` is the item before the change: if it was low and
 * has not become less, there is no new task.
 */
export function followCount(backEnd: BackEnd, account: number, item: Stored<Item>, before?: Item): void {
  const { store } = backEnd;
  const open = linksTo(store, account, 'RoomObject', item.id)
    .flatMap((link) => store.get(issueReports, account, link.issue_report_id) ?? [])
    .find((task) => task.issue_report_type_id === lowInventory && isOpen(task));
  if (open) {
    const isDone = !isLow(item) && !isWorkedOn(store, account, open);
    const description = open.description?.replace(anyCount, countOf(item));
    changeTask(backEnd, account, open, { description, ...(isDone && { status: 'done' }) }, actor);
    return;
  }
  const hasFallen = !before || (item.current_quantity ?? 0) < (before.current_quantity ?? 0);
  if (!isLow(item) || !(hasFallen || !isLow(before))) return;

  const wanted = {
    address_id: item.address_id,
    title: `Restock ${item.name}`,
    description: countOf(item),
    issue_report_type_id: lowInventory,
  };
  const task = addTask(backEnd, account, wanted, actor);
  link(store, account, task, { attachable_type: 'RoomObject', attachable_id: item.id }, actor);
}

/** Whether somebody has changed the task, written on it, or linked a job or a person. */
const isWorkedOn = (store: Store, account: number, { id }: Stored<IssueReport>): boolean =>
  store
    .list(issueReportActivities, account)
    .some(
      ({ issue_report_id, by_user, description }) =>
        issue_report_id === id && (by_user || !description.startsWith(actor.by)),
    );
