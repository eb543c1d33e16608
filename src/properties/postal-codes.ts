import { Validators, type ValidatorFn } from '@angular/forms';
import type { InputMask } from '~/ui-kit/elements/input/input-mask';

export interface PostalCodeRule {
  validator: ValidatorFn;
  mask: InputMask | null;
}

const ANY: PostalCodeRule = { validator: Validators.required, mask: null };
const RULES: Record<string, PostalCodeRule> = {
  US: rule(/^\d{5}$/, { mask: '00000' }),
  // The blank stands in different places there.
  GB: rule(/^[a-z\d ]{6,8}$/i, { maxLength: 8 }),
  CA: rule(/^[a-z\d ]{7}$/i, { mask: '*** ***' }),
  AU: rule(/^\d{4}$/, { mask: '0000' }),
};

/** What a postal code looks like in the country with this two-letter code. */
export function postalCodeRule(countryCode: string): PostalCodeRule {
  return RULES[countryCode] ?? ANY;
}

/** Only there must a place have a state and a postal code. */
export function checkIfContryCodeIsUs(countryCode: string): boolean {
  return countryCode === 'US' || countryCode === 'USA';
}

function rule(pattern: RegExp, mask: InputMask): PostalCodeRule {
  const validator: ValidatorFn = (control) =>
    Validators.required(control) ?? Validators.pattern(pattern)(control);
  return { validator, mask };
}
