import { Component, computed, inject, input, output, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PastJobsService } from '~/job-history/shared/past-jobs-service';
import { ChoiceRowComponent } from '~/job/shared/help/choice-row-component';
import { JobIssueKindsComponent } from '~/job/shared/help/job-issue-kinds-component';
import { JOB_ISSUE } from '~/job/shared/help/job-issue-rules';
import { PastJobLabelComponent } from '~/job/shared/help/past-job-label-component';
import type { JobDetail } from '~/models/job-detail';
import type { JobHistoryEntry } from '~/models/job-history-entry';
import { PropertyNeed } from '~/properties/shared/property-need';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { NewItemFormComponent } from './new-item-form-component';
import { hasIssueKinds, offeredJobs, type RequestJob, requestJob } from './request-job';

/** How far a new request has come. Kept in the page's parameters. */
type Progress =
  | { screen: 'SELECT_TYPE' | 'SELECT_JOB' | 'BILLING_ISSUE' }
  | { screen: 'SELECT_JOB_SUBTYPE'; job: RequestJob }
  | { screen: 'ADD'; type: string; job?: RequestJob };

/** Opens the form for a new item. For a support request, first asks for its kind. */
@Component({
  selector: 'app-new-request',
  imports: [
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    ChoiceRowComponent,
    ErrorMessageComponent,
    JobIssueKindsComponent,
    LoadErrorComponent,
    NewItemFormComponent,
    PastJobLabelComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './new-request-component.html',
  styleUrls: ['../requests.scss', '../../../job/shared/help/choices.scss'],
  host: { class: 'fields' },
})
export class NewRequestComponent {
  private readonly client = inject(ClientService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly pastJobs = inject(PastJobsService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly propertyNeed = inject(PropertyNeed);

  /** The item's type. Without it, the person chooses. */
  readonly type = input<string | null>();
  /** Emits the id of the request's job, if any. */
  readonly saved = output<number | undefined>();

  protected readonly billingAdvice =
    'We are happy to help with any billing issues. Please tap the question mark on the billing item you have questions on, and we typically help within 4 business hours.';
  protected readonly error = signal('');
  protected readonly progress = computed((): Progress => {
    const type = this.type();
    return (
      this.params.get<Progress>('progress') ?? (type ? { screen: 'ADD', type } : { screen: 'SELECT_TYPE' })
    );
  });

  protected readonly history = query(() =>
    this.progress().screen === 'SELECT_JOB' ? this.pastJobs.cleaningsHistory() : null,
  );
  protected readonly jobs = computed(() => offeredJobs(this.history.data() ?? []));
  protected readonly detail = query(() => {
    const progress = this.progress();
    return progress.screen === 'SELECT_JOB_SUBTYPE' ? this.schedule.jobDetail(progress.job.job_id) : null;
  });

  /** Adds a step to the history, so that going back shows the choice before. */
  protected show(progress: Progress): void {
    this.error.set('');
    void this.panel.navigateTo('concierge-items', { type: this.type(), isAddingItem: true, progress });
  }

  protected writeJobIssue(job?: RequestJob): void {
    this.show({ screen: 'ADD', type: JOB_ISSUE, job });
  }

  protected async jobIssue(): Promise<void> {
    const history = await this.read(this.pastJobs.cleaningsHistory());
    if (!history) return;
    if (offeredJobs(history).length) this.show({ screen: 'SELECT_JOB' });
    else this.writeJobIssue();
  }

  protected async selectJob(entry: JobHistoryEntry): Promise<void> {
    const detail = await this.read(this.schedule.jobDetail(Number(entry.cleaning_id)));
    if (!detail) return;
    const job = requestJob(detail, entry);
    if (hasIssueKinds(detail)) this.show({ screen: 'SELECT_JOB_SUBTYPE', job });
    else this.writeJobIssue(job);
  }

  protected jobSentence({ job }: JobDetail): string {
    return translate('This job on {day} at {time} is marked as {status}.', {
      day: formatDateTime(job.date, 'ddd MMM d'),
      time: formatDateTime(`${job.date}T${job.start_time}`, 'h:mma'),
      status: translate(job.state),
    });
  }

  protected readonly billingHistory = async () => {
    if ((await this.client.getAddresses()).length) await this.panel.navigateTo('billing-history');
    else await this.propertyNeed.tell('Please add a property before viewing your billing history.');
  };

  @Loading()
  private async read<T>(source: QuerySource<T>): Promise<T | undefined> {
    this.error.set('');
    try {
      return await this.queries.fetch(source);
    } catch (error) {
      this.error.set(errorMessage(error));
      return undefined;
    }
  }
}
