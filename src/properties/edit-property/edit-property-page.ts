import { Component, effect, inject, signal, untracked } from '@angular/core';
import { FormControl } from '@angular/forms';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { CustomFieldValues } from '~/integrations/custom-fields/custom-field-values';
import { CustomFieldsComponent } from '~/integrations/custom-fields/custom-fields-component';
import type { Address } from '~/models/address';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { AccessNotes } from '../access-notes/access-notes';
import { AccessNotesComponent } from '../access-notes/access-notes-component';
import { AddressesService } from '../addresses-service';
import { DeletePropertyService } from '../delete-property-service';
import { nameLine, placeLine } from '../property-lines/property-lines';

/** Edits a property's name, its access and parking notes and the account's own fields. Parameter: `addressId`. */
@Component({
  selector: 'app-edit-property-page',
  imports: [
    AccessNotesComponent,
    ButtonComponent,
    CustomFieldsComponent,
    ErrorMessageComponent,
    InputComponent,
    LoadErrorComponent,
    RowComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  templateUrl: './edit-property-page.html',
})
export class EditPropertyPage {
  private readonly params = inject(PageParams);
  private readonly addresses = inject(AddressesService);
  private readonly deletion = inject(DeletePropertyService);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);

  private readonly id = Number(this.params.get('addressId') ?? this.params.get('propertyId'));
  protected readonly property = query(() => this.addresses.detail(this.id));

  protected readonly nameOf = nameLine;
  protected readonly placeOf = placeLine;

  protected readonly name = new FormControl('', { nonNullable: true });
  protected readonly notes = new AccessNotes();
  protected readonly customFields = new CustomFieldValues(
    'Address',
    () => this.property.data() && (this.property.data()?.custom_fields ?? {}),
  );
  protected readonly error = signal('');

  constructor() {
    effect(() => {
      const property = this.property.data();
      if (!property) return;
      untracked(() => {
        if (this.name.pristine) this.name.reset(property.address_name ?? '');
        this.notes.fill(property);
      });
    });
  }

  protected readonly save = async () => {
    this.error.set('');
    try {
      await this.notes.save(this.id, this.changes());
    } catch (error) {
      this.error.set(errorMessage(error));
      return;
    }
    this.util.showSuccess('Property Saved');
    await this.panel.leavePage(this.params);
  };

  protected async delete(property: Address): Promise<void> {
    if (!(await this.deletion.deleteProperty(property))) return;
    // The Overview may be below the panel already.
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateRoot('overview');
  }

  private changes(): Partial<Address> {
    const custom_fields = this.customFields.changes();
    return {
      ...(this.name.dirty && { address_name: this.name.value.trim() }),
      ...(Object.keys(custom_fields).length && { custom_fields }),
    };
  }
}
