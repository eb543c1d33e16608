import { Component, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import type { BookJobParams } from '~/booking/shared/book-job-params';
import { BookService } from '~/booking/shared/book-service';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { type AddressDraft, AddressEntry } from '../shared/address-entry/address-entry';
import { AddressEntryComponent } from '../shared/address-entry/address-entry-component';
import { ImportWaysComponent } from '../shared/import-ways-component';

/**
 * Adds one property by its address. Then shows it on the Overview, goes on with the `booking` of the parameters, or
 * returns to the form that lacked a property (`isForOpener`).
 */
@Component({
  selector: 'app-add-property-page',
  imports: [
    AddressEntryComponent,
    ButtonComponent,
    CardComponent,
    FormDirective,
    ImageComponent,
    ImportWaysComponent,
    PageComponent,
    RowComponent,
    TextComponent,
  ],
  templateUrl: './add-property-page.html',
})
export class AddPropertyPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly book = inject(BookService);
  private readonly authModal = inject(AuthModalService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);

  protected readonly isRentalClient = inject(Viewer).isRental;
  protected readonly entry = new AddressEntry();

  protected readonly add = async () => {
    const address = await this.entry.check();
    if (!address || !(await this.authModal.requireAccount())) return;
    try {
      const property = await this.entry.create(address);
      // Reads the list, in which the Overview looks for the new property.
      await this.client.getAddresses();
      if (this.params.get('isForOpener')) return await this.panel.leavePage(this.params);
      const booking = this.params.get<BookJobParams>('booking');
      if (booking) {
        await this.book.goToBookJob({ ...booking, address: property }, { inPlaceOf: this.params });
        return;
      }
      await this.navCtrl.navigateForward(overviewPath(property.id));
    } catch (error) {
      this.entry.error.set(errorMessage(error));
    }
  };

  constructor() {
    const entered = this.params.get<AddressDraft>('entered');
    if (entered) this.entry.restore(entered);
  }

  protected import(page: string): void {
    // Keeps the input, since the page ends when another one covers it.
    this.params.setEntered({ entered: this.entry.draft() });
    void this.panel.navigateTo(page, { integrationOptionsBackButton: 'add-property' });
  }
}
