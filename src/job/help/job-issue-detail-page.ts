import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import type { JobDetail } from '~/models/job-detail';
import { PageComponent } from '~/shell/page/page-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { CleaningCard } from '../feedback/cleaning-cards-service';
import { JobIssueKindsComponent } from '../shared/help/job-issue-kinds-component';
import { aboutJob } from '../shared/help/job-issue-rules';
import { JobIssueRouting } from './job-issue-routing';
import { jobWords, openedJob } from './opened-job';

/** Asks for the kind of issue with a job. Parameters: `jobId`; `jobStatus`, the job's status in the job history. */
@Component({
  selector: 'app-job-issue-detail-page',
  imports: [JobIssueKindsComponent, LoadErrorComponent, PageComponent],
  template: `
    <app-page title="Job Issue" canGoBack customBack="job-issue">
      @if (job.data(); as detail) {
        <app-job-issue-kinds [detail]="detail" (other)="reportOther(detail)">
          {{ detail.homekeepers.length ? buildJobStatus(detail) : '' }}
        </app-job-issue-kinds>
      } @else {
        <vesk-load-error [query]="job" />
      }
    </app-page>
  `,
})
export class JobIssueDetailPage {
  private readonly params = inject(PageParams);
  private readonly routing = inject(JobIssueRouting);

  protected readonly job = openedJob('job-issue');

  protected buildJobStatus(detail: CleaningCard): string {
    const status = this.params.get<string>('jobStatus') ?? detail.job.status;
    return translate(
      status.toLowerCase() === 'completed'
        ? 'This job on {day} at {time} was marked as complete by {name}.'
        : "This job on {day} at {time} was marked as complete by {name}, but the other Pro wasn't able to make it so you were billed 50% the cost of the job.",
      jobWords(detail),
    );
  }

  protected reportOther(detail: JobDetail): Promise<void> {
    const metadata = { suptype: 'other_Issue', ...aboutJob(detail), privateJob: detail.job.is_private };
    return this.routing.contactConcierge('Other Job Issue', metadata);
  }
}
