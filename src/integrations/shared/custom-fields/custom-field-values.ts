import { effect, inject, untracked } from '@angular/core';
import { FormControl, FormRecord } from '@angular/forms';
import { query } from '~/core/data/query';
import type { CustomValues } from '~/models/custom-values';
import type { CustomFieldModel } from '../custom-field';
import { IntegrationsService } from '../integrations-service';

/**
 * A record's custom fields while a page edits the record. `<app-custom-fields>` draws them:
 *
 *     protected readonly customFields = new CustomFieldValues('Address', () => this.property.data()?.custom_fields);
 *
 *     <app-custom-fields [values]="customFields" />
 *     await this.addresses.updateAddress({ custom_fields: this.customFields.changes() }, id);
 */
export class CustomFieldValues {
  private readonly integrations = inject(IntegrationsService);

  readonly definitions = query(() => this.integrations.customFields(this.model));
  readonly form = new FormRecord<FormControl<unknown>>({});

  /** `saved` returns undefined until the record is read. If the record is read again, the person's changes stay. */
  constructor(
    private readonly model: CustomFieldModel,
    saved: () => CustomValues | undefined,
  ) {
    effect(() => {
      const fields = this.definitions.data();
      const values = saved();
      if (!fields || !values) return;
      untracked(() => {
        for (const { field_key: key, default_value } of fields) {
          if (!this.form.contains(key)) this.form.addControl(key, new FormControl());
          const control = this.form.controls[key];
          if (control?.pristine) control.reset(values[key] ?? default_value ?? null);
        }
      });
    });
  }

  /** The values that the person has changed or emptied, by their keys. The record keeps all others. */
  changes(): CustomValues {
    const changed = (this.definitions.data() ?? []).flatMap(({ field_key: key, field_type }) => {
      const control = this.form.controls[key];
      if (!control?.dirty) return [];
      return [[key, field_type === 'integer' ? toNumber(control.value) : control.value]];
    });
    return Object.fromEntries(changed) as CustomValues;
  }
}

function toNumber(value: unknown): number | null {
  return value === '' || value === null ? null : Number(value);
}
