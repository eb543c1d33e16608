import type { ToDoOption } from '~/models/job-to-do-room';
import { AnswerField } from './to-do-form';

const upload = (_photo: unknown, position: number) => Promise.resolve(`/storage/new-${position}`);

it.each<[string, Omit<ToDoOption, 'id'>, string | string[]]>([
  ['a text that has only `value`', { name: 'Text Area', value: 'A charger' }, 'A charger'],
  ["the customer's before the pro's", { name: 'Count', value: '3', customer_value: '4' }, '4'],
  ['a video, which has no field', { name: 'Take Video', json_value: ['/storage/v'] }, ['/storage/v']],
  [
    'a box that is no longer allowed',
    { name: 'Checkbox(es)', allowed_values: ['A', 'B'], value: 'Old, B' },
    'B, Old',
  ],
  ['a photo field that never held one', { name: 'Take Photo' }, ''],
])('sends %s as it is stored', async (_case, option, value) => {
  expect(await new AnswerField({ id: 1, ...option }).value(upload)).toEqual(value);
});

it('uploads only the new photos, and keeps their order', async () => {
  const field = new AnswerField({ id: 1, name: 'Take Photos', json_value: ['/storage/a', '/storage/b'] });
  field.photos.update((photos) => [...photos.slice(1), { url: 'data:image/jpeg;base64,AA' }]);
  expect(await field.value(upload)).toEqual(['/storage/b', '/storage/new-1']);
});
