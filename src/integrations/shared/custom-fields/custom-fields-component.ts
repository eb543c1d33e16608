import { Component, input } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import type { CustomFieldValues } from './custom-field-values';

/** The card of a `CustomFieldValues`. Empty if the account has no custom fields. */
@Component({
  selector: 'app-custom-fields',
  imports: [CardComponent, InputComponent, LoadErrorComponent, RowComponent, TextComponent, ToggleComponent],
  template: `
    @if (values().definitions.data()?.length) {
      <vesk-card>
        <vesk-row class="card-header"><vesk-text header="Custom Fields" /></vesk-row>
        <div class="fields">
          @for (field of values().definitions.data(); track field.id) {
            @let control = values().form.controls[field.field_key];
            @switch (field.field_type) {
              @case ('boolean') {
                <vesk-row alignLastItemRight>
                  <vesk-text [body]="field.field_name" [translate]="false" />
                  <vesk-toggle
                    [label]="field.field_name"
                    [toggled]="control?.value === true"
                    (toggleChanged)="change(control, $event)"
                  />
                </vesk-row>
              }
              @case ('integer') {
                <vesk-input
                  icon="assets/svg/calculator.svg"
                  mask="number"
                  [label]="field.field_name"
                  [form]="control"
                />
              }
              @default {
                <vesk-input icon="assets/svg/create.svg" [label]="field.field_name" [form]="control" />
              }
            }
          }
        </div>
      </vesk-card>
    }
    <vesk-load-error noLoader [query]="values().definitions" />
  `,
})
export class CustomFieldsComponent {
  readonly values = input.required<CustomFieldValues>();

  protected change(control: AbstractControl | undefined, value: boolean): void {
    control?.setValue(value);
    control?.markAsDirty();
  }
}
