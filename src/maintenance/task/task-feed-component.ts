import { Component, computed, inject, input, output } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { typedOn } from '~/core/forms/typed-on';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { IssueReport } from '~/models/issue-report';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { ReportIssueService } from '../shared/report-issue-service';
import { taskPropertyName, typeLabel } from '../shared/task-words';
import { TaskWrites } from '../shared/task-writes';
import { type Names, parseActivities } from './feed-entries';
import type { TaskChoices } from './task-choices';

/** A task's notes and history. */
@Component({
  selector: 'app-task-feed',
  imports: [
    AlertComponent,
    FormDirective,
    InitialsIconComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './task-feed-component.html',
  styleUrl: './task-feed-component.scss',
})
export class TaskFeedComponent {
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);
  private readonly reports = inject(ReportIssueService);
  private readonly writes = inject(TaskWrites);
  private readonly confirmService = inject(ConfirmService);
  protected readonly util = inject(UtilService);

  readonly task = input.required<IssueReport>();
  readonly choices = input.required<TaskChoices>();
  /** Why the last action has failed; empty when another action begins. */
  readonly problem = output<string>();

  private readonly properties = query(() => this.client.properties);
  private readonly types = query(() => this.reports.issueReportTypes);
  private readonly me = query(() => this.client.me);

  private readonly names: Names = {
    property: (id) => taskPropertyName(byId(this.properties.data(), id)),
    type: (id) => typeLabel(byId(this.types.data(), id)),
    Booking: (id) => byId([...this.choices().allJobs(), ...this.choices().checkedJobs()], id)?.detail,
    RoomObject: (id) => byId([...this.choices().allItems(), ...this.choices().checkedItems()], id)?.name,
    CustomerMember: (id) => byId(this.choices().allUsers(), id)?.name,
  };
  protected readonly activities = computed(() =>
    parseActivities(this.task(), this.names, this.me.data()?.current_user?.id),
  );

  protected readonly message = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, CustomValidators.notBlank],
  });
  protected readonly submission = new Submission(new FormGroup({ message: this.message }));
  private readonly steps = new Steps();

  constructor() {
    keepEntered(this.submission.form);
  }

  protected readonly sendMessage = async (): Promise<void> => {
    if (!this.submission.check()) return;
    this.problem.emit('');
    try {
      const note = this.message.value;
      await this.send(note);
      this.submission.hideErrors();
      this.message.reset(typedOn(note, this.message.value));
    } catch (error) {
      this.problem.emit(errorMessage(error));
    }
  };

  protected async deleteActivity(id: number): Promise<void> {
    await this.confirmService.confirm({
      title: 'Delete Comment',
      body: 'Are you sure you want to delete this comment?',
      backText: 'Cancel',
      confirmText: 'Delete',
      isDestructive: true,
      confirmAction: () => this.writes.deleteIssueReportActivity(id),
      onFailure: (message) => this.problem.emit(message),
    });
  }

  @Loading()
  private async send(note: string): Promise<void> {
    const { id, activities = [] } = this.task();
    const formerIds = activities.map((activity) => activity.id);
    await this.steps.create(
      note.trim(),
      () => this.writes.createIssueReportActivityComment(id, note),
      async () =>
        (await this.queries.fetch(this.reports.issueReport(id))).activities?.find(
          (activity) => activity.data?.content?.trim() === note.trim() && !formerIds.includes(activity.id),
        ),
    );
    this.steps.reset();
  }
}

function byId<T extends { id: number }>(records: readonly T[] | undefined, id: number): T | undefined {
  return records?.find((record) => record.id === id);
}
