import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobDetail } from '~/models/job-detail';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { FeeWaiver } from '~/payments/shared/fee-waiver';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ShortNamePipe } from '~/ui-kit/layout/pipes/short-name-pipe';
import { JobSectionComponent } from '../sections/job-section-component';
import { type NamedTip, nameTips, splitTips } from '../shared/past-job-facts';
import { TipsProvider } from '../shared/tips-provider';

/** The bill for a job of the platform's pros, and the charges that paid for it. */
@Component({
  selector: 'app-job-billing',
  imports: [
    JobSectionComponent,
    LoadErrorComponent,
    ParseDateTimePipe,
    ShortNamePipe,
    TextComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './job-billing-component.html',
  styleUrl: '../sections/_section.scss',
  styles: `
    :host {
      display: contents;
    }

    b {
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class JobBillingComponent {
  protected readonly viewer = inject(Viewer);
  private readonly accountBilling = inject(AccountBillingService);
  private readonly feeWaiver = inject(FeeWaiver);
  private readonly panel = inject(RightSidePanelService);
  private readonly tipsProvider = inject(TipsProvider);

  readonly job = input.required<JobDetail>();

  protected readonly billing = query(() => this.accountBilling.cleaningBilling(this.job().job.id));
  private readonly allTips = query(() =>
    this.job().homekeepers.length ? this.tipsProvider.getCleaningTips(this.job().job.id) : null,
  );
  protected readonly both = together(this.billing, this.allTips);
  protected readonly extras = computed(() => splitTips(nameTips(this.allTips.data() ?? [], this.job())));
  /** The booking whose cancellation fee can be waived. */
  protected readonly waivable = computed(() => {
    if (!this.viewer.isAdmin()) return null;
    const { cleaning_state, booking_id } = this.billing.data() ?? {};
    return cleaning_state === 'cancelled' || cleaning_state === 'cancelled_once' ? booking_id : null;
  });

  protected waiveFee(bookingId: number): Promise<void> {
    return this.feeWaiver.waiveFee(bookingId, { returnTo: `past-job/${this.job().job.id}` });
  }

  protected goToEditTip({ homekeeper_job_id, proName }: NamedTip): Promise<void> {
    return this.panel.navigateTo(`edit-tip/${this.job().job.id}/${homekeeper_job_id}`, { proName });
  }
}
