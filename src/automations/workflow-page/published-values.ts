import { translate } from '~/core/translation/translation-service';
import { formatSourceDataValue } from '~/core/util/format-source-data-value';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { textOfStored } from '../chip-text-area/stored-text';
import { getFilterNameInSingular, isEmptyValue, itemsOf, optionsOf, optionWith } from '../step-inputs';
import type { InputValues, WorkflowStepInput, WorkflowStepInputData } from '../workflow-catalogue';

/** What a trigger's filter lets through, as plain text. */
export function triggerViewValue(
  { key, type, form }: WorkflowStepInput,
  value: unknown,
  inputData: readonly WorkflowStepInputData[],
): string {
  if (key === 'assigned_to_concierge') {
    if (typeof value !== 'boolean') return translate('No filter');
    return value ? translate('Assigned to Concierge') : translate('Not Assigned to Concierge');
  }
  if (isEmptyValue(value)) return translate('All {name}', { name: getFilterNameInSingular(form.label) });
  if (form.type === 'textarea' && type !== 'json' && typeof value === 'string') return textOfStored(value);
  const names = namesOf(key, value, inputData);
  return names || (Array.isArray(value) ? translate('Selected items') : formatSourceDataValue(value));
}

/** The value of an action's input as markup for a chip box. */
export function actionViewValue(
  key: string,
  values: InputValues,
  inputData: readonly WorkflowStepInputData[],
): string {
  const value = values[key];
  if (isEmptyValue(value)) return '';
  const names = namesOf(key, value, inputData);
  return !names && typeof value === 'string' ? value : escapeHtml(names || formatSourceDataValue(value));
}

/** The names of the chosen options. Empty if the value is none of the input's options. */
function namesOf(key: string, value: unknown, inputData: readonly WorkflowStepInputData[]): string {
  const chosen = [value].flat().flatMap((entry) => optionWith(optionsOf(inputData, key), entry) ?? []);
  return itemsOf(chosen, key)
    .map(({ viewValue, isName }) => (isName ? viewValue : translate(viewValue)))
    .join(', ');
}
