import { showCustomValues } from '../custom-values.ts';
import type { App } from '../http.ts';
import { issueReports, issueReportTypes } from '../records/issue-report.ts';
import { resource } from '../resource.ts';

export default function (app: App): void {
  resource(app, '/api/v1/customer/issue-reports', {
    kind: issueReports,
    view: (report, session) => {
      const type = issueReportTypes.find((type) => type.id === report.issue_report_type_id);
      return {
        ...report,
        custom_fields: showCustomValues(session, 'IssueReport', report),
        issue_report_type: type,
        type_display_name: type && titleCase(type.name),
      };
    },
    filters: { include_archived: ({ archived_at }, [value]) => value === 'true' || !archived_at },
    order: (a, b) => a.display_order - b.display_order,
  });

  app.get('/api/v1/customer/issue-report-types', (c) => c.json(issueReportTypes));
}

const titleCase = (name: string): string =>
  name.replaceAll('_', ' ').replace(/\b\w/g, (letter) => letter.toUpperCase());
