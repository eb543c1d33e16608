import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { JobDetail } from '~/models/job-detail';
import type { JobPro } from '~/models/job-pro';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { CleaningCard } from '../feedback/cleaning-cards-service';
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
        @if (job.data(); as detail) {
          @let jobId = detail.job.id;
          <!-- After a no-show report the way back leads here, to a job without its pro. -->
          @let pro = detail.homekeepers.at(0);
          @let share = detail.homekeeper_jobs.at(0);
          <vesk-card>
            <p>{{ pro ? buildJobStatus(detail) : '' }} {{ 'What is your issue?' | translate }}</p>
            @if (pro && share) {
              <vesk-card-button (action)="reportBadQuality(jobId, pro.first_name, share)">
                <vesk-text body="The service quality was bad" />
              </vesk-card-button>
              <vesk-card-button (action)="reportNoShow(jobId, pro)">
                <vesk-text body="The pro never showed up" />
              </vesk-card-button>
            }
            <vesk-card-button (action)="claimDamage(jobId)">
              <vesk-text body="Something is damaged" />
            </vesk-card-button>
            @if (share) {
              <vesk-card-button (action)="tip(jobId, share.id)">
                <vesk-text body="I want to leave a tip" />
              </vesk-card-button>
            }
            @if (routing.canContactConcierge) {
              <vesk-card-button (action)="reportOther(detail)">
                <vesk-text body="Other service issue (slowest)" />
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
  protected readonly routing = inject(JobIssueRouting);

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

  protected reportBadQuality(jobId: number, firstName: string, share: JobDetail['homekeeper_jobs'][number]) {
    return share.feedback_type
      ? this.panel.navigateTo('job-issue-negative-review', { jobId })
      : this.panel.navigateTo(`needs-work-what-happened/${jobId}/${share.id}`, { firstName });
  }

  protected reportNoShow(jobId: number, { id, first_name }: JobPro): Promise<void> {
    return this.panel.navigateTo('pro-did-not-show-up', { proName: first_name, hkId: id, jobId });
  }

  protected claimDamage(jobId: number): Promise<void> {
    return this.panel.navigateTo('damage-claim', { jobId });
  }

  protected tip(jobId: number, shareId: number): Promise<void> {
    return this.panel.navigateTo(`love-it/${jobId}/${shareId}`);
  }

  protected reportOther(detail: JobDetail): Promise<void> {
    const metadata = { suptype: 'other_Issue', ...aboutJob(detail), privateJob: detail.job.is_private };
    return this.routing.contactConcierge('Other Job Issue', metadata);
  }
}
