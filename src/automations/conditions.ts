import { translate } from '~/core/translation/translation-service';
import { PLACEHOLDER, type PlaceholderChip } from './chip-text-area/placeholder-chip';
import { textOfStored } from './chip-text-area/stored-text';
import { isEmptyValue } from './step-inputs';
import type { FilterGroup, FilterOperator, FilterRule, InputOption, InputValues } from './workflow-catalogue';

/** A control of a rule. */
export interface RuleField {
  key: string;
  label: string;
  /** "select", "number", "text", "dateText", "date", "customDate" or "money". Another kind shows nothing. */
  kind: string;
  options?: InputOption[];
}

const FIELD: RuleField = { key: 'left_value', label: 'Choose Field', kind: 'select' };
const CONDITION: RuleField = { key: 'operator', label: 'Choose Condition', kind: 'select' };
const VALUE: RuleField = { key: 'right_value', label: 'Enter Value', kind: 'text' };
const BASIC_FIELDS = [FIELD, CONDITION, VALUE];

const KINDS_BY_MARK = { '(number)': 'number', '(text)': 'text', '(date)': 'customDate', '(money)': 'money' };

export function emptyRule(): FilterRule {
  return { left_value: '', operator: '', right_value: '' };
}

/** Undefined if the condition was never saved. */
export function filterGroupsOf(values: InputValues): FilterGroup[] | undefined {
  const groups = values['filter_groups'];
  return Array.isArray(groups) ? (groups as FilterGroup[]) : undefined;
}

/** Whether there is a rule, and each rule has everything that its operator needs. */
export function isCompleteCondition(
  groups: readonly FilterGroup[] = [],
  operators: readonly FilterOperator[],
): boolean {
  const isComplete = (rule: FilterRule) =>
    !!rule.left_value &&
    operators
      .find(({ operator_key }) => operator_key === rule.operator)
      ?.operator_inputs.every(({ key, required }) => !required || !isEmptyValue(rule[key]));
  const rules = groups.flat();
  return rules.length > 0 && rules.every(isComplete);
}

/** The header above the rule at this position, in English. */
export function ruleHeader(groupIndex: number, ruleIndex: number): string {
  if (ruleIndex) return 'And';
  return groupIndex ? 'Or continue if' : 'Only continue if';
}

/** The controls of a rule with this operator, or the basic three if the operator is unknown. */
export function fieldsOf(operator: FilterOperator | undefined): RuleField[] {
  if (!operator) return BASIC_FIELDS;
  const inputs = operator.operator_inputs;
  const basic = [FIELD, CONDITION, { ...VALUE, kind: valueKindOf(operator) }].filter(
    (field) => field === CONDITION || inputs.some(({ key }) => key === field.key),
  );
  const further = inputs
    .filter((input) => !BASIC_FIELDS.some(({ key }) => key === input.key))
    .map(({ key, label, type, form }) => ({
      key,
      label: (label || key).replace(/^./, (letter) => letter.toUpperCase()),
      kind: type,
      options: form?.options ?? [],
    }));
  return [...basic, ...further];
}

/** Gives a rule another operator. Its time zone stays, and so do values that mean the same with both. */
export function withOperator(
  rule: FilterRule,
  before: FilterOperator | undefined,
  operator: FilterOperator,
): FilterRule {
  const earlier = fieldsOf(before);
  const values = fieldsOf(operator).map(({ key, kind }): [string, unknown] => {
    const was = earlier.find((field) => field.key === key)?.kind ?? kind;
    const isNumberAndText =
      [was, kind].every((type) => type === 'number' || type === 'text') && !isNaN(Number(rule[key]));
    return [key, was === kind || isNumberAndText ? (rule[key] ?? '') : ''];
  });
  return {
    ...(rule.timezone && { timezone: rule.timezone }),
    ...Object.fromEntries(values),
    operator: operator.operator_key,
  } as FilterRule;
}

/** The parts of a rule as plain text, as far as it has them. */
export function ruleTexts(
  rule: FilterRule,
  operators: readonly FilterOperator[],
  chips: readonly PlaceholderChip[],
): string[] {
  const labelOf = (key: string) => chips.find(({ value }) => value === key)?.text ?? key;
  const operator = operators.find(({ operator_key }) => operator_key === rule.operator);
  const value = String(rule.right_value ?? '');
  const isMoney = /money/.test(rule.operator) || (operator && valueKindOf(operator) === 'money');
  const right =
    isMoney && value && !isNaN(Number(value))
      ? `$${Number(value) / 100}`
      : textOfStored(value).replace(PLACEHOLDER, labelOf);
  return [
    labelOf(rule.left_value),
    translate(operator?.operator_label ?? ''),
    right,
    rule.timezone ?? '',
  ].filter(Boolean);
}

function valueKindOf({ operator_key, operator_label }: FilterOperator): string {
  const marked = Object.entries(KINDS_BY_MARK).findLast(([mark]) =>
    operator_label.toLowerCase().includes(mark),
  );
  return marked?.[1] ?? (operator_key.includes('money') ? 'money' : 'text');
}
