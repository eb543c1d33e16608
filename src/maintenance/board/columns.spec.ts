import type { IssueReport, IssueStatus } from '~/models/issue-report';
import { columnsOf, dropOf, orderOfDrop, withDrop } from './columns';

const task = (id: number, status: string, display_order: number, archived_at: string | null = null) =>
  ({ id, status, display_order, archived_at }) as IssueReport;

const columns = columnsOf([
  task(3, 'reported', 3),
  task(1, 'reported', 1),
  task(2, 'reported', 2),
  task(4, 'in_progress', 5),
  task(5, 'in_progress', 7),
  task(6, 'approved', 0),
  task(7, 'done', 1, '2025-01-01'),
  task(8, 'unheard_of', 1),
]);

type Neighbours = Partial<Record<'steps' | 'above' | 'below', number>>;

it.each<[string, number, IssueStatus, Neighbours, number | null, number[]]>([
  ['to the top', 3, 'reported', { steps: -2, below: 1 }, 0, [3, 1, 2]],
  ['to the bottom', 1, 'reported', { steps: 2, above: 3 }, 4, [2, 3, 1]],
  ['up, past a hidden card', 3, 'reported', { steps: -1, below: 1 }, 0, [3, 1, 2]],
  ['where it was, above a hidden card', 1, 'reported', { steps: 0, below: 3 }, 2, [1, 2, 3]],
  ['across, between two', 2, 'in_progress', { above: 4, below: 5 }, 7, [4, 2, 5]],
  ['across, to the end', 2, 'in_progress', { above: 5 }, 8, [4, 5, 2]],
  ['across, before a card that has gone', 2, 'in_progress', { below: 99 }, 8, [4, 5, 2]],
  ['before the number 0', 2, 'approved', { below: 6 }, 0, [2, 6]],
  ['into an empty column', 2, 'done', {}, null, [2]],
])('a drop %s', (_, item, to, { steps, above, below }, order, ids) => {
  const drop = dropOf({ item, from: 'reported', to, steps, above, below, by: 'pointer' });
  expect(orderOfDrop(columns[to], drop)).toBe(order);
  const after = withDrop(columns, drop);
  expect(after[to].map(({ id }) => id)).toEqual(ids);
  expect(Object.values(after).flat()).toHaveLength(6);
  // For a moment, the drop is also applied to tasks that contain it already.
  expect(withDrop(after, drop)).toEqual(after);
});
