import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import type { AddressDetail } from '~/models/address-detail';
import type { SelectItem } from '~/models/select-item';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DragDropItemDirective } from '~/ui-kit/layout/drag-drop/drag-drop-item-directive';
import { DragDropListComponent } from '~/ui-kit/layout/drag-drop/drag-drop-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { DeletePropertyService } from '../delete-property-service';
import { AddressesService } from '../shared/addresses-service';
import { placeLine, streetLine } from '../shared/property-lines';
import { PropertyMissingComponent } from '../shown-property/property-missing-component';
import { ShownProperty } from '../shown-property/shown-property';
import { AddressDetailsService } from './address-details-service';
import { type DetailColumn, DetailLayout } from './detail-layout';

const DETAILS = [
  ['buildType', 'build_type'],
  ['roofType', 'roof_type'],
  ['squareFeet', 'square_feet'],
] as const;

const detailControl = () => new FormControl<AddressDetail['value']>(null);

/**
 * Edits a property's nickname and the facts of its building, and arranges them in two columns. Parameters: those of
 * `ShownProperty`, and `columns`.
 */
@Component({
  selector: 'app-edit-address-detail-page',
  imports: [
    ButtonComponent,
    CardComponent,
    DragDropItemDirective,
    DragDropListComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    PropertyMissingComponent,
    RowComponent,
    SelectComponent,
    TagComponent,
    TextComponent,
    ToggleComponent,
  ],
  templateUrl: './edit-address-detail-page.html',
  styles: '.columns { display: grid; grid-template-columns: 1fr 1fr; gap: 12px; }',
})
export class EditAddressDetailPage {
  private readonly params = inject(PageParams);
  private readonly addresses = inject(AddressesService);
  private readonly addressDetails = inject(AddressDetailsService);
  protected readonly deletion = inject(DeletePropertyService);
  private readonly util = inject(UtilService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly lifetime = inject(DestroyRef);
  protected readonly inPanel = inject(IN_PANEL);

  protected readonly property = new ShownProperty();
  protected readonly details = query(() => {
    const id = this.property.id();
    return id ? this.addressDetails.details(id) : null;
  });
  protected readonly layout = new DetailLayout(this.property.id, this.params.get<DetailColumn[]>('columns'));
  protected readonly isReordering = signal(false);
  protected readonly showOrder = (isShown: boolean) => this.isReordering.set(isShown);

  protected readonly streetOf = streetLine;
  protected readonly placeOf = placeLine;
  protected readonly buildTypeItems = computed(() => this.optionsOf('build_type'));
  protected readonly roofTypeItems = computed(() => this.optionsOf('roof_type'));

  protected readonly form = new FormGroup({
    addressNickname: new FormControl('', { nonNullable: true }),
    buildType: detailControl(),
    roofType: detailControl(),
    squareFeet: detailControl(),
  });
  protected readonly submission = new Submission(this.form, () => ({
    addressNickname: this.property.data()?.address_name,
    buildType: this.detailOf('build_type')?.value,
    roofType: this.detailOf('roof_type')?.value,
    squareFeet: this.detailOf('square_feet')?.value,
  }));

  protected readonly save = this.submission.action(async ({ addressNickname, ...facts }) => {
    const id = this.property.id();
    if (!id) return;
    const details = DETAILS.flatMap(([name, key]) => {
      const value = facts[name];
      return value === undefined ? [] : { key, value };
    });
    await Promise.all([
      details.length && this.addressDetails.saveAddressDetails(id, details),
      addressNickname !== undefined && this.addresses.updateAddress({ address_name: addressNickname }, id),
    ]);
    this.util.showSuccess('Property updated successfully');
    if (!this.lifetime.destroyed) await this.navCtrl.navigateForward(overviewPath(id));
  });

  protected saveOrder(): void {
    this.layout.save();
    // Replaces the order that the opener passed: a reload must not bring it back.
    if (this.params.get('columns')) this.params.set({ columns: structuredClone(this.layout.columns()) });
  }

  protected async delete(): Promise<void> {
    const property = this.property.data();
    if (!property || !(await this.deletion.deleteProperty(property))) return;
    await this.navCtrl.navigateForward((await this.deletion.wasTheLast()) ? 'add-property' : 'properties');
  }

  private detailOf(key: AddressDetail['key']): AddressDetail | undefined {
    return this.details.data()?.find((detail) => detail.key === key);
  }

  private optionsOf(key: AddressDetail['key']): SelectItem[] {
    const options = this.detailOf(key)?.value_options ?? [];
    return options.map((option) => ({ value: option.key, viewValue: option.label }));
  }
}
