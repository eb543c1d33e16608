import type { IssueReport } from '~/models/issue-report';
import { matchesSearch, NO_FILTERS, passesFilters, type TaskFilters } from './task-filters';

const [damage, pests] = [
  { id: 3, name: 'damage' },
  { id: 4, name: 'pest_report' },
];
const tasks = [
  { id: 1, urgency: 'high', issue_report_type: damage, address_id: 5, description: 'A leak' },
  { id: 2, urgency: 'low', issue_report_type: damage, address_id: 6, title: 'Leaking tap' },
  { id: 3, urgency: 'high', issue_report_type: pests, address_id: null },
  { id: 4, urgency: 'normal', address_id: 5 },
] as Partial<IssueReport>[] as IssueReport[];

it.each<[Partial<TaskFilters>, string, number[]]>([
  [{}, '', [1, 2, 3, 4]],
  [{ urgency: ['high'], type: [3] }, '', [1]],
  [{ urgency: ['high', 'low'], type: [3] }, '', [1, 2]],
  [{ propertyName: [5] }, '', [1, 4]],
  [{}, 'LEAK', [1, 2]],
  [{}, 'pest rep', [3]],
])('%j with "%s" keeps %j', (filters, search, ids) => {
  const kept = tasks.filter(
    (task) => passesFilters(task, { ...NO_FILTERS, ...filters }) && matchesSearch(task, search),
  );
  expect(kept.map(({ id }) => id)).toEqual(ids);
});
