import { placeLabels, type Side } from './place-labels';

const SCREEN = { left: 0, right: 1000 };
const label = (key: string, x: number, y: number) => ({ key, x, y, width: 120, height: 34 });

it.each<[string, [x: number, y: number][], (Side | undefined)[]]>([
  ['stand to the right', [[500, 100]], ['right']],
  [
    'turn away from each other',
    [
      [500, 100],
      [470, 100],
    ],
    ['right', 'left'],
  ],
  [
    'are left out between two other marks',
    [
      [500, 100],
      [470, 100],
      [440, 100],
    ],
    ['right', undefined, 'left'],
  ],
  ['stay on the screen', [[950, 100]], ['left']],
  [
    'stand below each other',
    [
      [500, 100],
      [500, 140],
    ],
    ['right', 'right'],
  ],
])('labels %s', (_, places, sides) => {
  const labels = places.map(([x, y], index) => label(String(index), x, y));
  const placed = placeLabels(labels, SCREEN);
  expect(labels.map(({ key }) => placed.get(key))).toEqual(sides);
});

it('leaves a label on its side while there is room', () => {
  expect(placeLabels([label('a', 500, 100)], SCREEN, new Map([['a', 'left']])).get('a')).toBe('left');
});
