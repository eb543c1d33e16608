import type { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import { Validators } from '@angular/forms';
import { minutesOf } from '../format/times';

const ATOM = "[a-z0-9!#$%&'*+/=?^_`{|}~-]+";
const QUOTED = '"(?:[!#-\\[\\]-~]|\\\\[ -~])*"';
const LABEL = '[a-z0-9](?:[a-z0-9-]*[a-z0-9])?';
const OCTET = '(?:25[0-5]|2[0-4]\\d|[01]?\\d?\\d)';
const EMAIL = new RegExp(
  `^(?:${ATOM}(?:\\.${ATOM})*|${QUOTED})@(?:(?:${LABEL}\\.)+${LABEL}|\\[(?:${OCTET}\\.){3}${OCTET}\\])$`,
  'i',
);

const RANGE_ERRORS = ['invalidStartTime', 'invalidEndTime', 'invalidTimeRange', 'intervalError'];

/** Form rules beside those of `Validators`. Empty fields pass, unless a rule refuses them. */
export const CustomValidators = {
  /** For a group: both fields must hold the same text. */
  validateEqual:
    (first: string, second: string): ValidatorFn =>
    (group) =>
      group.get(first)?.value === group.get(second)?.value ? null : { mismatchedPasswords: true },

  validateEmail: ({ value }: AbstractControl): ValidationErrors | null =>
    !value || EMAIL.test(String(value)) ? null : { validateEmail: { valid: false } },

  notBlank: Validators.pattern(/\S/),

  /** Refuses a name of less than two characters, even an empty one. Blanks around it do not count. */
  validateName: ({ value }: AbstractControl<string | null>): ValidationErrors | null =>
    (value ?? '').trim().length < 2 ? { validateName: true } : null,

  /** Five digits. Refuses an empty field. */
  buildZipcodeValidation: (): ValidatorFn =>
    Validators.compose([
      Validators.required,
      Validators.minLength(5),
      Validators.maxLength(5),
      Validators.pattern(/^\d*$/),
    ]) as ValidatorFn,

  /** An absolute web or file-transfer address. */
  validateUrl: ({ value }: AbstractControl): ValidationErrors | null =>
    !value || isWebAddress(String(value)) ? null : { valid: false },

  /**
   * For each group {`start_time`, `end_time`} ("HH:mm") in the form's list `ranges`: the range begins after the one
   * before has ended, and lasts `minimum` minutes at least. The fields get the errors. A change of one range can put
   * its neighbours right, so all are checked each time.
   */
  timeRangesValidation:
    (ranges: readonly AbstractControl[], minimum = 30): ValidatorFn =>
    (group) => {
      for (const range of new Set([...ranges, group])) checkRange(range, ranges, minimum);
      return null;
    },
};

function isWebAddress(text: string): boolean {
  try {
    return ['http:', 'https:', 'ftp:'].includes(new URL(text).protocol);
  } catch {
    return false;
  }
}

function checkRange(range: AbstractControl, ranges: readonly AbstractControl[], minimum: number): void {
  const position = ranges.indexOf(range);
  const [start, end] = [timeOf(range, 'start_time'), timeOf(range, 'end_time')];
  const previousEnd = timeOf(ranges[position - 1], 'end_time');
  const nextStart = position < 0 ? '' : timeOf(ranges[position + 1], 'start_time');

  // Times are "HH:mm" and can be compared as texts. Empty times are left to "required".
  const invalidStartTime = Boolean(start && previousEnd && start <= previousEnd);
  const invalidEndTime = Boolean(end && nextStart && end >= nextStart);
  const invalidTimeRange = Boolean(start && end && start >= end);
  const intervalError = Boolean(
    start && end && !invalidTimeRange && minutesOf(end) - minutesOf(start) < minimum,
  );
  setRangeErrors(range.get('start_time'), { invalidStartTime, invalidTimeRange });
  setRangeErrors(range.get('end_time'), { invalidEndTime, invalidTimeRange, intervalError });
}

function timeOf(range: AbstractControl | undefined, field: string): string {
  return (range?.get(field)?.value as string | null | undefined) ?? '';
}

/** Replaces the errors of this rule and leaves those of others ("required"). */
function setRangeErrors(field: AbstractControl | null, found: Record<string, boolean>): void {
  const before = Object.entries(field?.errors ?? {});
  const others = before.filter(([key]) => !RANGE_ERRORS.includes(key));
  const errors = [...others, ...Object.entries(found).filter(([, wrong]) => wrong)];
  if (errors.length === others.length && others.length === before.length) return;
  field?.setErrors(errors.length ? Object.fromEntries(errors) : null);
}
