import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobDetail } from '~/models/job-detail';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { aboutJob, negativeReviewSentence } from '../shared/help/job-issue-rules';
import { JobIssueRouting } from './job-issue-routing';
import { jobWords, openedJob } from './opened-job';

/** Offers further steps about the bad quality of a job that the customer has already reviewed. Parameter: `jobId`. */
@Component({
  selector: 'app-job-issue-negative-review-page',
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
    <vesk-top-nav title="Job Issue" canGoBack customBack="job-issue-detail" [backValues]="{ jobId }" />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        @if (credits.data() && job.data(); as detail) {
          @let words = jobWords(detail);
          <vesk-card>
            <p>
              {{ 'This job on {day} at {time} was marked as complete by the pro {name}.' | translate: words }}
            </p>
            <p>
              @if (leftNegativeReview()) {
                {{ 'You left them a negative review.' | translate }}
              }
              {{ creditSentence() }}
              {{ 'What is your issue?' | translate }}
            </p>
            <vesk-card-button (action)="claimProtection(detail)">
              <vesk-text body="I purchased additional protection, and this was not reflected." />
            </vesk-card-button>
            <vesk-card-button (action)="openDispute()">
              <span class="body-inline">{{
                'I’m not satisfied and want to dispute this directly with {name}.' | translate: words
              }}</span>
            </vesk-card-button>
          </vesk-card>
        } @else {
          <vesk-load-error [query]="job.data() ? credits : job" />
        }
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
  styleUrl: '../shared/help/choices.scss',
})
export class JobIssueNegativeReviewPage {
  private readonly billing = inject(AccountBillingService);
  private readonly panel = inject(RightSidePanelService);
  private readonly routing = inject(JobIssueRouting);

  protected readonly jobId = Number(inject(PageParams).get('jobId'));
  protected readonly job = openedJob('job-issue');
  protected readonly credits = query(() => (this.jobId ? this.billing.billingCredits(this.jobId) : null));
  protected readonly creditSentence = computed(() => negativeReviewSentence(this.credits.data() ?? []));
  /** False for people who first loved the work. They can still find something wrong with it. */
  protected readonly leftNegativeReview = computed(() =>
    this.job.data()?.homekeeper_jobs.some((proJob) => proJob.feedback_type === 'negative'),
  );
  protected readonly jobWords = jobWords;

  protected claimProtection(detail: JobDetail): Promise<void> {
    const metadata = { suptype: 'negative_review.additional_protection', ...aboutJob(detail) };
    return this.routing.contactConcierge('Additional Protection Purchased', metadata);
  }

  protected openDispute(): Promise<void> {
    return this.panel.navigateTo('open-dispute', { title: "I'm Not Satisfied", jobId: this.jobId });
  }
}
