import { expect, it } from 'vitest';
import type { WorkflowTriggerType } from '../workflow-catalogue';
import { startValuesOf, storedValueOf, typedJsonOf } from './trigger-inputs';

const input = (key: string, form: string, type = 'string') => ({
  key,
  type,
  required: false,
  form: { label: key, type: form },
});

it.each([
  ['number', 'integer', '15', 15],
  ['number', 'integer', '', undefined],
  ['select', 'boolean', false, false],
  ['multi_select', 'array', [4, ''], null],
  ['textarea', 'json', '{<br>  "a": "B &amp; <b>B</b>"<br>}', '{"a":"B & B"}'],
  ['textarea', 'json', 'no &lt;json&gt;', '"no <json>"'],
  ['textarea', 'string', 'a &amp;<br>b', 'a &amp;<br>b'],
])('stores what a %s field of the type %s emits: %j', (form, type, entered, stored) => {
  expect(storedValueOf(input('key', form, type), entered)).toEqual(stored);
});

it.each(['{"half": "typed', '{\n  "id": 1234567890123456789,\n  "b7": [\n    -1.50,\n    "\\" 2"\n  ]\n}'])(
  'shows JSON again as it was typed: %j',
  (typed) => {
    expect(typedJsonOf(storedValueOf(input('key', 'text', 'json'), typed) as string)).toBe(typed);
  },
);

it('starts another trigger with the values that both share, and never with the old token', () => {
  const inputs = ['address_ids', 'time_of_day', 'trigger_on_weekends', 'text', 'token'].map((key) =>
    input(key, 'text'),
  );
  const before = { address_ids: [4], trigger_on_weekends: false, token: 'abcde', other: 1 };
  expect(startValuesOf({ inputs } as WorkflowTriggerType, before)).toEqual({
    address_ids: [4],
    time_of_day: 12,
    trigger_on_weekends: false,
    text: null,
    token: expect.stringMatching(/^[a-z0-9]{24}$/),
  });
});
