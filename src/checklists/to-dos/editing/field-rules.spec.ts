import type { ToDoOption } from '~/models/job-to-do-room';
import { fieldOf } from '../../to-do-fields';
import { type EditedField, fieldBodies, fieldsOnto, fieldsProblem } from './field-rules';

const field = (values: Partial<EditedField>): EditedField => ({
  type: '',
  label: '',
  required: true,
  choices: [],
  stored: null,
  ...values,
});
const opened = (stored: ToDoOption, changes: Partial<EditedField> = {}) =>
  field({ ...fieldOf(stored), stored, ...changes });
const old: ToDoOption = { id: 7, name: 'Select', notes: '', required: false, allowed_values: ['Only'] };

describe('the custom fields of a to-do', () => {
  it.each<[EditedField, string | null]>([
    [field({}), null],
    [field({ label: 'Why?' }), 'Please select a field type for the custom field'],
    [field({ type: 'Text Area', label: ' ' }), 'no label'],
    [
      field({ type: 'Select', label: 'A', choices: ['Yes', ' '] }),
      'Please add at least 2 options for the custom field',
    ],
    [
      field({ type: 'Checkbox(es)', label: 'A', choices: ['', ''] }),
      'Please add at least 1 option for the custom field',
    ],
    [
      field({ type: 'Checkbox(es)', label: 'A', choices: ['a, b'] }),
      'Please remove any commas from the option label.',
    ],
    [opened(old), null],
    [opened(old, { required: true }), 'no label'],
  ])('are checked: %j', (one, problem) => expect(fieldsProblem([one], 'no label')).toBe(problem));

  it('go out without blank options, and untouched ones as they came', () => {
    const added = field({ type: 'Select', label: ' Clean? ', choices: ['Yes', ' ', 'No '] });
    expect(fieldBodies([opened(old), added], [{ id: 3, name: 'Select' }])).toEqual([
      { id: 3, notes: '', required: false, allowed_values: 'Only' },
      { id: 3, notes: 'Clean?', required: true, allowed_values: 'Yes, No' },
    ]);
  });

  it('are merged with what others have changed since', () => {
    const option = (id: number, notes: string): ToDoOption => ({ id, name: 'Text Area', notes });
    const known = ['Kept', 'Renamed', 'Removed', 'Theirs'].map((label, id) => opened(option(id, label)));
    const own = [
      known[0]!,
      { ...known[1]!, label: 'Mine' },
      known[3]!,
      field({ type: 'Text Area', label: 'New' }),
    ];
    // Every write gives all fields new ids.
    const now = ['Added', 'Kept', 'Renamed', 'Removed', 'Theirs, changed'].map((label, id) =>
      option(id, label),
    );
    expect(fieldsOnto(now, known, own).map(({ label }) => label)).toEqual([
      'Added',
      'Kept',
      'Mine',
      'Theirs, changed',
      'New',
    ]);
  });
});
