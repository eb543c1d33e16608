import { type HistoryChoices, runsWishOf } from './history-choices';

const workflows = [{ id: 4 }, { id: 7 }];
const earlier = { start: '2024-01-02', end: '2024-01-09' };
const choices: HistoryChoices = { workflowId: 0, period: {}, searchText: null, page: 1, pageSize: 10 };

afterEach(() => vi.useRealTimers());

it.each([
  ['today', '2024-03-31', '2024-03-31'],
  ['last_week', '2024-03-24', '2024-03-31'],
  ['last_month', '2024-02-29', '2024-03-31'],
  ['all_time', '2023-8-10', '2024-03-31'],
  ['custom', '2024-01-02', '2024-01-09'],
])('"%s", chosen on an earlier day, asks for %s to %s', (customStringSelect, startDate, endDate) => {
  vi.useFakeTimers({ now: new Date('2024-03-31T10:00:00') });
  const period = { customStringSelect, ...earlier };
  expect(runsWishOf({ ...choices, period }, workflows)).toMatchObject({ startDate, endDate });
});

it.each([
  [0, [4, 7]],
  [7, [7]],
  [5, [4, 7]],
])('the choice %d asks for the workflows %j', (workflowId, ids) => {
  expect(runsWishOf({ ...choices, workflowId }, workflows).workflowIds).toEqual(ids);
});
