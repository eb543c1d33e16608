import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/client-service';
import { GuestAccountService } from '~/auth/guest-account-service';
import { AuthModalService } from '~/auth/modal/auth-modal-service';
import { Viewer } from '~/core/session/viewer';
import type { Address } from '~/models/address';
import { parseAddressList } from '~/properties/property-names';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** What the opener of a booking knows already. The page that follows gets all of it. */
export interface BookJobParams {
  address?: Address;
  /** What is being done; a new job unless it is given. */
  bookingType?: string;
  [name: string]: unknown;
}

/** Kinds of booking that are about one job, whatever plans the property has. */
const SINGLE = ['reschedule_plan', 'add_one_time_job', 'reschedule_job'];

/** The way into a booking, from wherever it starts. */
@Injectable({ providedIn: 'root' })
export class BookService {
  private readonly client = inject(ClientService);
  private readonly viewer = inject(Viewer);
  private readonly guests = inject(GuestAccountService);
  private readonly authModal = inject(AuthModalService);
  private readonly panel = inject(RightSidePanelService);

  async goToBookJob(params: BookJobParams = {}): Promise<void> {
    const bookingPage = () => (this.viewer.isRental() ? '/select-category' : '/book-job');
    if (this.guests.mustSignUpToBook() && !(await this.authModal.signUpToBook(bookingPage))) return;
    if (this.viewer.isRental()) {
      await this.panel.navigateTo('select-category', params);
      return;
    }
    if (params.address && !SINGLE.includes(params.bookingType ?? '')) {
      const properties = await this.client.getMoreDetailAddresses();
      const address = properties.find((property) => property.id === params.address?.id);
      if (address?.plans?.length) {
        const addressFilter = parseAddressList(properties, true);
        await this.panel.navigateTo('plans', { address, plans: address.plans, addressFilter });
        return;
      }
    }
    await this.panel.navigateTo('book-job', params);
  }
}
