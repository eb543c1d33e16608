/*
 * Writes numbered tasks straight into the store, all in one transaction, with plain defaults that
 * the caller can change for each number.
 */
import { type IssueReport, issueReports, typeNamed } from '../../backend/records/issue-report.ts';
import type { Store } from '../../backend/store.ts';

/** "Task 1" to "Task N", in this order. */
export function addManyTasks(
  store: Store,
  account: number,
  count: number,
  fields: (number: number) => Partial<IssueReport>,
): void {
  store.transaction(() => {
    for (let number = 1; number <= count; number++) {
      // The caller's fields are spread last and so win over any default, even title and
      // display_order. Returning an empty object keeps the defaults, with display_order equal to
      // the number.
      store.create(issueReports, account, {
        address_id: null,
        title: `Task ${number}`,
        description: null,
        status: 'reported',
        urgency: 'normal',
        issue_report_type_id: typeNamed('other'),
        due_date: null,
        display_order: number,
        created_at: new Date().toISOString(),
        resolved_at: null,
        archived_at: null,
        reporter_id: null,
        reporter_name: 'Ana Lee',
        assigned_to_concierge: false,
        custom_fields: {},
        ...fields(number),
      });
    }
  });
}
