import { Component, inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { ModalRef } from '~/core/modal/modal-ref';
import type { NewCustomer } from '~/models/customer';
import { failureText } from '../shared/failure-text';
import { AccountTypeStepComponent } from './account-type-step-component';
import type { AuthOutcome } from './auth-step';

/** Asks new customers what their account is for, if Google or Apple has just opened it. */
@Component({
  selector: 'app-new-customer-step',
  imports: [AccountTypeStepComponent],
  template: `<app-account-type-step isSignedIn [(type)]="type" [create]="save" [error]="error()" />`,
})
export class NewCustomerStepComponent {
  private readonly client = inject(ClientService);
  private readonly modal = inject<ModalRef<AuthOutcome>>(ModalRef);

  protected readonly type = signal<NewCustomer['account_type'] | null>(null);
  protected readonly error = signal('');

  constructor() {
    this.modal.allowDismissal(false);
  }

  protected readonly save = async () => {
    const account_type = this.type();
    if (!account_type || account_type === 'pro') return;
    this.error.set('');
    try {
      await this.client.saveClientSettings({ profile: { account_type } });
      // Hosts begin with getting started, everybody else with a property.
      this.modal.close(account_type === 'rental' ? 'signed-up' : 'new-customer');
    } catch (error) {
      this.error.set(failureText(error, 'Failed to update account type. Please try again.'));
    }
  };
}
