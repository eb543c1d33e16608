import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { canGoBack, stackAfterBack } from './panel-back-rules';
import type { PanelEntry } from './panel-entry';

const entry = (path: string, values: PageValues = {}): PanelEntry => ({
  path,
  found: { route: { path }, params: {}, queryParams: {} },
  params: new PageParams(values),
  scrolled: {},
});

it.each<[string[], PageValues, boolean]>([
  [['task'], {}, false],
  [['task', 'job'], {}, true],
  [['task', 'schedule-list'], {}, false],
  [['task', 'add-item'], { cameFromRoute: 'task' }, true],
  [['task', 'item-details/:itemId'], { cameFromEditItem: true }, false],
  [['task', 'job'], { cameFromEditItem: true }, true],
])('offers a way back from the top of %j opened with %j: %s', (paths, values, expected) => {
  const top = entry(paths.at(-1) ?? '', values);
  expect(canGoBack([...paths.slice(0, -1).map((path) => entry(path)), top])).toBe(expected);
});

it.each([
  [['properties', 'my-pro'], ['properties']],
  [['to-dos', 'add-card', 'card'], ['to-dos']],
  [['my-pro', 'card'], ['my-pro']],
  [
    ['summary-of-day', 'reservation', 'job'],
    ['summary-of-day', 'reservation'],
  ],
  [
    ['task', 'pros', 'notification-center', 'edit-job', 'job'],
    ['task', 'pros', 'notification-center'],
  ],
])('leads from %j back to %j', (paths, expected) => {
  const stack = paths.map((path) => entry(path));
  expect(stackAfterBack(stack).map((left) => left.path)).toEqual(expected);
});
