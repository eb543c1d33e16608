import { Component, type OnInit, inject, input, output } from '@angular/core';
import {
  type AbstractControl,
  FormControl,
  FormGroup,
  type ValidationErrors,
  Validators,
} from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import type { SelectItem } from '~/models/select-item';
import { AddressesService } from '~/properties/shared/addresses-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { type PropertyFacts, factsOf } from '../property-data';

const number = (
  min: number,
  max: number,
  ...rules: ((control: AbstractControl) => ValidationErrors | null)[]
) => new FormControl<number | string | null>(null, [Validators.min(min), Validators.max(max), ...rules]);
const whole = ({ value }: AbstractControl<unknown>) =>
  value === null || value === '' || Number.isInteger(Number(value)) ? null : { whole: true };

@Component({
  selector: 'app-house-facts-form',
  imports: [ButtonComponent, FormDirective, InputComponent, SelectComponent],
  template: `
    <form class="fields" [veskForm]="submission">
      <div class="field-columns">
        @for (field of fields; track field.name) {
          <vesk-input
            type="number"
            [label]="field.label"
            [icon]="field.icon"
            [errorMessage]="field.error"
            [form]="form.controls[field.name]"
          />
        }
      </div>
      <vesk-select
        label="Property Type"
        icon="assets/svg/home.svg"
        [items]="types"
        [form]="form.controls.property_type"
      />
      <div class="form-buttons">
        <vesk-button type="button" text="Cancel" [action]="cancel" />
        <vesk-button class="primary" text="Save" [action]="save" />
      </div>
    </form>
  `,
  styles: `
    form {
      grid-template-columns: minmax(0, 1fr);
      margin-top: 12px;
    }
  `,
})
export class HouseFactsFormComponent implements OnInit {
  private readonly addresses = inject(AddressesService);
  private readonly util = inject(UtilService);

  readonly property = input.required<Address>();
  readonly facts = input.required<PropertyFacts>();
  readonly saved = output<PropertyFacts>();
  /** Emits after a save and on "Cancel". */
  readonly closed = output();

  protected readonly form = new FormGroup({
    bedrooms: number(0, 99, whole),
    bathrooms: number(0, 99, whole),
    living_area_sqft: number(0, 999_999),
    lot_size_sqft: number(0, 9_999_999),
    year_built: number(1800, new Date().getFullYear()),
    property_type: new FormControl<string | null>(null),
  });
  protected readonly submission = new Submission(this.form);
  protected readonly fields = [
    {
      name: 'bedrooms',
      label: 'Bedrooms',
      icon: 'assets/svg/bed-outline.svg',
      error: 'Must be a whole number (0–99)',
    },
    {
      name: 'bathrooms',
      label: 'Bathrooms',
      icon: 'assets/svg/water-outline.svg',
      error: 'Must be a whole number (0–99)',
    },
    {
      name: 'living_area_sqft',
      label: 'Living Area (sqft)',
      icon: 'assets/svg/resize-outline.svg',
      error: 'Must be 0–999,999',
    },
    {
      name: 'lot_size_sqft',
      label: 'Lot Size (sqft)',
      icon: 'assets/svg/resize-outline.svg',
      error: 'Must be 0–9,999,999',
    },
    {
      name: 'year_built',
      label: 'Year Built',
      icon: 'assets/svg/calendar-outline.svg',
      error: 'Must be 1800–current year',
    },
  ] as const;
  protected readonly types: SelectItem<string>[] = [
    { value: 'single_family', viewValue: 'Single Family' },
    { value: 'condo', viewValue: 'Condo' },
    { value: 'townhouse', viewValue: 'Townhouse' },
    { value: 'multi_family', viewValue: 'Multi-Family' },
  ];

  ngOnInit(): void {
    this.submission.fill(this.facts());
  }

  protected readonly cancel = () => this.closed.emit();

  protected readonly save = async () => {
    if (!this.submission.check()) return;
    const { property_type, ...numbers } = this.submission.changes();
    const amounts = Object.fromEntries(
      Object.entries(numbers).map(([name, value]) => [
        name,
        value === '' || value === null ? null : Number(value),
      ]),
    );
    const details = {
      ...this.outsideFacts(),
      ...amounts,
      ...(property_type !== undefined && { property_type }),
    };
    try {
      await this.addresses.updateAddress(details, this.property().id);
      this.util.showSuccess('Property details updated');
      this.saved.emit({ ...this.facts(), ...details });
      this.closed.emit();
    } catch (error) {
      this.util.showError(errorMessage(error, 'Failed to update property details'));
    }
  };

  /** The shown facts that the property lacks. Once details are saved, the outside service no longer fills gaps. */
  private outsideFacts(): PropertyFacts {
    const own = factsOf(this.property());
    const names = Object.keys(this.form.controls) as (keyof PropertyFacts)[];
    const missing = names.filter((name) => this.facts()[name] && !own[name]);
    return Object.fromEntries(missing.map((name) => [name, this.facts()[name]]));
  }
}
