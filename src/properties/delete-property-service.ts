import { Injectable, inject } from '@angular/core';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { AddressesService } from './addresses-service';

/** Deletes a property after asking, unless jobs are still to come there. */
@Injectable({ providedIn: 'root' })
export class DeletePropertyService {
  private readonly addresses = inject(AddressesService);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);

  /** `property` comes with its plans (`AddressesService.detail`). Resolves with whether it is gone. */
  async deleteProperty(property: Address): Promise<boolean> {
    if (property.plans?.length) {
      await this.util.showAlert(
        'Cannot Delete Property',
        'This property has scheduled jobs. Please cancel the jobs for this property before deleting this property.',
        true,
      );
      return false;
    }
    return this.confirmService.confirm({
      title: 'Delete Property?',
      body: 'Are you sure you want to delete this property?',
      confirmText: 'Delete Property',
      confirmAction: () => this.addresses.deleteAddress(property.id),
    });
  }
}
