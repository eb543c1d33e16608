import type { BackEnd } from '../http.ts';
import { link } from '../maintenance/links.ts';
import { addTask } from '../maintenance/tasks.ts';
import { isOpen, issueReports, linksTo, typeNamed } from '../records/issue-report.ts';
import type { Item } from '../records/item.ts';
import type { Stored } from '../store.ts';

const lowInventory = typeNamed('low_inventory');
const actor = { by: 'Restocking' };

/** Makes the task to restock an item, unless one is open. */
export function askToRestock(backEnd: BackEnd, account: number, item: Stored<Item>): void {
  const { store } = backEnd;
  const isAsked = linksTo(store, account, 'RoomObject', item.id)
    .flatMap((link) => store.get(issueReports, account, link.issue_report_id) ?? [])
    .some((task) => task.issue_report_type_id === lowInventory && isOpen(task));
  if (isAsked) return;

  const wanted = {
    address_id: item.address_id,
    title: `Restock ${item.name}`,
    description: `The count is ${item.current_quantity ?? 0}, below the minimum of ${item.min_quantity}.`,
    issue_report_type_id: lowInventory,
  };
  const task = addTask(backEnd, account, wanted, actor);
  link(store, account, task, { attachable_type: 'RoomObject', attachable_id: item.id }, actor);
}
