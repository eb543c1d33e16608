import { Component, computed, inject, viewChild } from '@angular/core';
import { query } from '~/core/data/query';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PendingDisputeComponent } from '~/job/shared/disputes/pending-dispute-component';
import { FeedbackComponent } from '~/job/shared/feedback/feedback-component';
import { ParkingReimbursementComponent } from '~/job/shared/feedback/parking-reimbursement-component';
import { LinkedTasksComponent } from '~/maintenance/shared/picker/linked-tasks-component';
import type { JobPro } from '~/models/job-pro';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { PastJobPdfProvider } from '../report/past-job-pdf-provider';
import { ReportBuilder } from '../report/report-builder';
import { JobResultsComponent } from '../sections/job-results-component';
import { JobSectionComponent } from '../sections/job-section-component';
import { JobSummaryComponent } from '../sections/job-summary-component';
import { PastJobFrameComponent } from '../sections/past-job-frame-component';
import { ProActivityComponent } from '../sections/pro-activity-component';
import { ShareJobCardComponent } from '../sections/share-job-card-component';
import { JobMapComponent } from '../shared/job-map-component';
import { activitiesOf, withLastPros } from '../shared/past-job-facts';
import { JobBillingComponent } from './job-billing-component';

/** A finished or cancelled job of the platform's pros. Parameters: `cleaningId`, `backPage`. */
@Component({
  selector: 'app-past-job-page',
  imports: [
    CardButtonComponent,
    FeedbackComponent,
    ImageComponent,
    InitialsIconComponent,
    JobBillingComponent,
    JobMapComponent,
    JobResultsComponent,
    JobSectionComponent,
    JobSummaryComponent,
    LinkedTasksComponent,
    ParkingReimbursementComponent,
    PastJobFrameComponent,
    PendingDisputeComponent,
    ProActivityComponent,
    ShareJobCardComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './past-job-page.html',
  styleUrl: '../sections/past-job-page.scss',
})
export class PastJobPage {
  protected readonly viewer = inject(Viewer);
  private readonly panel = inject(RightSidePanelService);
  private readonly pastJobPdfProvider = inject(PastJobPdfProvider);
  private readonly reports = inject(ReportBuilder);
  private readonly schedule = inject(ScheduleService);
  private readonly map = viewChild(JobMapComponent);

  protected readonly inPanel = inject(IN_PANEL);
  protected readonly cleaningId = Number(inject(PageParams).get('cleaningId'));
  protected readonly detail = query(() => this.schedule.jobDetail(this.cleaningId));
  protected readonly job = computed(() => {
    const job = this.detail.data();
    return job && withLastPros(job);
  });
  protected readonly isCancelled = computed(() => this.job()?.job.state === 'cancelled');
  protected readonly proJobIds = computed(() => this.job()?.homekeeper_jobs.map(({ id }) => id) ?? []);
  protected readonly activity = computed(() => {
    const job = this.job();
    return job ? activitiesOf(job) : [];
  });

  protected async printPdf(): Promise<void> {
    const job = this.job();
    if (job) await this.pastJobPdfProvider.exportToPDF(this.reports.ofPlatformJob(job, this.map()));
  }

  protected goToNoShow({ first_name, id }: JobPro): Promise<void> {
    const values = { proName: first_name, hkId: id, jobId: this.cleaningId };
    return this.panel.navigateTo('pro-did-not-show-up', values);
  }

  protected goToGetHelp(): Promise<void> {
    return this.panel.navigateTo('get-help', { cleaningId: this.cleaningId });
  }
}
