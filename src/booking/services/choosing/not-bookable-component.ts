import { Component, computed, input, output } from '@angular/core';
import { formatCents } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import type { NotBookable } from '../not-bookable';

/** Says why there are no times, and offers what the person can do. Content is shown at the end. */
@Component({
  selector: 'app-not-bookable',
  imports: [AlertComponent, ButtonComponent, ForAdminsComponent, TranslatePipe],
  templateUrl: './not-bookable-component.html',
  styles: `
    vesk-alert {
      display: grid;
      gap: 12px;
      padding: 16px;
    }
    h3,
    p {
      margin: 0;
    }
  `,
})
export class NotBookableComponent {
  /** The notice of `FreeTimes`. Missing if no single pro is chosen. */
  readonly notice = input<NotBookable | null>();
  /** Replaces the notice's own sentence. */
  readonly text = input<string | null>();
  readonly proName = input<string>();
  /** Raises the property's price to the notice's minimum rate. */
  readonly changeRates = input<() => unknown>();
  readonly requestPro = output();

  protected readonly rateText = computed(() => {
    const rate = this.notice()?.minimumRate;
    return rate ? translate('Change Rates to {rate}', { rate: formatCents(rate) }) : '';
  });
}
