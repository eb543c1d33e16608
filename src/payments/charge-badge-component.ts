import { Component, computed, input } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { StatusLook } from './shared/payment-methods';

const NAMES: Partial<Record<string, string>> = {
  action_required: 'Action Required',
  inactivated: 'Inactivated',
  pending: 'Pending',
  processing: 'Processing',
  canceled: 'Canceled',
  failed: 'Failed',
};

/** Shows the status of a payment method or a charge in words. */
@Component({
  selector: 'app-charge-badge',
  imports: [ImageComponent],
  template: `
    @if (look().icon; as icon) {
      <vesk-image class="no-margin" width="14" [src]="'assets/svg/' + icon + '.svg'" />
    }
    {{ name() }}
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 4px;
      padding: 2px 8px;
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-hover);
      color: var(--vesk-text-secondary);
      font-size: 12px;
      font-weight: 600;
      line-height: 18px;
    }
    @each $class, $tone in ('success': 'accent', 'pending': 'amber', 'canceled': 'red') {
      :host(.charge-badge-#{$class}) {
        background: var(--vesk-#{$tone}-soft);
        color: var(--vesk-#{$tone});
      }
    }
    vesk-image {
      color: inherit;
    }
  `,
  host: { '[class]': 'look().class' },
})
export class ChargeBadgeComponent {
  readonly status = input.required<string>();
  readonly look = input.required<StatusLook>();

  protected readonly name = computed(() => {
    const words = this.status().replace('_', ' ');
    return translate(NAMES[this.status()] ?? words.replace(/\b\w/g, (letter) => letter.toUpperCase()));
  });
}
