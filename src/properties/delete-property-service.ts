import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import { endNotice } from '~/schedule/shared/cancellation-fee';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { AddressesService } from './shared/addresses-service';

const HAS_JOBS =
  'This property has scheduled jobs. Please cancel the jobs for this property before deleting this property.';

/** Deletes a property after asking, unless it still has plans. */
@Injectable({ providedIn: 'root' })
export class DeletePropertyService {
  private readonly addresses = inject(AddressesService);
  private readonly client = inject(ClientService);
  private readonly confirmService = inject(ConfirmService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly util = inject(UtilService);

  /** Group managers look after properties, but delete none. */
  readonly isOffered = inject(Viewer).isAdmin;

  /** Needs the property with its plans (`AddressesService.detail`). Resolves with whether it was deleted. */
  async deleteProperty(property: Address): Promise<boolean> {
    if (property.plans?.length) {
      this.util.showError(HAS_JOBS, 10_000);
      return false;
    }
    const loss = translate('Its reservations, items, tasks and plans go too.');
    return this.confirmService.confirm({
      title: 'Delete Property?',
      // Names coming jobs: auto-schedule may have booked some without a plan.
      body: this.comingJobs.bookingsAt([property]).then((coming) => `${endNotice(coming)} ${loss}`.trim()),
      confirmText: 'Delete Property',
      isDestructive: true,
      confirmAction: () => this.addresses.deleteAddress(property.id),
    });
  }

  /** Whether a deletion has left no property. False if the list cannot be read. */
  async wasTheLast(): Promise<boolean> {
    const others = await this.client.getAddresses().catch(() => null);
    return others?.length === 0;
  }
}
