import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';
import type { ChosenValues } from './shared/workflows-provider';
import type {
  FilterOperator,
  InputOption,
  InputValues,
  WorkflowStepInput,
  WorkflowStepInputData,
} from './workflow-catalogue';

export const SOURCE_KEY = 'guest_reservation_source_id';
export const ENTITY_KEY = 'entity_type_id';
/** The choice that opens the page for a new source. */
export const ADD_INTEGRATION = 'add_integration';

const SINGULARS: Record<string, string | undefined> = {
  Categories: 'Category',
  Addresses: 'Property',
  Address: 'Property',
  'Service Types': 'Service',
  'Service Type': 'Service',
  'Issue Type': 'Maintenance Task',
  'Assigned to Concierge?': 'Concierge',
};

/** The name of a trigger's filter, translated: "Property" for the label "Addresses". */
export function getFilterNameInSingular(label: string): string {
  return translate(SINGULARS[label] ?? label);
}

export function filterTitleOf(label: string): string {
  return translate('{name} Filter:', { name: getFilterNameInSingular(label) });
}

export function isEmptyValue(value: unknown): boolean {
  return (value ?? '') === '' || (Array.isArray(value) && !value.length);
}

/** Only the hour of the day has limits. The back end would refuse other hours when the workflow is published. */
export function isWithinBounds(key: string, value: unknown): boolean {
  const number = Number(value);
  return key !== 'time_of_day' || (Number.isInteger(number) && number >= 0 && number <= 23);
}

/** Whether a trigger's input is chosen from options, which are in its input data. */
export function isTriggerChoice({ key, form }: WorkflowStepInput): boolean {
  return form.type === 'select' || form.type === 'multi_select' || key === 'assigned_to_concierge';
}

export function dataOf(inputData: readonly WorkflowStepInputData[], key: string) {
  return inputData.find(({ input_key }) => input_key === key);
}

export function optionsOf(inputData: readonly WorkflowStepInputData[], key: string): InputOption[] {
  return (dataOf(inputData, key)?.input_options ?? []).filter((option) => 'value' in option);
}

export function operatorsOf(inputData: readonly WorkflowStepInputData[]): FilterOperator[] {
  return inputData.flatMap((data) => data.input_options ?? []).filter((option) => 'operator_key' in option);
}

/** Finds the option as text: a stored id may be a number or its text. */
export function optionWith(options: readonly InputOption[], value: unknown): InputOption | undefined {
  return options.find((option) => String(option.value) === String(value));
}

/** The source and entity type for reading a saved action's input data again. Null if the action has none. */
export function chosenEntityOf(
  values: InputValues,
  inputData: readonly WorkflowStepInputData[],
): ChosenValues | null {
  const { [SOURCE_KEY]: source, [ENTITY_KEY]: entity } = values as ChosenValues;
  if (!dataOf(inputData, ENTITY_KEY) || source === ADD_INTEGRATION) return null;
  return isEmptyValue(source) || isEmptyValue(entity) ? null : { [SOURCE_KEY]: source, [ENTITY_KEY]: entity };
}

export function attachmentsOf(values: InputValues): string[] {
  const attachments = values['attachments'];
  return Array.isArray(attachments) ? (attachments as string[]) : [];
}

/** The options of the input with this key. The names of properties and sources are not translated. */
export function itemsOf(options: readonly InputOption[], key: string): SelectItem[] {
  const areNames = key.startsWith('address') || key === SOURCE_KEY;
  return options.map(({ value, label }) => ({
    value,
    viewValue: label,
    isName: areNames && value !== ADD_INTEGRATION,
  }));
}

/** A stored value for a text box. */
export function textOfValue(value: unknown): string {
  if (typeof value === 'string') return value;
  return isEmptyValue(value) ? '' : JSON.stringify(value);
}
