import { translate } from '~/core/translation/translation-service';
import { formatSourceDataValue } from '~/core/util/format-source-data-value';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { textOfStored } from '../chip-text-area/stored-text';
import {
  ENTITY_KEY,
  getFilterNameInSingular,
  isEmptyValue,
  itemsOf,
  optionsOf,
  optionWith,
  SOURCE_KEY,
} from '../step-inputs';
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
  if (!Array.isArray(value)) return formatSourceDataValue(value);
  const chosen = value.flatMap((one) => optionWith(optionsOf(inputData, key), one) ?? []);
  const names = itemsOf(chosen, key).map(({ viewValue, isName }) =>
    isName ? viewValue : translate(viewValue),
  );
  return names.join(', ') || translate('Selected items');
}

/** The value of an action's input as markup for a chip box. Source and entity type show by their names. */
export function actionViewValue(
  key: string,
  values: InputValues,
  inputData: readonly WorkflowStepInputData[],
): string {
  const value = values[key];
  if (isEmptyValue(value)) return '';
  const option = [SOURCE_KEY, ENTITY_KEY].includes(key) && optionWith(optionsOf(inputData, key), value);
  if (option) return escapeHtml(option.label);
  return typeof value === 'string' ? value : escapeHtml(formatSourceDataValue(value));
}
