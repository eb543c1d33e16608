import { describe, expect, it } from 'vitest';
import { fieldsOf, isCompleteCondition, ruleTexts, withOperator } from './conditions';
import type { FilterOperator } from './workflow-catalogue';

const operator = (operator_key: string, operator_label: string, ...keys: string[]): FilterOperator => ({
  operator_key,
  operator_label,
  operator_inputs: ['left_value', 'operator', ...keys].map((key) => ({
    key,
    type: 'select',
    required: true,
  })),
});
const contains = operator('text_contains', 'Contains (Text)', 'right_value');
const above = operator('number_above', 'Above (number)', 'right_value');
const costs = operator('money_above', 'Above (money)', 'right_value');
const after = operator('date_after', 'After (date)', 'right_value', 'unit');
const exists = operator('exists', 'Exists');

describe('a rule of a condition', () => {
  it("has the operator's further inputs after the basic fields", () => {
    expect(fieldsOf(after).map(({ label, kind }) => `${label}: ${kind}`)).toEqual([
      'Choose Field: select',
      'Choose Condition: select',
      'Enter Value: customDate',
      'Unit: select',
    ]);
  });

  it.each([
    [undefined, false],
    [[[]], false],
    [[[{ left_value: '', operator: 'exists' }]], false],
    [[[{ left_value: '{{1.a}}', operator: 'number_above', right_value: '' }]], false],
    [[[{ left_value: '{{1.a}}', operator: 'exists' }], [{ left_value: '{{1.a}}', operator: '' }]], false],
    [[[{ left_value: '{{1.a}}', operator: 'exists' }]], true],
  ])('%j makes a complete condition: %s', (groups, isComplete) => {
    expect(isCompleteCondition(groups, [above, exists])).toBe(isComplete);
  });

  it.each([
    [contains, '2', above, { right_value: '2' }],
    [contains, 'two', above, { right_value: '' }],
    [above, '12', costs, { right_value: '' }],
    [contains, 'today', after, { right_value: '', unit: '' }],
    [contains, 'a', exists, {}],
  ])('keeps only values that mean the same with the new operator (%#)', (before, value, next, rest) => {
    const kept = { left_value: '{{1.a}}', timezone: 'UTC' };
    const rule = { ...kept, operator: before.operator_key, right_value: value };
    expect(withOperator(rule, before, next)).toEqual({ ...kept, operator: next.operator_key, ...rest });
  });

  it.each([
    ['money_above', '1250', ['Total', 'Above (money)', '$12.5']],
    ['money_above', '', ['Total', 'Above (money)']],
    ['text_contains', '$5 &amp; {{1.a}} {{2.b}}', ['Total', 'Contains (Text)', '$5 & Total {{2.b}}']],
    ['gone', 0, ['Total', '0']],
  ])('shows the operator "%s" with the value "%s" as text', (key, right_value, texts) => {
    const rule = { left_value: '{{1.a}}', operator: key, right_value };
    expect(ruleTexts(rule, [contains, costs], [{ text: 'Total', value: '{{1.a}}' }])).toEqual(texts);
  });
});
