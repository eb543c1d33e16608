import { Component, computed, inject, signal } from '@angular/core';
import { ClientService } from '~/account/client-service';
import { CodesService, type PartnerOffer } from '~/account/codes-service';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { generateUniqueId } from '~/core/window/generate-unique-id';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import {
  type AfterFirstProperty,
  FirstPropertyFormComponent,
} from '../first-property/first-property-form-component';
import { GuestAccountService } from '../guest-account-service';
import { AuthStepComponent } from '../modal/auth-step-component';
import { keepPartnerOffer } from './partner-offer';
import type { PartnerSignupResult } from './partner-signup-modal-service';

/** A partner's offer, and the first property, for which a visitor gets an account on the way. */
@Component({
  selector: 'app-partner-signup-modal',
  imports: [AuthStepComponent, FirstPropertyFormComponent, LoaderComponent, TranslatePipe],
  templateUrl: './partner-signup-modal-component.html',
})
export class PartnerSignupModalComponent {
  private readonly codes = inject(CodesService);
  private readonly client = inject(ClientService);
  private readonly guests = inject(GuestAccountService);
  private readonly util = inject(UtilService);
  protected readonly modal = inject<ModalRef<PartnerSignupResult>>(ModalRef);

  private readonly partnerCode = inject(PageParams).get<string>('partnerCode') ?? '';
  private readonly customer = {
    email: `${this.partnerCode.replace(/\W/g, '')}${this.guests.generateGuestEmail()}`,
    // Nobody needs it: whoever wants to come back chooses one.
    password: generateUniqueId(),
  };
  protected readonly isVisitor = !inject(AuthState).signedIn();

  protected readonly offer = signal<PartnerOffer | null>(null);
  protected readonly heading = computed(() => {
    const { giver, discount } = this.offer()?.settings ?? {};
    return `${giver?.name} ${translate('offers a')} ${discount}${translate('% discount on all cleanings.')}`;
  });

  constructor() {
    void this.loadOffer();
  }

  protected readonly ensureAccount = () => this.guests.ensureAccount('regular', this.customer);

  protected readonly goOn: AfterFirstProperty = async (address, phone) => {
    await this.client.saveClientSettings({ profile: { phone } });
    this.modal.close({ address });
  };

  private async loadOffer(): Promise<void> {
    try {
      const offer = await this.codes.getCustomSBFlowData(this.partnerCode);
      keepPartnerOffer(offer);
      this.offer.set(offer);
    } catch {
      this.util.showError('Could not load partner data. Please try again.');
      this.modal.close();
    }
  }
}
