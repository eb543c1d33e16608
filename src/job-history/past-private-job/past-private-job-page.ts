import { Component, computed, inject, viewChild } from '@angular/core';
import { query } from '~/core/data/query';
import { environment } from '~/core/environment/environment';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { LinkedTasksComponent } from '~/maintenance/shared/picker/linked-tasks-component';
import type { JobDetail } from '~/models/job-detail';
import { ProsService } from '~/pros/shared/pros-service';
import { telAddress } from '~/schedule/shared/dial';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import type { MarkJobCompleteParams } from '../mark-job-complete/mark-job-complete-params';
import { PastJobPdfProvider } from '../report/past-job-pdf-provider';
import { ReportBuilder } from '../report/report-builder';
import { JobResultsComponent } from '../sections/job-results-component';
import { JobSectionComponent } from '../sections/job-section-component';
import { JobSummaryComponent } from '../sections/job-summary-component';
import { PastJobFrameComponent } from '../sections/past-job-frame-component';
import { ProActivityComponent } from '../sections/pro-activity-component';
import { ShareJobCardComponent } from '../sections/share-job-card-component';
import { proHomepage } from '../shared/job-links';
import { JobMapComponent } from '../shared/job-map-component';
import { activitiesOf, durationsOf } from '../shared/past-job-facts';
import { JobBalanceComponent } from './job-balance-component';

/** Shows a past job of a private pro, who sends bills. Parameters: `cleaningId`, `backPage`. */
@Component({
  selector: 'app-past-private-job-page',
  imports: [
    AlertComponent,
    ImageComponent,
    InitialsIconComponent,
    JobBalanceComponent,
    JobMapComponent,
    JobResultsComponent,
    JobSectionComponent,
    JobSummaryComponent,
    LinkedTasksComponent,
    PastJobFrameComponent,
    ProActivityComponent,
    ShareJobCardComponent,
    TelephonePipe,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './past-private-job-page.html',
  styleUrl: '../sections/past-job-page.scss',
})
export class PastPrivateJobPage {
  protected readonly viewer = inject(Viewer);
  private readonly panel = inject(RightSidePanelService);
  private readonly pastJobPdfProvider = inject(PastJobPdfProvider);
  private readonly pros = inject(ProsService);
  private readonly reports = inject(ReportBuilder);
  private readonly schedule = inject(ScheduleService);
  private readonly util = inject(UtilService);
  private readonly map = viewChild(JobMapComponent);

  protected readonly window = inject(WindowService);
  protected readonly telAddress = telAddress;
  protected readonly hasWebSite = !!environment.web_site;
  protected readonly jobId = Number(inject(PageParams).get('cleaningId'));
  protected readonly detail = query(() => this.schedule.jobDetailWithPayment(this.jobId));
  private readonly pro = query(() => {
    const job = this.detail.data();
    return job?.homekeepers[0] ? this.pros.detail(job.homekeepers[0].id, job.job.address_id) : null;
  });
  protected readonly activity = computed(() => {
    const job = this.detail.data();
    return job ? activitiesOf(job) : [];
  });
  protected readonly durations = computed(() => durationsOf(this.detail.data()?.homekeeper_jobs[0]));
  protected readonly isOpen = computed(() => {
    const { status, state } = this.detail.data()?.job ?? {};
    return status !== 'completed' && status !== 'incomplete' && state !== 'completed';
  });

  protected async printPdf(): Promise<void> {
    const job = this.detail.data();
    if (job) await this.pastJobPdfProvider.exportToPDF(this.reports.ofPrivateJob(job, this.map()));
  }

  protected goToMarkJobComplete({ booking }: JobDetail): Promise<void> {
    const { price } = booking.bookable_service;
    return this.panel.navigateTo('mark-job-complete', {
      bookingId: booking.id,
      jobId: this.jobId,
      price: price ? String(price / 100) : null,
      duration: null,
    } satisfies MarkJobCompleteParams);
  }

  protected async goToProHomepage(): Promise<void> {
    if (!this.pro.data()) await this.pro.refetch();
    const homepage = proHomepage(environment.web_site, this.pro.data()?.team.url_suffix);
    if (homepage) await this.util.openUrl(homepage);
    else this.util.showError('Pro homepage is not available.');
  }
}
