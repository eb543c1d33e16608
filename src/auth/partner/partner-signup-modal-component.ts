import { Component, inject } from '@angular/core';
import { ClientService } from '~/account/client-service';
import type { PartnerOffer } from '~/payments/codes-service';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { generateUniqueId } from '~/core/window/generate-unique-id';
import {
  type AfterFirstProperty,
  FirstPropertyFormComponent,
} from '../first-property/first-property-form-component';
import { GuestAccountService } from '../guest-account-service';
import { AuthStepComponent } from '../modal/auth-step-component';
import { describePartnerOffer } from './partner-offer';
import type { PartnerSignupResult } from './partner-signup-modal-service';

/** A partner's offer, and the first property, for which a visitor gets an account on the way. */
@Component({
  selector: 'app-partner-signup-modal',
  imports: [AuthStepComponent, FirstPropertyFormComponent, TranslatePipe],
  template: `
    <app-auth-step
      line="Enter the address for instant pricing & availability for cleanings in your area."
      canClose
      [heading]="heading"
    >
      <img partnerLogo height="28" [src]="partner.small_image_url" [alt]="partner.name" />
      <app-first-property-form asksForPhone [ensureAccount]="ensureAccount" [goOn]="goOn" />
      @if (!signedIn()) {
        <p class="aside">
          {{ 'Already have an account?' | translate }}
          <button type="button" class="text-button" (click)="modal.close('login')">
            {{ 'Log In' | translate }}
          </button>
        </p>
      }
    </app-auth-step>
  `,
})
export class PartnerSignupModalComponent {
  private readonly client = inject(ClientService);
  private readonly guests = inject(GuestAccountService);
  private readonly params = inject(PageParams);
  protected readonly modal = inject<ModalRef<PartnerSignupResult>>(ModalRef);

  private readonly offer = this.params.get<PartnerOffer>('offer') as PartnerOffer;
  protected readonly partner = this.offer.settings.giver;
  protected readonly heading = describePartnerOffer(this.offer);
  protected readonly signedIn = inject(AuthState).signedIn;

  /** The same with every press, so that an account whose creation went unanswered is found again. */
  private readonly customer = {
    // Says whose customer it is.
    email: `${this.params.get<string>('partnerCode')?.replace(/\W/g, '')}${this.guests.generateGuestEmail()}`,
    // Nobody needs it: whoever wants to come back chooses one.
    password: generateUniqueId(),
  };

  protected readonly ensureAccount = () => this.guests.ensureAccount('regular', this.customer);

  protected readonly goOn: AfterFirstProperty = async (address, phone) => {
    await this.client.saveClientSettings({ profile: { phone } });
    this.modal.close({ address });
  };
}
