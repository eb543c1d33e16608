import { type AbstractControl, FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { environment } from '~/core/environment/environment';
import { CustomValidators } from '~/core/forms/custom-validators';
import { type ProContactForm, contactOf, proContactForm } from '~/pros/shared/new-pro/pro-contact-form';
import type { NewPro } from '~/pros/shared/pro-records';

const ids = (rule: ValidatorFn) => new FormControl<number[]>([], { nonNullable: true, validators: rule });

const requiredWhereShown = (control: AbstractControl) =>
  control.parent?.get('whereToAdd')?.value === 'select' ? Validators.required(control) : null;

const hasPhone = ({ phone }: ProContactForm['controls']) => phone.value !== '' && phone.valid;

/** A phone number is enough. Without one, the email is required. */
function contactForm(): ProContactForm {
  const form = proContactForm();
  const { email, phone } = form.controls;
  email.setValidators((control) =>
    control.value || !hasPhone(form.controls)
      ? (Validators.required(control) ?? CustomValidators.validateEmail(control))
      : null,
  );
  // Updates only the email: updating the group, too, could keep it enabled while it is being disabled.
  phone.statusChanges.subscribe(() => email.updateValueAndValidity({ onlySelf: true }));
  return form;
}

/** The entry for a pro: who they are, what they do, and at which properties. */
export const proEntry = () =>
  new FormGroup({
    contact: contactForm(),
    serviceCategories: ids(Validators.required),
    whereToAdd: new FormControl<'all' | 'select'>('all', { nonNullable: true }),
    propertiesToAdd: ids(requiredWhereShown),
  });

export type ProEntry = ReturnType<typeof proEntry>;

/** The entry as it is kept over a reload. */
export const keptOf = (entry: ProEntry) => ({ ...entry.getRawValue(), isSent: entry.disabled });

export type KeptEntry = ReturnType<typeof keptOf>;

/** Whether the person has begun to fill in the entry. */
export function isFilled(entry: ProEntry): boolean {
  const { contact, serviceCategories, propertiesToAdd } = entry.getRawValue();
  return (
    Object.values(contact).some((text) => text.trim()) ||
    serviceCategories.length > 0 ||
    propertiesToAdd.length > 0
  );
}

/** The back end needs an e-mail address, so an entry with only a phone number gets one that belongs to nobody. */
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
