import type { BackEnd } from '../http.ts';
import { ownerOf } from '../records/account.ts';
import { isOpen, issueReportAttachments, issueReports } from '../records/issue-report.ts';
import type { Item } from '../records/item.ts';
import type { Store, Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';

/** The id of the task type "low_inventory". */
const lowInventory = 3;

export const taskLinksOf = (store: Store, account: number, item: { id: number }) =>
  store
    .list(issueReportAttachments, account)
    .filter((link) => link.attachable_type === 'RoomObject' && link.attachable_id === item.id);

/** Makes the task to restock an item, unless one is open. */
export function askToRestock(backEnd: BackEnd, account: number, item: Stored<Item>): void {
  const { store } = backEnd;
  const isAsked = taskLinksOf(store, account, item)
    .flatMap((link) => store.get(issueReports, account, link.issue_report_id) ?? [])
    .some((task) => task.issue_report_type_id === lowInventory && isOpen(task));
  if (isAsked) return;

  const task = store.create(issueReports, account, {
    address_id: item.address_id,
    title: `Restock ${item.name}`,
    description: `The count is ${item.current_quantity ?? 0}, below the minimum of ${item.min_quantity}.`,
    status: 'reported',
    urgency: 'normal',
    issue_report_type_id: lowInventory,
    due_date: null,
    display_order: store.ids(issueReports, account).length,
    created_at: new Date().toISOString(),
    resolved_at: null,
    archived_at: null,
    reporter_id: ownerOf(store, account).id,
    reporter_name: 'Restocking',
    assigned_to_concierge: false,
    custom_fields: {},
  });
  store.create(issueReportAttachments, account, {
    issue_report_id: task.id,
    attachable_type: 'RoomObject',
    attachable_id: item.id,
  });
  announce(backEnd, account, 'task.created', task);
}
