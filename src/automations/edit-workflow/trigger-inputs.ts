import { translate } from '~/core/translation/translation-service';
import { indentedJson, textOfStored } from '../chip-text-area/stored-text';
import type { InputValues, WorkflowStepInput, WorkflowTriggerType } from '../workflow-catalogue';

const DEFAULTS: InputValues = {
  timezone: 'America/Los_Angeles',
  trigger_on_weekends: true,
  time_of_day: 12,
  day_of_the_week: 0,
  date_of_the_month: 1,
};

const ALL_LABELS: Record<string, string | undefined> = {
  Categories: 'Trigger on all categories',
  Addresses: 'Trigger on all properties',
  Address: 'Trigger on all properties',
  'Service Types': 'Trigger on all services',
  'Service Type': 'Trigger on all services',
  'Issue Type': 'Trigger on all issues',
  'Job State': 'Trigger on all job states',
  'Assigned to Concierge?': 'No filter',
  'Only trigger on scheduled or in progress jobs': 'No filter',
};

const TOKEN_ALPHABET = 'abcdefghijklmnopqrstuvwxyz0123456789';
const TOKEN_LENGTH = 24;

/**
 * The first values of a new trigger. Inputs that the former trigger had, too, keep their values, except for the token.
 */
export function startValuesOf(type: WorkflowTriggerType, before: InputValues = {}): InputValues {
  return Object.fromEntries(
    type.inputs.map(({ key }) => [
      key,
      key === 'token' ? newToken() : (before[key] ?? DEFAULTS[key] ?? null),
    ]),
  );
}

/** The stored form of what a field emits; undefined or null if the field is empty. Text areas emit markup. */
export function storedValueOf({ type, form }: WorkflowStepInput, entered: unknown): unknown {
  if (entered === '') return undefined;
  if (entered === null || (Array.isArray(entered) && entered.includes(''))) return null;
  if (form.type === 'number') return Number(entered);
  if (type !== 'json' || typeof entered !== 'string') return entered;
  const text = (form.type === 'textarea' ? textOfStored(entered) : entered).trim();
  return text ? (indentedJson(text, 0) ?? JSON.stringify(text)) : null;
}

/** The text to edit for a "json" value: indented JSON, or the text as typed if it was not JSON yet. */
export function typedJsonOf(stored: string): string {
  const json = indentedJson(stored);
  return json?.startsWith('"') ? (JSON.parse(json) as string) : (json ?? stored);
}

/** The label of the choice that filters nothing, translated. */
export function allLabelOf(label: string): string {
  const known = ALL_LABELS[label];
  return known ? translate(known) : translate('All {name}', { name: translate(label) });
}

export function someLabelOf(label: string): string {
  if (/address/i.test(label)) return translate('Trigger only on some properties');
  if (label === 'Categories') return translate('Trigger only on some categories');
  if (/state/i.test(label)) return translate('Trigger on specific states');
  if (/assigned to concierge\?/i.test(label)) return translate('Trigger only for concierge assigned or not');
  return translate('Trigger only on some {name}', { name: translate(label).toLowerCase() });
}

/** Random: only the token protects the workflow's public address. */
function newToken(): string {
  const numbers = crypto.getRandomValues(new Uint32Array(TOKEN_LENGTH));
  return Array.from(numbers, (number) => TOKEN_ALPHABET[number % TOKEN_ALPHABET.length]).join('');
}
