// A link shows the translated name, but the card gets the English one.
const CARD_SUGGESTIONS = [
  'Kitchen',
  'Bedroom',
  'Bathroom',
  'Living Room',
  'Garage',
  'Dining Room',
  'Office',
  'Laundry Room',
];

/** Homes have several bedrooms and bathrooms, so these come up more often. */
const WEIGHTS = new Map([
  ['Bedroom', 3],
  ['Bathroom', 2],
]);

const TASK_SUGGESTIONS = new Map([
  [
    'kitchen',
    ['Wash dishes', 'Clean countertops', 'Wipe down stove', 'Clean refrigerator', 'Sweep and mop floor'],
  ],
  ['bedroom', ['Make bed', 'Change sheets', 'Vacuum floor', 'Dust surfaces', 'Organize closet']],
  ['bathroom', ['Clean toilet', 'Clean shower/tub', 'Wipe down sink', 'Clean mirrors', 'Mop floor']],
  [
    'living room',
    ['Vacuum floor', 'Dust furniture', 'Fluff pillows', 'Wipe down surfaces', 'Organize items'],
  ],
  ['garage', ['Sweep floor', 'Organize tools', 'Take out trash', 'Check door opener', 'Clean windows']],
  [
    'dining room',
    ['Wipe down table', 'Clean chairs', 'Vacuum/sweep floor', 'Dust surfaces', 'Polish furniture'],
  ],
  ['office', ['Dust desk', 'Organize papers', 'Vacuum floor', 'Wipe down keyboard', 'Empty trash']],
  [
    'laundry room',
    ['Wipe down washer/dryer', 'Clean lint trap', 'Organize supplies', 'Sweep floor', 'Check for leaks'],
  ],
]);

const weighted = (names: readonly string[]): string[] =>
  names.flatMap((name) => Array<string>(WEIGHTS.get(name) ?? 1).fill(name));

/** Draws `count` different texts at random. */
function draw(lots: readonly string[], count: number): string[] {
  const shuffled = lots.map((lot) => ({ lot, place: Math.random() })).sort((a, b) => a.place - b.place);
  return [...new Set(shuffled.map(({ lot }) => lot))].slice(0, count);
}

/** Up to two names that no card has yet; if all are taken, "Bedroom" and "Bathroom". */
export function getCardSuggestions(names: readonly string[]): string[] {
  const taken = names.map((name) => name.toLowerCase());
  const left = CARD_SUGGESTIONS.filter((name) => !taken.includes(name.toLowerCase()));
  return left.length ? draw(weighted(left), 2) : [...WEIGHTS.keys()];
}

/** Three titles of to-dos that fit the card's name, or else a bedroom or bathroom. */
export function getTaskSuggestionsForCard(name: string): string[] {
  const kind = [...TASK_SUGGESTIONS.keys()].find((key) => name.toLowerCase().includes(key));
  const kinds = kind ? [kind] : weighted([...WEIGHTS.keys()]);
  return draw(
    kinds.flatMap((key) => TASK_SUGGESTIONS.get(key.toLowerCase()) ?? []),
    3,
  );
}
