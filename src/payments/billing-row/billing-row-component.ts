import { Component, computed, inject, input, output } from '@angular/core';
import { helpArticle } from '~/core/environment/help-article';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { jobPath } from '~/schedule/shared/job-path';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { ChargeBadgeComponent } from '../charge-badge-component';
import { FeeWaiver } from '../shared/fee-waiver';
import type { BillingLink, RowText } from './billing-lines';
import { type BillingRow, isPendingCharge } from './billing-rows';

const REFUND_ARTICLE = helpArticle('viewing-billing-history#time-to-receive-refunds');

/** Shows an entry of the billing history, with texts from `wording`. Opens all links except those to pros. */
@Component({
  selector: 'app-billing-row',
  imports: [ChargeBadgeComponent, ImageComponent, ParseDateTimePipe, TranslatePipe, VCurrencyPipe],
  templateUrl: './billing-row-component.html',
  styleUrls: ['../shared/money-page.scss', './billing-row-component.scss'],
})
export class BillingRowComponent {
  protected readonly viewer = inject(Viewer);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly waiver = inject(FeeWaiver);
  private readonly schedule = inject(WayToSchedule);

  readonly row = input.required<BillingRow>();
  readonly wording = input.required<(row: BillingRow) => RowText>();
  readonly hasHelp = input(false);
  /** Whether the jobs are those of a private pro. */
  readonly isPrivate = input(false);
  /** The pros whose history the page can show. Names of other teams are plain text. */
  readonly proIds = input<readonly number[]>([]);

  readonly help = output();
  readonly proChosen = output<number>();

  protected readonly text = computed(() => this.wording()(this.row()));
  protected readonly pending = computed(() => {
    const row = this.row();
    return isPendingCharge(row) ? row : null;
  });
  protected readonly item = computed(() => {
    const row = this.row();
    return isPendingCharge(row) ? null : row;
  });

  protected canFollow(link: BillingLink): boolean {
    if (link.to === 'waiver') return this.viewer.isAdmin();
    if (link.to === 'pro') return this.proIds().includes(link.proId);
    return link.to !== 'refund-article' || !!REFUND_ARTICLE;
  }

  protected async follow(link: BillingLink): Promise<void> {
    switch (link.to) {
      case 'job':
        return this.panel.navigateTo(this.pathOf(link.jobId), { jobId: link.jobId });
      case 'pro':
        return this.proChosen.emit(link.proId);
      case 'subscription':
        return this.panel.navigateTo('subscription');
      case 'waiver':
        return this.waiver.waiveFee(link.bookingId, { buttonRoute: this.schedule.path() });
      case 'refund-article':
        return this.util.openUrl(REFUND_ARTICLE);
    }
  }

  private pathOf(id: number): string {
    // The path of a past job has no property.
    return jobPath({ id, addressId: 0, isPast: true, isPrivate: this.isPrivate() });
  }
}
