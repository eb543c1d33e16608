import { Component, computed, input } from '@angular/core';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import type { RestockingControls } from './restocking';

/** The labels of each row of fields, by the names of their controls. */
export type RestockingLayout = readonly Partial<Record<keyof RestockingControls, string>>[];

/** The restocking fields of a form, with the form's labels and in the form's order. */
@Component({
  selector: 'app-restocking-fields',
  imports: [InputComponent, SelectComponent],
  template: `
    @for (row of rows(); track $index) {
      <div>
        @for (field of row; track field.name) {
          @if (field.name === 'deliveryTimingPreferences') {
            <vesk-select [label]="field.label" [items]="timings" [form]="field.control" />
          } @else {
            <vesk-input
              [label]="field.label"
              [mask]="field.mask"
              [errorMessage]="field.name === 'minQuantity' ? 'Please enter the minimum quantity' : null"
              [form]="field.control"
            />
          }
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }

    div {
      display: grid;
      grid-auto-columns: minmax(0, 1fr);
      grid-auto-flow: column;
      gap: 8px;
    }
  `,
})
export class RestockingFieldsComponent {
  readonly controls = input.required<RestockingControls>();
  readonly layout = input.required<RestockingLayout>();
  readonly quantityMask = input.required<'integer' | 'number'>();

  protected readonly timings = ['Between guest stays', 'As soon as possible'].map((value) => ({
    value,
    viewValue: value,
  }));
  protected readonly rows = computed(() =>
    this.layout().map((row) =>
      (Object.keys(row) as (keyof RestockingControls)[]).map((name) => ({
        name,
        label: row[name],
        control: this.controls()[name],
        mask: this.maskOf(name),
      })),
    ),
  );

  private maskOf(name: keyof RestockingControls): string | null {
    if (name === 'restockingNotes' || name === 'whereToOrder') return null;
    return name === 'minRestockingPrice' || name === 'maxRestockingPrice'
      ? 'currencyMask'
      : this.quantityMask();
  }
}
