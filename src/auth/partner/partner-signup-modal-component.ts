import { Component, inject } from '@angular/core';
import { environment } from '~/core/environment/environment';
import type { PartnerOffer } from '~/models/gift-code';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { generateUniqueId } from '~/core/window/generate-unique-id';
import type { Address } from '~/models/address';
import {
  type AfterFirstProperty,
  FirstPropertyFormComponent,
} from '../first-property/first-property-form-component';
import { GuestAccountService } from '../shared/guest-account-service';
import { AuthStepComponent } from '../modal/auth-step-component';
import { describePartnerOffer } from '../shared/partner-offer';

/** The property that the visitor has added, or "login" to sign in instead. */
export type PartnerSignupResult = { address: Address } | 'login';

/** Shows a partner's offer and adds the first property. A visitor gets an account on the way. */
@Component({
  selector: 'app-partner-signup-modal',
  imports: [AuthStepComponent, FirstPropertyFormComponent, TranslatePipe],
  template: `
    <app-auth-step [heading]="heading">
      @if (partner.small_image_url; as logo) {
        <img partnerLogo height="28" [src]="logo" [alt]="partner.name" />
      }
      <p class="aside">
        {{ 'Already have an account?' | translate }}
        <button type="button" class="text-button" (click)="modal.close('login')">
          {{ 'Log In' | translate }}
        </button>
      </p>
      <p class="divider">{{ 'or' | translate }}</p>
      <p class="line">
        {{ 'Enter the address for instant pricing & availability for cleanings in your area.' | translate }}
      </p>
      <app-first-property-form
        asksForPhone
        addsOnConfirmation
        [ensureAccount]="ensureAccount"
        [goOn]="goOn"
      />
    </app-auth-step>
  `,
})
export class PartnerSignupModalComponent {
  private readonly guests = inject(GuestAccountService);
  private readonly params = inject(PageParams);
  protected readonly modal = inject<ModalRef<PartnerSignupResult>>(ModalRef);

  private readonly offer = this.params.get<PartnerOffer>('offer') as PartnerOffer;
  protected readonly partner = this.offer.settings.giver;
  protected readonly heading = describePartnerOffer(this.offer);

  /** The same values with every press, so that an account is found again if the answer to its creation was lost. */
  private readonly customer = {
    email: madeUpEmail(this.params.get<string>('partnerCode') ?? ''),
    // Nobody needs this password: people who want to come back choose their own.
    password: generateUniqueId(),
    first_name: 'Client',
    last_name: '1',
    account_name: '',
  };

  protected readonly ensureAccount = () => this.guests.ensurePartnerAccount(this.customer);

  protected readonly goOn: AfterFirstProperty = (address) => this.modal.close({ address });
}

/** An e-mail address that names the partner. */
function madeUpEmail(partnerCode: string): string {
  const number = Math.random() * 9_999_999_999_999;
  return `${partnerCode.replace(/[^\w-]/g, '')}${number}@${environment.guest_email_domain}`;
}
