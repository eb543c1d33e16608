import { ChangeDetectorRef, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { ClientHubService } from '~/bills/shared/client-hub-service';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SharedJob } from '~/models/shared-job';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { PastJobPdfProvider } from '../report/past-job-pdf-provider';
import type { PastJobReportData } from '../report/past-job-report-data';
import { ReportBuilder } from '../report/report-builder';
import { JobMapComponent } from '../shared/job-map-component';

/** Shows the report of a past job to anybody who has its public link. Parameter: `uuid`. */
@Component({
  selector: 'app-past-shared-job-page',
  imports: [ButtonComponent, ErrorMessageComponent, JobMapComponent, ServiceTitlePipe, TranslatePipe],
  template: `
    <vesk-error-message [text]="failure()" />
    @if (shared(); as shared) {
      <h1 class="title-inline">{{ shared.service_type_details?.name | serviceTitle }}</h1>
      <app-job-map
        [property]="shared.address"
        [timelines]="shared.job.activity_timelines"
        (failed)="failure.set('Failed to load map. Please try again.')"
      />
    }
    @if (failure() && !shared()) {
      <vesk-button class="primary" type="button" text="Ok" [action]="leave" />
    }
    @if (report()) {
      <vesk-button class="primary" type="button" text="View Report" [action]="showReport" />
    }
    <div
      class="splash"
      role="status"
      [attr.aria-label]="'Loading...' | translate"
      [class.gone]="report() || failure()"
    >
      <img src="assets/img/logo-white.svg#dark" alt="Vesk" width="80" height="80" />
      <div class="dots"><span></span><span></span><span></span></div>
    </div>
  `,
  styleUrl: './past-shared-job-page.scss',
})
export class PastSharedJobPage {
  private readonly changes = inject(ChangeDetectorRef);
  private readonly clientHub = inject(ClientHubService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly pastJobPdfProvider = inject(PastJobPdfProvider);
  private readonly reports = inject(ReportBuilder);
  private readonly navCtrl = inject(CustomNavController);
  private readonly map = viewChild(JobMapComponent);

  protected readonly shared = signal<SharedJob | null>(null);
  protected readonly failure = signal('');
  /** Null until the report has been shown. */
  protected readonly report = signal<PastJobReportData | null>(null);
  protected readonly leave = () => this.navCtrl.navigateRoot('overview');
  protected readonly showReport = async () => {
    const report = this.report();
    if (report) await this.pastJobPdfProvider.exportToVisitor(report);
  };

  constructor() {
    this.printPdfFromSharedLink(String(inject(PageParams).get('uuid'))).catch((error: unknown) =>
      this.failure.set(errorMessage(error)),
    );
  }

  private async printPdfFromSharedLink(uuid: string): Promise<void> {
    const { shared_link_data: shared } = await this.clientHub.getSharedLink(uuid);
    if (this.destroyRef.destroyed) return;
    this.shared.set(shared);
    // Draws the page first, because the report needs its map.
    this.changes.detectChanges();
    const report = await this.reports.ofSharedJob(shared, this.map());
    if (this.destroyRef.destroyed) return;
    await this.pastJobPdfProvider.exportToVisitor(report);
    this.report.set(report);
  }
}
