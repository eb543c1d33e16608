import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { JobDetail } from '~/models/job-detail';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { JobIssueRouting } from './job-issue-routing';
import { aboutJob } from './job-issue-rules';
import { jobWords, openedJob } from './opened-job';

/** The customer picks the kind of their issue with a job. Parameters: `jobId`; `jobStatus`, the job history's word for it. */
@Component({
  selector: 'app-job-issue-detail-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav title="Job Issue" canGoBack customBack="job-issue" />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        @if (job.data(); as job) {
          <vesk-card>
            <p>{{ buildJobStatus(job) }} {{ 'What is your issue?' | translate }}</p>
            @for (issue of issues; track issue) {
              <vesk-card-button (action)="selectIssue(issue.kind, job)">
                <vesk-text [body]="issue.label" />
              </vesk-card-button>
            }
          </vesk-card>
        } @else {
          <vesk-load-error [query]="job" />
        }
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
  styleUrl: './choices.scss',
})
export class JobIssueDetailPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly routing = inject(JobIssueRouting);

  protected readonly job = openedJob('job-issue');
  protected readonly issues = [
    { kind: 'bad_quality', label: 'The service quality was bad' },
    { kind: 'no_show', label: 'The pro never showed up' },
    { kind: 'damage_claim', label: 'Something is damaged' },
    { kind: 'tip', label: 'I want to leave a tip' },
    { kind: 'other_issue', label: 'Other service issue (slowest)' },
  ].filter(({ kind }) => kind !== 'other_issue' || this.routing.canContactConcierge);

  protected buildJobStatus(detail: JobDetail): string {
    const status = this.params.get<string>('jobStatus') ?? detail.job.status;
    return translate(
      status.toLowerCase() === 'completed'
        ? 'This job on {day} at {time} was marked as complete by {name}.'
        : "This job on {day} at {time} was marked as complete by {name}, but the other Pro wasn't able to make it so you were billed 50% the cost of the job.",
      jobWords(detail),
    );
  }

  protected selectIssue(kind: string, detail: JobDetail): Promise<void> {
    const { id: jobId, is_private: privateJob } = detail.job;
    const [pro, share] = [detail.homekeepers[0], detail.homekeeper_jobs[0]];
    if (kind === 'damage_claim') return this.panel.navigateTo('damage-claim', { jobId });
    // The job may have lost its pro since this page was opened.
    if (kind === 'other_issue' || !pro || !share) {
      const metadata = { suptype: 'other_Issue', ...aboutJob(detail), privateJob };
      return this.routing.contactConcierge('Other Job Issue', metadata);
    }
    if (kind === 'tip') return this.panel.navigateTo(`love-it/${jobId}/${share.id}`);
    if (kind === 'no_show')
      return this.panel.navigateTo('pro-did-not-show-up', { proName: pro.first_name, hkId: pro.id, jobId });
    return share.feedback_type
      ? this.panel.navigateTo('job-issue-negative-review', { jobId })
      : this.panel.navigateTo(`needs-work-what-happened/${jobId}/${share.id}`, { firstName: pro.first_name });
  }
}
