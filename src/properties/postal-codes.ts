import { Validators, type ValidatorFn } from '@angular/forms';
import type { InputMask } from '~/ui-kit/elements/input/input-mask';

export interface PostalCodeRule {
  validator: ValidatorFn;
  mask: InputMask | null;
}

const ANY: PostalCodeRule = { validator: Validators.required, mask: null };
const RULES: Record<string, PostalCodeRule> = {
  US: rule(/^\d{5}$/, { mask: '00000' }),
  // British codes have their blank in different places.
  GB: rule(/^[a-z\d ]{6,8}$/i, { maxLength: 8 }),
  CA: rule(/^[a-z\d ]{7}$/i, { mask: '*** ***' }),
  AU: rule(/^\d{4}$/, { mask: '0000' }),
};

/** How many digits codes have in countries where they may begin with a zero. */
const DIGITS: Partial<Record<string, number>> = { US: 5, AU: 4, DE: 5, ES: 5, FR: 5, IT: 5, MX: 5 };

/** What a postal code looks like in the country with this two-letter code. */
export function postalCodeRule(countryCode: string): PostalCodeRule {
  return RULES[countryCode] ?? ANY;
}

/** Puts back the zeros in front that spreadsheets drop: in Boston, "2134" means "02134". */
export function withLeadingZeros(code: string, countryCode: string): string {
  return /^\d{3,}$/.test(code) ? code.padStart(DIGITS[countryCode] ?? 0, '0') : code;
}

/** Only in the US must a found address name its state and postal code. */
export function checkIfContryCodeIsUs(countryCode: string): boolean {
  return countryCode === 'US' || countryCode === 'USA';
}

function rule(pattern: RegExp, mask: InputMask): PostalCodeRule {
  const validator: ValidatorFn = (control) =>
    Validators.required(control) ?? Validators.pattern(pattern)(control);
  return { validator, mask };
}
