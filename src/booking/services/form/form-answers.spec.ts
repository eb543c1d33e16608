import type { BookingFormInput } from '../booking-form-template';
import type { BookingFormAnswer } from '../booking-payloads';
import { buildBookingFormData, isFormValid, mergeFormData } from './form-answers';

const options = [
  { key: 'sink', label: 'Sink', value: 'The sink' },
  { key: 'other', label: 'Other', value: null },
];
const ask = (id: number, type: string, data: BookingFormInput['data'] = null): BookingFormInput => ({
  id,
  type,
  label: '',
  is_required: true,
  data,
});
const forms = [
  {
    id: 1,
    inputs: [
      ask(1, 'multiselect', { options }),
      ask(2, 'text'),
      ask(3, 'select', { options }),
      ask(4, 'file', { type: 'image' }),
      ask(5, 'files', { type: 'images' }),
    ],
  },
];
const complete: BookingFormAnswer[] = [
  { input_id: 2, value: 'Kitchen' },
  { input_id: 3, value: { other: 'A smell' } },
  { input_id: 4, value: '/a.png' },
  { input_id: 5, value: ['/b.png', '/c.png'] },
  { input_id: 1, value: [{ other: 'The tap' }, { sink: 'The sink' }] },
];
const stored = complete.map(({ input_id: id, value }) => ({ template_input: { id }, data: { value } }));

describe('the answers of a booking form', () => {
  it('come back whole from what was stored', () => {
    expect(buildBookingFormData(forms, mergeFormData(forms, stored, [])).input_answers).toEqual(complete);
  });

  it('read a stored bare key with its additional text', () => {
    const earlier = [{ template_input: { id: 3 }, data: { value: 'other' }, additional_text: 'A smell' }];
    expect(mergeFormData(forms, earlier, null)).toEqual([{ input_id: 3, value: { other: 'A smell' } }]);
  });

  it('replace the stored ones, without emptied answers and those of another service', () => {
    const own = [
      { input_id: 2, value: 'Bathroom' },
      { input_id: 5, value: [] },
      { input_id: 9, value: 'The pool is green' },
    ];
    const { input_answers } = buildBookingFormData(forms, mergeFormData(forms, stored, own));
    expect(input_answers.map(({ input_id }) => input_id)).toEqual([2, 3, 4, 1]);
    expect(input_answers[0]?.value).toBe('Bathroom');
  });

  it.each<[string, BookingFormAnswer[], boolean]>([
    ['all given', [], true],
    ['blanks for a text', [{ input_id: 2, value: '  ' }], false],
    ['an empty "Other"', [{ input_id: 3, value: { other: '' } }], false],
    ['an empty "Other" among ticks', [{ input_id: 1, value: [{ sink: 'The sink' }, { other: '' }] }], false],
    ['an option that is not offered', [{ input_id: 3, value: { tub: 'The tub' } }], false],
    ['the last tick removed', [{ input_id: 1, value: [] }], false],
    ['the picture removed', [{ input_id: 4, value: '' }], false],
  ])('are checked: %s', (_, own, isValid) => {
    expect(isFormValid(forms, mergeFormData(forms, stored, own))).toBe(isValid);
  });
});
