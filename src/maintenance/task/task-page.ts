import { Component, computed, ElementRef, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { CustomValuesCardComponent } from '~/inventory/shared/custom-values-card-component';
import { parseAddressList } from '~/properties/shared/property-names';
import { pageProperty } from '~/pros/shared/page-property';
import { ReplacedJobs } from '~/schedule/shared/replaced-jobs';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { Question } from '~/shell/confirm/question';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { leaveWithoutProperty } from '../leave-without-property';
import { ACTION_PLAN } from '../links/task-links';
import { copyShareLink } from '../share-link';
import { ReportIssueService } from '../shared/report-issue-service';
import { STATUSES, typeLabel, URGENCIES } from '../shared/task-words';
import { TaskWrites } from '../shared/task-writes';
import { typeIdOf } from '../type-ids';
import { ActionPlanComponent } from './action-plan-component';
import { LeftDrafts } from './left-drafts';
import { StoredTask } from './stored-task';
import { jobOfBooking, TaskChoices } from './task-choices';
import { TaskCreation } from './task-creation';
import { followJobs, TaskDraft } from './task-draft';
import { TaskFeedComponent } from './task-feed-component';
import { taskForm } from './task-form';
import { TaskLinksComponent } from './task-links-component';
import type { TaskParams } from './task-params';
import { TaskPhotosComponent } from './task-photos-component';

/** Makes a maintenance task, or shows and changes one. Parameters: `TaskParams`. */
@Component({
  selector: 'app-task',
  imports: [
    ActionPlanComponent,
    ButtonComponent,
    CardComponent,
    CustomValuesCardComponent,
    DatepickerComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    SelectComponent,
    TaskFeedComponent,
    TaskLinksComponent,
    TaskPhotosComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './task-page.html',
  styleUrl: './task-page.scss',
})
export class TaskPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly reports = inject(ReportIssueService);
  private readonly writes = inject(TaskWrites);
  private readonly panel = inject(RightSidePanelService);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly opening: TaskParams = this.params.all();
  protected readonly id = Number(this.opening.taskId ?? this.opening.issue?.id ?? 0);
  private readonly properties = query(() => this.client.properties);
  private readonly types = query(() => this.reports.issueReportTypes);

  protected readonly form = taskForm();
  protected readonly submission = new Submission(this.form);
  protected readonly subject = this.id
    ? new StoredTask(this.id, this.form, this.submission, () => this.confettiOrigin())
    : this.newDraft();
  protected readonly choices = new TaskChoices(this.subject);
  private readonly creation = new TaskCreation();

  private readonly reads = [
    this.properties,
    this.types,
    ...(this.subject instanceof StoredTask ? [this.subject.load] : []),
  ];
  protected readonly load = together(...this.reads);
  protected readonly loaded = computed(() => this.reads.every((read) => read.data()));

  protected readonly statusOptions = STATUSES;
  protected readonly urgencyOptions = URGENCIES;
  protected readonly propertyOptions = computed(() => parseAddressList(this.properties.data() ?? []));
  protected readonly issueTypeOptions = computed(() =>
    (this.types.data() ?? []).map((type) => ({ value: type.id, viewValue: typeLabel(type) })),
  );

  protected readonly saveIssue = this.submission.action(async () => {
    if (!(this.subject instanceof TaskDraft)) return;
    const taskId = await this.creation.save(this.subject.toSave(this.choices.listedJobs()));
    this.subject.finish();
    if (this.subject.hasConcierge())
      return this.panel.replacePage(this.params, ACTION_PLAN, { taskId, isAddingIssue: true });
    this.util.showSuccess('Task added');
    await this.panel.leavePage(this.params);
  });

  protected archiveTask(): Promise<void> {
    return this.askAndLeave({
      title: 'Archive Maintenance Task?',
      body: 'You can view archived maintenance tasks and unarchive them in the archived maintenance tasks page.',
      confirmText: 'Archive',
      confirmAction: () => this.writes.updateIssueReport(this.id, { archived: true }),
    });
  }

  protected unarchiveTask(): Promise<void> {
    return this.askAndLeave({
      title: 'Unarchive Maintenance Task?',
      confirmText: 'Unarchive',
      confirmAction: () => this.writes.updateIssueReport(this.id, { archived: false }),
    });
  }

  protected deleteTask(): Promise<void> {
    return this.askAndLeave({
      title: 'Delete Maintenance Task?',
      body: 'You cannot undo this action',
      confirmText: 'Delete',
      isDestructive: true,
      confirmAction: () => this.writes.deleteReportedIssue(this.id),
    });
  }

  protected async shareTask(): Promise<void> {
    const task = this.subject.stored();
    if (!task?.address_id)
      return this.util.showError('Unable to share maintenance task: missing information');
    const list = task.archived_at ? 'archived-tasks' : 'tasks';
    await copyShareLink(this.util, `${list}/${task.address_id}/${task.id}`, {
      copied: 'Maintenance task URL copied to clipboard!',
      failed: 'Failed to share maintenance task. Please try again.',
    });
  }

  private async askAndLeave(question: Question): Promise<void> {
    // Sends the last input now, while the task still exists.
    if (this.subject instanceof StoredTask) void this.subject.flush();
    const onFailure = (message: string) => this.submission.error.set(message);
    if (await this.confirmService.confirm({ ...question, backText: 'Go Back', onFailure }))
      await this.panel.leavePage(this.params);
  }

  private newDraft(): TaskDraft {
    const schedule = inject(ScheduleService);
    inject(LeftDrafts).recall(this.params);
    followJobs(this.params, inject(ReplacedJobs));
    const bookingId = this.params.get<number>('bookingId');
    const booking = query(() => (bookingId ? schedule.booking(bookingId) : null));
    const { property } = pageProperty();
    leaveWithoutProperty(this.properties.data);
    return new TaskDraft(
      this.form,
      () => ({
        address_id: property()?.id,
        issue_report_type_id: typeIdOf('other', this.types.data()),
      }),
      () => {
        const details = booking.data();
        return details && jobOfBooking(details);
      },
    );
  }

  private confettiOrigin(): { x: number; y: number } {
    const { left, width } = this.host.getBoundingClientRect();
    return { x: width ? (left + width / 2) / innerWidth : 0.5, y: 0.7 };
  }
}
