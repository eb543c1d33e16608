import { Component, computed, inject, input, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormsModule } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import type { Pro } from '~/models/pro';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TwoColumnRowComponent } from '~/ui-kit/elements/two-column-row/two-column-row-component';
import { propertyName } from '../shared/pro-places';
import { ProsService } from '../shared/pros-service';
import type { ServiceGroup } from './service-groups';

/** Puts a pro on the lists of more properties, for one kind of work. */
@Component({
  selector: 'app-add-properties',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    FormsModule,
    RadioButtonComponent,
    SelectComponent,
    TranslatePipe,
    TwoColumnRowComponent,
  ],
  templateUrl: './add-properties-component.html',
})
export class AddPropertiesComponent {
  private readonly pros = inject(ProsService);
  private readonly util = inject(UtilService);

  readonly pro = input.required<Pro>();
  readonly group = input.required<ServiceGroup>();
  /** The properties where the pro does not do this work yet. */
  readonly missing = input.required<readonly Address[]>();
  readonly closed = output();

  protected readonly addTypes = [
    { value: 'all', viewValue: 'All Properties' },
    { value: 'select', viewValue: 'Select Properties' },
  ];
  protected readonly addType = signal('all');
  protected readonly selectedProperties = new FormControl<number[]>([], { nonNullable: true });
  private readonly selectedIds = toSignal(this.selectedProperties.valueChanges, { initialValue: [] });
  protected readonly items = computed(() =>
    this.missing().map((property) => ({
      value: property.id,
      viewValue: propertyName(property),
      isName: true,
    })),
  );

  /** The properties that were added before a failure, even if the pro's places can't be read again. */
  private readonly added = signal<readonly number[]>([]);
  protected readonly selection = computed(() =>
    this.missing()
      .map(({ id }) => id)
      .filter((id) => this.addType() === 'all' || this.selectedIds().includes(id))
      .filter((id) => !this.added().includes(id)),
  );

  protected readonly cancel = () => this.closed.emit();

  protected readonly addToProperties = async () => {
    const [pro, group, ids] = [this.pro(), this.group(), this.selection()];
    const added = await this.pros.addToProperties(pro.id, group.categoryId, ids);
    this.added.update((earlier) => [...earlier, ...added]);
    if (added.length < ids.length)
      return this.util.showError('Failed to add to properties. Please try again.');

    const values = { name: pro.name, n: this.added().length, service: group.name };
    this.util.showSuccess(
      values.n === 1
        ? translate('Added {name} to {n} property for {service}', values)
        : translate('Added {name} to {n} properties for {service}', values),
    );
    this.closed.emit();
  };
}
