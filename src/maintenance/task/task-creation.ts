import { inject } from '@angular/core';
import { allOrFirstFailure } from '~/core/data/all-or-first-failure';
import { QueryClient } from '~/core/data/query-client';
import { SingleCreation } from '~/core/data/single-creation';
import { PageParams } from '~/core/navigation/page-params';
import type { Attachable, IssueReport } from '~/models/issue-report';
import { CONCIERGE_ID } from '../links/link-entries';
import type { LinkType } from '../links/task-links';
import { ReportIssueService } from '../shared/report-issue-service';
import { taskIdentity } from '../shared/task-words';
import { type TaskFields, TaskWrites } from '../shared/task-writes';
import { photoAddress } from '../task-photo-upload';
import { type EnteredTask, isSame } from './task-draft';
import { storedFields } from './task-form';

const KINDS: readonly LinkType[] = ['CustomerMember', 'Booking', 'RoomObject'];

/**
 * Saves a draft as a task. If a link fails, the next press of Save brings the new task in line with the draft. The
 * task's id is kept in `PageParams`, as the page may end between two presses.
 */
export class TaskCreation {
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  private readonly reports = inject(ReportIssueService);
  private readonly writes = inject(TaskWrites);
  private readonly creation = new SingleCreation(this.reports.issueReports, taskIdentity);

  /** Resolves with the task's id. */
  async save({ fields, ticked, photos }: EnteredTask): Promise<number> {
    const wanted = ticked.filter(({ attachable_id }) => attachable_id !== CONCIERGE_ID);
    const values = { ...fields, assigned_to_concierge: wanted.length < ticked.length };
    const create = async () => {
      const issue_report_photos = photos.map((photo) => ({ ...photo, full_photo_url: photoAddress(photo) }));
      const { id } = await this.writes.reportIssue({ ...values, issue_report_photos });
      return { issue_report_id: id, made: [] as Attachable[] };
    };
    const update = async (id: number) => {
      const task = await this.queries.fetch(this.reports.issueReport(id));
      const made = await this.dropUnwanted(task, wanted);
      await this.writes.matchPhotos(id, photos);
      await this.matchFields(task, values);
      return { issue_report_id: id, made };
    };
    const createdId = this.params.get<number>('createdId');
    const { issue_report_id, made } = await (createdId
      ? update(createdId)
      : this.creation.save(taskIdentity(fields), { create, update }));
    this.params.set({ createdId: issue_report_id });

    const missing = wanted.filter((link) => !made.some((other) => isSame(link, other)));
    for (const kind of KINDS) {
      await allOrFirstFailure(
        missing
          .filter(({ attachable_type }) => attachable_type === kind)
          .map((link) => this.writes.addIssueReportAttachment({ issue_report_id, ...link })),
      );
    }
    return issue_report_id;
  }

  /** Resolves with all links that the task had. */
  private async dropUnwanted(task: IssueReport, wanted: readonly Attachable[]): Promise<Attachable[]> {
    const lists = { CustomerMember: task.members, Booking: task.bookings, RoomObject: task.room_objects };
    const made = KINDS.flatMap((attachable_type) =>
      (lists[attachable_type] ?? []).map(({ id, attachment_id }) => ({
        attachable_type,
        attachable_id: id,
        attachment_id,
      })),
    );
    await allOrFirstFailure(
      made
        .filter((link) => !wanted.some((other) => isSame(link, other)))
        .map(({ attachment_id }) => this.writes.deleteIssueReportAttachment(attachment_id)),
    );
    return made;
  }

  private async matchFields(task: IssueReport, wanted: Partial<TaskFields>): Promise<void> {
    const stored = { ...storedFields(task), assigned_to_concierge: task.assigned_to_concierge };
    const changes = Object.entries(wanted).filter(
      ([name, value]) => stored[name as keyof TaskFields] !== value,
    );
    if (changes.length) await this.writes.updateIssueReport(task.id, Object.fromEntries(changes));
  }
}
