/*
 * Builds the form for a private pro's contact details and reads it back as a `ProContact`.
 */
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import type { ProContact } from '../pro-records';

/**
 * `nonNullable` makes a reset return to an empty string instead of null, so `contactOf` can trim
 * without a check.
 */
const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** The controls of `app-new-pro-fields`. Inside a larger form, disable the group while its fields are hidden. */
export const proContactForm = () =>
  new FormGroup({
    name: text(Validators.required, CustomValidators.notBlank),
    email: text(Validators.required, CustomValidators.validateEmail),
    phone: text(Validators.minLength(10)),
  });

export type ProContactForm = ReturnType<typeof proContactForm>;

export function contactOf(form: ProContactForm): ProContact {
  // `getRawValue` includes disabled controls, which `value` would leave out.
  const { name, email, phone } = form.getRawValue();
  // An empty phone becomes null, and `ProAddition` then leaves it out when it creates the pro.
  return { name: name.trim(), email: email.trim(), phone: phone || null };
}
