import { Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { CustomFieldValues } from '~/integrations/shared/custom-fields/custom-field-values';
import { CustomFieldsComponent } from '~/integrations/shared/custom-fields/custom-fields-component';
import type { Address } from '~/models/address';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { AccessIntroComponent } from '../access-notes/access-intro-component';
import { DeletePropertyService } from '../delete-property-service';
import { AccessNotes } from '../shared/access-notes/access-notes';
import { AccessNotesComponent } from '../shared/access-notes/access-notes-component';
import { AddressesService } from '../shared/addresses-service';

/** Edits a property's name, its access and parking notes and the account's own fields. Parameter: `addressId`. */
@Component({
  selector: 'app-edit-property-page',
  imports: [
    AccessIntroComponent,
    AccessNotesComponent,
    ButtonComponent,
    CustomFieldsComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    RowComponent,
    TextComponent,
  ],
  templateUrl: './edit-property-page.html',
})
export class EditPropertyPage {
  private readonly params = inject(PageParams);
  private readonly addresses = inject(AddressesService);
  protected readonly deletion = inject(DeletePropertyService);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);

  private readonly id = Number(this.params.get('addressId') ?? this.params.get('propertyId'));
  protected readonly property = query(() => this.addresses.detail(this.id));

  protected readonly form = new FormGroup({ address_name: new FormControl('', { nonNullable: true }) });
  protected readonly submission = new Submission(this.form, this.property.data);
  protected readonly notes = new AccessNotes(this.property.data);
  protected readonly customFields = new CustomFieldValues('Address', () => {
    const property = this.property.data();
    return property && (property.custom_fields ?? {});
  });

  protected readonly save = this.submission.action(async (name) => {
    const custom_fields = this.customFields.changes();
    await this.notes.save(this.id, {
      ...trimmed(name),
      ...this.notes.fields.changes(),
      ...(Object.keys(custom_fields).length > 0 && { custom_fields }),
    });
    this.util.showSuccess('Property Saved');
    await this.panel.leavePage(this.params);
  });

  protected async delete(property: Address): Promise<void> {
    if (!(await this.deletion.deleteProperty(property))) return;
    // Closes the panel, too: the Overview may be below it already.
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateRoot('overview');
  }
}
