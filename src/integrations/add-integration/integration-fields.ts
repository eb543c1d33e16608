import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import type { IntegrationFormat } from '../shared/reservation-source';
import { VENDORS } from '../vendors';

const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** The fields for all ways to connect. Fields that the chosen way does not need are disabled, and so never invalid. */
export function integrationFields() {
  return new FormGroup({
    apiKey: text(Validators.required),
    accountId: text(Validators.required),
    baseURL: text(Validators.required),
    importUrl: text(Validators.required, CustomValidators.validateUrl),
    addressId: new FormControl<number | null>(null, Validators.required),
    conciergeLogin: text(Validators.required),
    conciergePassword: text(Validators.required),
    conciergeNotes: text(),
    phone: text(Validators.required),
  });
}

export function fieldsAskedFor(vendor: string, option: IntegrationFormat): string[] {
  if (option === 'icalendar') return ['importUrl', 'addressId'];
  if (option === 'concierge_integration') return ['conciergeLogin', 'conciergePassword', 'conciergeNotes'];
  return option === 'api' ? Object.keys(VENDORS[vendor]?.fields ?? {}) : [];
}
