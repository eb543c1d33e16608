import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobDetail } from '~/models/job-detail';
import type { JobPro } from '~/models/job-pro';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

/**
 * The kinds of issue with a job. Four have pages of their own, and any other kind emits `other`. The content describes
 * the job.
 */
@Component({
  selector: 'app-job-issue-kinds',
  imports: [CardButtonComponent, CardComponent, TextComponent, TranslatePipe],
  template: `
    @let jobId = detail().job.id;
    <!-- The pro may be gone: after a no-show report the way back leads here. -->
    @let pro = detail().homekeepers.at(0);
    @let proJob = detail().homekeeper_jobs.at(0);
    <vesk-card>
      <p><ng-content /> {{ 'What is your issue?' | translate }}</p>
      @if (pro && proJob) {
        <vesk-card-button (action)="reportBadQuality(jobId, pro.first_name, proJob)">
          <vesk-text body="The service quality was bad" />
        </vesk-card-button>
        <vesk-card-button (action)="reportNoShow(jobId, pro)">
          <vesk-text body="The pro never showed up" />
        </vesk-card-button>
      }
      <vesk-card-button (action)="claimDamage(jobId)">
        <vesk-text body="Something is damaged" />
      </vesk-card-button>
      @if (pro && proJob) {
        <vesk-card-button (action)="tip(jobId, proJob.id)">
          <vesk-text body="I want to leave a tip" />
        </vesk-card-button>
      }
      <vesk-card-button (action)="other.emit()">
        <vesk-text body="Other service issue (slowest)" />
      </vesk-card-button>
    </vesk-card>
  `,
  styleUrl: './choices.scss',
  styles: ':host { display: block; }',
})
export class JobIssueKindsComponent {
  private readonly panel = inject(RightSidePanelService);

  readonly detail = input.required<JobDetail>();
  readonly other = output();

  protected reportBadQuality(jobId: number, firstName: string, proJob: JobDetail['homekeeper_jobs'][number]) {
    return proJob.feedback_type
      ? this.panel.navigateTo('job-issue-negative-review', { jobId })
      : this.panel.navigateTo(`needs-work-what-happened/${jobId}/${proJob.id}`, { firstName });
  }

  protected reportNoShow(jobId: number, { id, first_name }: JobPro): Promise<void> {
    return this.panel.navigateTo('pro-did-not-show-up', { proName: first_name, hkId: id, jobId });
  }

  protected claimDamage(jobId: number): Promise<void> {
    return this.panel.navigateTo('damage-claim', { jobId });
  }

  protected tip(jobId: number, proJobId: number): Promise<void> {
    return this.panel.navigateTo(`love-it/${jobId}/${proJobId}`);
  }
}
