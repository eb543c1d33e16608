import type { ToDo } from '~/models/to-do-card';
import { previewsOf } from './to-do-previews';

it.each<[Partial<ToDo>, string[]]>([
  [{ note: 'x'.repeat(60) }, ['x'.repeat(60)]],
  [{ note: 'x'.repeat(61) }, [`${'x'.repeat(60)}...`]],
  [{ note: 'If **_broken_**:\n- call [us](https://example.com)' }, ['If broken: call us']],
  [
    {
      options: [
        { id: 1, name: 'Select', notes: 'Clean?', allowed_values: 'Yes,No' },
        { id: 2, name: '' },
        { id: 3, name: 'Count' },
      ],
    },
    ['Clean? - Select (Yes, No), Custom field +1 more'],
  ],
])('the row of a to-do previews %j', (toDo, lines) => {
  expect(previewsOf({ id: 1, title: 'Dust', ...toDo }).map(({ text }) => text)).toEqual(lines);
});
