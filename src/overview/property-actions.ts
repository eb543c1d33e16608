import { Injectable, inject } from '@angular/core';
import { BookService } from '~/booking/shared/book-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import type { PageValues } from '~/core/navigation/page-params';
import type { Address } from '~/models/address';
import { jobPath } from '~/schedule/shared/job-path';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { JobLine } from './property-info';

/** Opens the page behind a line or button. Null in an example, which opens no pages. */
export type Opener = (() => Promise<unknown>) | null;

/** The pages that the lines and buttons of a property open. */
@Injectable({ providedIn: 'root' })
export class PropertyActions {
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly bookService = inject(BookService);

  book(address: Address): Opener {
    return () => this.bookService.goToBookJob({ address, bookingType: 'add_job' });
  }

  edit({ id }: Address): Opener {
    return this.detail(`edit-property/${id}`);
  }

  nextJob(address: Address, { id }: JobLine): Opener {
    return this.detail(jobPath({ id, addressId: address.id }), { backPage: 'overview' });
  }

  lastJob(address: Address, { id, isPrivate }: JobLine): Opener {
    return this.detail(jobPath({ id, addressId: address.id, isPrivate, isPast: true }), {
      addressId: address.id,
    });
  }

  lowInventory({ id }: Address): Opener {
    return this.area('inventory', { addressId: id, lowOnly: true, cameFromPage: 'overview' });
  }

  unpaidBills({ id }: Address): Opener {
    return this.area('bills', { addressId: id });
  }

  /** Opens a main page for all properties. */
  ofAllProperties(path: string): Opener {
    return () => {
      localStorage.setItem('isAllAddressesSelected', 'true');
      return this.navCtrl.navigateForward(path);
    };
  }

  private detail(path: string, values?: PageValues): Opener {
    return () => this.panel.navigateTo(path, values);
  }

  /** Opens a main page, narrowed down to the property. */
  private area(path: string, values: PageValues): Opener {
    return () => this.navCtrl.navigateForward(path, values);
  }
}
