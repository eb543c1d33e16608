/*
 * Checks the pure functions that rearrange a priority list and those that decide how it is shown.
 * Lists are written as short strings: `list` builds entries from them, `cards` groups these with
 * `parseProsIntoGroups`, and `written` turns cards back into text for comparison. Position gives
 * priority: in "ab c", a and b share priority 1 and form one card, and c has priority 2.
 */
import type { ProPriorityEntry, ProPriorityList } from '~/models/pro-priority-list';
import { entriesOf, parseProsIntoGroups, type PriorityCard } from '../shared/priority-list';
import { inOrderOf, merged, renumbered, split, withBlocked } from './list-changes';
import { shownCards, showsList } from './shown-cards';

/** A letter is a pro, a capital letter an auto-assign pro, "*" the Find New Pro slot; a word is a card. */
function entry(name: string, priority: number | null = null): ProPriorityEntry {
  // The character code serves as id ("a" is 97), so `written` can turn ids back into letters, and
  // the same letter in two lists means the same pro.
  const id = name.charCodeAt(0);
  const place = { id, priority, ignore_homekeeper_availability: /[A-Z]/.test(name) };
  // Frozen, so code that assigns to an entry instead of copying it throws here.
  return Object.freeze(
    name === '*'
      ? { ...place, object_type: 'dynamic_sa', object: { gender_preference: 'any' } }
      : { ...place, object_type: 'homekeeper', object: { id, name, first_name: name, is_private: true } },
  );
}
/**
 * An empty string gives no entries: splitting it yields one empty word, which has no letters.
 * Approved and blocked entries have no priority.
 */
const list = (favorited: string, approved = '', blocked = ''): ProPriorityList => ({
  favorited: favorited.split(' ').flatMap((word, index) => [...word].map((name) => entry(name, index + 1))),
  approved: [...approved].map((name) => entry(name)),
  blocked: [...blocked].map((name) => entry(name)),
});
const cards = (...collections: Parameters<typeof list>) =>
  Object.freeze(parseProsIntoGroups(list(...collections)).favorited);
const written = (shown: readonly PriorityCard[]) =>
  shown.map((card) => String.fromCharCode(...entriesOf(card).map(({ id }) => id))).join(' ');

it.each([
  ['a b c', 1, 'a bc'],
  ['a bc d', 0, 'abc d'],
  ['ab c*', 0, 'abc*'],
])('in the list "%s", merges card %i with the next', (before, index, after) => {
  expect(written(merged(cards(before), index))).toBe(after);
});

it.each([
  ['ab c', 'a', 'b a c'],
  ['a bcd', 'c', 'a bd c'],
  ['a b', 'b', 'a b'],
])('in the list "%s", gives the pro "%s" a card of their own', (before, name, after) => {
  expect(written(split(cards(before), entry(name).id))).toBe(after);
});

it('numbers the cards from 1, the approved ones too, and leaves the blocked', () => {
  // The approved d and e form one last card. Merging the first two of the four cards leaves three,
  // numbered 1, 2 and 3.
  const saved = renumbered(list('a b c', 'de', 'f'), merged(cards('a b c', 'de'), 0));
  expect(saved).toMatchObject(list('ab c de', '', 'f'));
});

it('blocks a member of a group once, however often it is tried', () => {
  const once = withBlocked(list('ab c', 'd'), entry('a'));
  // `toMatchObject` also compares array lengths, so a second blocked "a" would fail.
  expect(withBlocked(once, entry('a'))).toMatchObject(list('b c d', '', 'a'));
});

// In "aBc d", c comes after B on the same card, so it is dimmed but gets no note. The card of d
// comes later, so d gets both.
it.each([
  // cards, dimmed cards, dimmed entries, entries with the note
  ['a b', '', '', ''],
  ['a B c *', 'c *', 'c *', 'c *'],
  ['aBc d', 'd', 'c d', 'd'],
  ['A bC', '', 'b', 'b'],
])(
  'dims the pros behind an auto-assign pro in the list "%s"',
  (text, dimmedCards, dimmedEntries, fallbacks) => {
    const shown = shownCards(cards(text));
    const entries = shown.flatMap((card) => card.entries);
    expect(written(cards(text).filter((_, index) => shown[index]?.isDimmed))).toBe(dimmedCards);
    expect(written(entries.filter((row) => row.isDimmed).map((row) => row.entry))).toBe(dimmedEntries);
    expect(written(entries.filter((row) => row.isFallback).map((row) => row.entry))).toBe(fallbacks);
  },
);

// The slot "*" alone is no pro, neither favorited nor blocked, so category 1 shows the
// introduction. Another category shows even an empty list.
it.each([
  [list('*'), 1, false],
  [list('', '', '*'), 1, false],
  [list('', '*'), 1, true],
  [list('*', '', 'a'), 1, true],
  [list('a*'), 1, true],
  [list(''), 12, true],
])('chooses between list and introduction (%#)', (stored, categoryId, isList) => {
  expect(showsList(stored, categoryId)).toBe(isList);
});

it('changes only the order: what others have switched, blocked and added since stays', () => {
  const stored = list('a b', 'c', '*');
  const [first, second] = stored.favorited;
  const switched = { ...second!, ignore_homekeeper_availability: true };
  const now = { ...stored, favorited: [first!, switched] };
  // "*" drops out of the order, since it is now blocked. The pro c was not in the ordered list and
  // stays approved.
  expect(inOrderOf(list('b * a'), now)).toEqual({
    ...now,
    favorited: [
      { ...switched, priority: 1 },
      { ...first!, priority: 2 },
    ],
  });
});

// In the second case, n follows b, whose card also holds the later "*", so n joins that card, and
// m then follows n. In the last case nothing precedes n, so it comes first.
it.each([
  // stored now, as ordered here, saved
  ['a b n *', 'ab *', 'ab n *'],
  ['a b n m *', 'a b*', 'a bnm*'],
  ['an b *', 'b a *', 'b an *'],
  ['n a b *', 'b a *', 'n b a *'],
])('leaves new pros in their places when the list "%s" is ordered as "%s": "%s"', (now, ordered, saved) => {
  expect(inOrderOf(list(ordered), list(now))).toMatchObject(list(saved));
});
