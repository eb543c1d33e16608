import type { WorkflowStepInputData } from '../workflow-catalogue';
import { actionViewValue, triggerViewValue } from './published-values';

const dataFor = (input_key: string): WorkflowStepInputData[] => [
  {
    input_key,
    input_options: [
      { value: 1, label: 'Elm <House>' },
      { value: 2, label: 'Oak House' },
    ],
    input_default_value: '',
    input_hint: '',
  },
];

it.each([
  ['address_ids', 'Addresses', undefined, 'All Property'],
  ['address_ids', 'Addresses', [], 'All Property'],
  ['address_ids', 'Addresses', [2, 9, '1'], 'Oak House, Elm <House>'],
  ['address_ids', 'Addresses', [9], 'Selected items'],
  ['issue_report_type_id', 'Issue Type', 2, 'Oak House'],
  ['time_of_day', 'Hour', 0, '0'],
  ['assigned_to_concierge', 'Assigned to Concierge?', true, 'Assigned to Concierge'],
  ['assigned_to_concierge', 'Assigned to Concierge?', false, 'Not Assigned to Concierge'],
  ['assigned_to_concierge', 'Assigned to Concierge?', '', 'No filter'],
])('the filter %s (%s) with %j reads "%s"', (key, label, value, text) => {
  const input = { key, type: 'string', required: false, form: { label, type: 'select' } };
  expect(triggerViewValue(input, value, dataFor(key))).toBe(text);
});

it.each([
  ['guest_reservation_source_id', 1, 'Elm &lt;House&gt;'],
  ['entity_type_id', 9, '9'],
  ['address_id', '2', 'Oak House'],
  ['due_in_days', 3, '3'],
  ['body', '<b>Hi</b>', '<b>Hi</b>'],
  ['body', null, ''],
  ['tags', [8, 9], '[8,9]'],
  ['urgent', false, 'false'],
])("an action's %s with %j is the markup %j", (key, value, markup) => {
  expect(actionViewValue(key, { [key]: value }, dataFor(key))).toBe(markup);
});
