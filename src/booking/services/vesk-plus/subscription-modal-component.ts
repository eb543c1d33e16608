import { Component, inject } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

export type SubscriptionAnswer = 'add' | 'decline' | 'others';

/** Offers VESK+ to people who are about to book a single job. Buys nothing: closes with a `SubscriptionAnswer`. */
@Component({
  selector: 'app-subscription-modal',
  imports: [ButtonComponent, ImageComponent, TranslatePipe],
  template: `
    <h2 class="title-inline">{{ 'Upgrade to VESK+ & Save 20%' | translate }}</h2>
    <p class="secondary-body-inline">
      {{ '$36/yr. Typically pays back in 2 jobs.' | translate }}
      <span class="cancel">{{ 'Cancel anytime.' | translate }}</span>
    </p>
    <ul>
      @for (benefit of benefits; track benefit.header) {
        <li>
          <vesk-image class="no-margin" width="40" [src]="benefit.image" />
          <div>
            <h3 class="header-inline">{{ benefit.header | translate }}</h3>
            <p class="secondary-body-inline">{{ benefit.text | translate }}</p>
          </div>
        </li>
      }
    </ul>
    <vesk-button
      class="primary full-width"
      type="button"
      text="Add VESK+ to Checkout"
      [action]="addVeskPlus"
    />
    <button type="button" class="action-body-inline" (click)="modal.close('others')">
      {{ 'View Other Subscription Types' | translate }}
    </button>
    <button type="button" class="action-body-inline" (click)="modal.close('decline')">
      {{ 'No Thanks' | translate }}
    </button>
  `,
  styleUrl: './subscription-modal-component.scss',
})
export class SubscriptionModalComponent {
  protected readonly modal = inject<ModalRef<SubscriptionAnswer>>(ModalRef);

  protected readonly benefits = [
    {
      image: 'assets/svg/pricetag-outline.svg',
      header: 'Save 20%',
      text: '20% off on all bookings made with VESK.',
    },
    {
      image: 'assets/svg/laptop-outline.svg',
      header: 'Powerful Software',
      text: 'Software to manage your rental’s cleaning and maintenance.',
    },
    {
      image: 'assets/svg/sparkles-outline.svg',
      header: 'Advanced Automations',
      text: 'Use our AI and human concierge to solve tasks for you.',
    },
  ];

  protected readonly addVeskPlus = () => this.modal.close('add');
}
