import { environment } from '~/core/environment/environment';
import type { IssueReportType } from '~/models/issue-report';

export type IssueKind = 'damage' | 'low_inventory' | 'pest_report' | 'utility_issue' | 'other';

/** The deployment's id for this kind of task. If there is none, the id of the type with this name. */
export function typeIdOf(kind: IssueKind, types: readonly IssueReportType[] = []): number | undefined {
  return Number(environment[`${kind}_issue_report_type_id`]) || types.find(({ name }) => name === kind)?.id;
}
