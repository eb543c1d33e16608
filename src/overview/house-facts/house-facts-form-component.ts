import { Component, type OnInit, inject, input, output, signal } from '@angular/core';
import {
  type AbstractControl,
  FormControl,
  FormGroup,
  type ValidationErrors,
  Validators,
} from '@angular/forms';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import type { SelectItem } from '~/models/select-item';
import { AddressesService } from '~/properties/addresses-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import type { PropertyFacts } from '../property-data';

const number = (
  min: number,
  max: number,
  ...rules: ((control: AbstractControl) => ValidationErrors | null)[]
) => new FormControl<number | string | null>(null, [Validators.min(min), Validators.max(max), ...rules]);
const whole = ({ value }: AbstractControl<unknown>) =>
  value === null || value === '' || Number.isInteger(Number(value)) ? null : { whole: true };

@Component({
  selector: 'app-house-facts-form',
  imports: [ButtonComponent, InputComponent, SelectComponent],
  template: `
    <form class="fields" (submit)="$event.preventDefault()">
      <div class="numbers">
        @for (field of fields; track field.name) {
          <vesk-input
            type="number"
            [label]="field.label"
            [errorMessage]="field.error"
            [form]="form.controls[field.name]"
            [submitted]="submitted()"
          />
        }
      </div>
      <vesk-select label="Property Type" [items]="types" [form]="form.controls.property_type" />
      <div class="buttons">
        <vesk-button type="button" text="Cancel" [action]="cancel" />
        <vesk-button class="primary" text="Save" [action]="save" />
      </div>
    </form>
  `,
  styles: `
    form {
      margin-top: 12px;
    }
    .numbers {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 16px 12px;
    }
    .buttons {
      display: flex;
      justify-content: flex-end;
      gap: 8px;
    }
  `,
})
export class HouseFactsFormComponent implements OnInit {
  private readonly addresses = inject(AddressesService);
  private readonly util = inject(UtilService);

  readonly property = input.required<Address>();
  readonly facts = input.required<PropertyFacts>();
  /** After a save, or without one. */
  readonly closed = output();

  protected readonly form = new FormGroup({
    bedrooms: number(0, 99, whole),
    bathrooms: number(0, 99, whole),
    living_area_sqft: number(0, 999_999),
    lot_size_sqft: number(0, 9_999_999),
    year_built: number(1800, new Date().getFullYear()),
    property_type: new FormControl<string | null>(null),
  });
  protected readonly submitted = signal(false);
  protected readonly fields = [
    { name: 'bedrooms', label: 'Bedrooms', error: 'Must be a whole number (0–99)' },
    { name: 'bathrooms', label: 'Bathrooms', error: 'Must be a whole number (0–99)' },
    { name: 'living_area_sqft', label: 'Living Area (sqft)', error: 'Must be 0–999,999' },
    { name: 'lot_size_sqft', label: 'Lot Size (sqft)', error: 'Must be 0–9,999,999' },
    { name: 'year_built', label: 'Year Built', error: 'Must be 1800–current year' },
  ] as const;
  protected readonly types: SelectItem<string>[] = [
    { value: 'single_family', viewValue: 'Single Family' },
    { value: 'condo', viewValue: 'Condo' },
    { value: 'townhouse', viewValue: 'Townhouse' },
    { value: 'multi_family', viewValue: 'Multi-Family' },
  ];

  ngOnInit(): void {
    this.form.patchValue(this.facts());
  }

  protected readonly cancel = () => this.closed.emit();

  protected readonly save = async () => {
    this.submitted.set(true);
    if (this.form.invalid) return;
    const { property_type, ...numbers } = this.form.getRawValue();
    const details = Object.fromEntries(
      Object.entries(numbers).map(([name, value]) => [
        name,
        value === '' || value === null ? null : Number(value),
      ]),
    );
    try {
      await this.addresses.updateAddress({ ...details, property_type }, this.property().id);
      this.util.showSuccess('Property details updated');
      this.closed.emit();
    } catch (error) {
      this.util.showError(errorMessage(error));
    }
  };
}
