import { type AbstractControl, FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { environment } from '~/core/environment/environment';
import { CustomValidators } from '~/core/forms/custom-validators';
import { type ProContactForm, contactOf, proContactForm } from '~/pros/shared/new-pro/pro-contact-form';
import type { NewPro } from '~/pros/shared/pro-records';

const ids = (rule: ValidatorFn) => new FormControl<number[]>([], { nonNullable: true, validators: rule });

const requiredWhereShown = (control: AbstractControl) =>
  control.parent?.get('whereToAdd')?.value === 'select' ? Validators.required(control) : null;

const hasPhone = ({ phone }: ProContactForm['controls']) => phone.value !== '' && phone.valid;

/** With a phone alone as well. */
function contactForm(): ProContactForm {
  const form = proContactForm();
  const { email, phone } = form.controls;
  email.setValidators((control) =>
    control.value || !hasPhone(form.controls)
      ? (Validators.required(control) ?? CustomValidators.validateEmail(control))
      : null,
  );
  // The group follows by itself. Told here, it would lose that it is being disabled.
  phone.statusChanges.subscribe(() => email.updateValueAndValidity({ onlySelf: true }));
  return form;
}

/** One pro of the form: who they are, what they do, and at which properties. */
export const proEntry = () =>
  new FormGroup({
    contact: contactForm(),
    serviceCategories: ids(Validators.required),
    whereToAdd: new FormControl<'all' | 'select'>('all', { nonNullable: true }),
    propertiesToAdd: ids(requiredWhereShown),
  });

export type ProEntry = ReturnType<typeof proEntry>;

/** An entry as it outlives a reload. */
export const keptOf = (entry: ProEntry) => ({ ...entry.getRawValue(), isSent: entry.disabled });

export type KeptEntry = ReturnType<typeof keptOf>;

/** Whether the person has begun to enter somebody. */
export function isFilled(entry: ProEntry): boolean {
  const { contact, serviceCategories, propertiesToAdd } = entry.getRawValue();
  return (
    Object.values(contact).some((text) => text.trim()) ||
    serviceCategories.length > 0 ||
    propertiesToAdd.length > 0
  );
}

/** A phone is enough for the person, but the back end needs an address: the entry gets one that is nobody's. */
export function completeEmail({ controls }: ProEntry): void {
  const { email } = controls.contact.controls;
  const ending = `@${environment.guest_email_domain}`;
  const isReachable = hasPhone(controls.contact.controls);
  if (!isReachable && email.value.endsWith(ending)) email.setValue('');
  if (isReachable && !email.value.trim()) email.setValue(`${Math.floor(Math.random() * 1e12)}${ending}`);
}

export function newProOf(entry: ProEntry, allProperties: number[]): NewPro {
  const { whereToAdd, propertiesToAdd, serviceCategories } = entry.getRawValue();
  const { name, email, phone } = contactOf(entry.controls.contact);
  return {
    name,
    email,
    ...(phone && { phone }),
    add_to_address_homekeeper_list: {
      address_ids: whereToAdd === 'all' ? allProperties : propertiesToAdd,
      service_type_ids: serviceCategories,
    },
  };
}
