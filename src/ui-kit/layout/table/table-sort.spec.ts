import { sortRows } from './table-sort';

it.each([
  { values: [10, 9, null, 0], asc: [0, 9, 10, null], desc: [10, 9, 0, null] },
  { values: ['$100', '$45', '$7.50'], asc: ['$7.50', '$45', '$100'], desc: ['$100', '$45', '$7.50'] },
  {
    values: ['zoe', 'Élodie', '', 'ana'],
    asc: ['ana', 'Élodie', 'zoe', ''],
    desc: ['zoe', 'Élodie', 'ana', ''],
  },
])('orders $values', ({ values, asc, desc }) => {
  const rows = values.map((value) => ({ Cell: { value } }));
  const sorted = (direction: 'asc' | 'desc' | '') =>
    sortRows(rows, { active: 'Cell', direction }).map(({ Cell }) => Cell.value);
  expect([sorted('asc'), sorted('desc'), sorted('')]).toEqual([asc, desc, values]);
});
