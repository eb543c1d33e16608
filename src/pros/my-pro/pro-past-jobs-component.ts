/*
 * Reads the past jobs of one pro and opens the chosen job in the side panel, with a way back to
 * the pro. The history counts as complete only if every job has the values its line needs, which
 * is checked over the whole list at once.
 */
import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PastJobsService } from '~/job-history/shared/past-jobs-service';
import type { JobHistoryEntry } from '~/models/job-history-entry';
import { jobPath } from '~/schedule/shared/job-path';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

/**
 * `as const` keeps the literal names, so that each can index a job with its type checked.
 */
const NEEDED = ['cleaning_id', 'service', 'start_datetime_local', 'display_address', 'is_private'] as const;

/** The jobs that a pro has done, the newest first. */
@Component({
  selector: 'app-pro-past-jobs',
  imports: [
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    LoadErrorComponent,
    ParseDateTimePipe,
    ServiceTitlePipe,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './pro-past-jobs-component.html',
  styleUrl: './my-pro.scss',
})
export class ProPastJobsComponent {
  private readonly pastJobs = inject(PastJobsService);
  private readonly panel = inject(RightSidePanelService);

  readonly proId = input.required<number>();

  /**
   * An id of 0 or `NaN` gives no source, so nothing is asked for a pro without a usable id.
   */
  protected readonly jobs = query(() => (this.proId() ? this.pastJobs.cleaningsHistory(this.proId()) : null));
  /** If a job lacks a needed value, the whole history is hidden. */
  protected readonly isComplete = computed(() =>
    this.jobs.data()?.every((job) => NEEDED.every((field) => (job[field] ?? null) !== null)),
  );

  /**
   * A null id becomes 0 so that a path can still be formed; `goToPastJob` passes the id on as it
   * is.
   */
  protected pathOf({ cleaning_id, address_id, is_private }: JobHistoryEntry): string {
    return jobPath({ id: cleaning_id ?? 0, addressId: address_id, isPrivate: is_private, isPast: true });
  }

  protected goToPastJob(job: JobHistoryEntry): void {
    // Read once, so the parameter and the back page name the same pro: id 7 leads back to
    // `my-pro/7`.
    const proId = this.proId();
    void this.panel.navigateTo(this.pathOf(job), {
      jobId: job.cleaning_id,
      proId,
      backPage: `my-pro/${proId}`,
    });
  }
}
