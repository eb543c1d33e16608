import { Component, computed, inject, input } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** Shown below a checkout: a review, reasons to book, and whom to ask. Content goes between the last two. */
@Component({
  selector: 'app-selling-points',
  imports: [CardComponent, ImageComponent, TranslatePipe],
  templateUrl: './selling-points-component.html',
  styleUrl: './selling-points-component.scss',
})
export class SellingPointsComponent {
  private readonly util = inject(UtilService);

  /** Set it for private pros, for whom the platform promises nothing. */
  readonly isPrivate = input(false);
  /** The name of the work, unless it is a house cleaning. */
  readonly work = input<string | null>();

  protected readonly salesEmail = environment.sales_email;
  protected readonly reasons = computed(() => {
    const work = translate(this.work() ?? '').toLowerCase();
    const cancelling = {
      icon: 'calendar',
      title: 'Cancel Any Time',
      text: translate('Most pros ask 24 hours notice. No long-term commitment.'),
    };
    if (this.isPrivate()) return [cancelling];
    return [
      {
        icon: 'shield-checkmark',
        title: 'Satisfaction Guarantee',
        text: work
          ? translate('Unhappy with your first {work}? Get a new one free.', { work })
          : translate('Unhappy with your first cleaning? Get a new one free.'),
      },
      cancelling,
      {
        icon: 'checkmark-done-circle',
        title: 'Fully Customizable',
        text: work
          ? translate('Your {work}, your way. Include anything you like.', { work })
          : translate('Your cleaning, your way. Include anything you like.'),
      },
    ];
  });

  protected writeToSales(): void {
    void this.util.openUrl(`mailto:${this.salesEmail}`);
  }
}
