/*
 * Tests how priority lists are grouped, worded, checked for pros and changed by moving the slot.
 * `list` and `entry` build the input from a short notation, and `textOf` writes entries back in
 * nearly the same notation, so that expected results can be compared as text.
 */
import type { ProPriorityEntry, ProPriorityList } from '~/models/pro-priority-list';
import {
  checkIfHasProsInCategory,
  entriesOf,
  filterApprovedGroup,
  isPro,
  parseProsIntoGroups,
  withSlotMoved,
} from './priority-list';
import { updatePriorityListSentence } from './priority-sentence';

/** "A1!" is pro A with priority 1 and auto assign; "*" is the Find New Pro slot. */
function entry(text: string): ProPriorityEntry {
  // The name is what remains without digits and "!". Its first character gives the entry's id, so
  // the same letter in two groups stands for the same entry, which `filterApprovedGroup` relies
  // on. A missing digit leaves the priority null.
  const name = text.replace(/[\d!]/g, '');
  const place = {
    id: name.charCodeAt(0),
    priority: Number(/\d/.exec(text)?.[0]) || null,
    ignore_homekeeper_availability: text.endsWith('!'),
  };
  return Object.freeze(
    name === '*'
      ? { ...place, object_type: 'dynamic_sa', object: { gender_preference: 'any' } }
      : { ...place, object_type: 'homekeeper', object: { id: 1, first_name: name, name, is_private: true } },
  );
}

/** Favorited, approved and blocked entries, separated by "/". Frozen, so that changing the list throws. */
function list(text: string): ProPriorityList {
  // Groups left out at the end become empty lists, so "*1 A1" has favorited entries only.
  const [favorited = [], approved = [], blocked = []] = text
    .split('/')
    .map((part) => Object.freeze(part.split(' ').filter(Boolean).map(entry)) as ProPriorityEntry[]);
  return Object.freeze({ favorited, approved, blocked });
}

/**
 * The "!" isn't written back, and an entry without a priority shows just its name.
 */
const nameOf = (entry: ProPriorityEntry) => (isPro(entry) ? (entry.object.first_name ?? '') : '*');
const textOf = (entries: ProPriorityEntry[]) =>
  entries.map((entry) => nameOf(entry) + (entry.priority ?? '')).join(' ');

describe('a priority list', () => {
  // Approved entries get the highest favorited priority plus one: after D3 and E3, F and G become
  // 4 and share a card. With no favorited entries they start at 1. The blocked D appears in no
  // card.
  it.each([
    ['A1 B1 C2 D3 E3 / F G', ['A1 B1', 'C2', 'D3 E3', 'F4 G4']],
    [' / A *', ['A1 *1']],
    ['A1 B2 C1 / / D', ['A1', 'B2', 'C1']],
  ])('"%s" is grouped into %j', (text, cards) => {
    expect(parseProsIntoGroups(list(text)).favorited.map((card) => textOf(entriesOf(card)))).toEqual(cards);
  });

  // The pro named "<i>" checks that names are escaped before they go into the markup.
  it.each([
    [' / / A *', "Pros that you've added or had jobs with will appear here."],
    [' / *', 'VESK will send job requests to <strong>new pros</strong>.'],
    [
      'A1 / B! <i>',
      'VESK will send job requests to <strong>A</strong>, then <strong class="auto-assign-pro">B</strong> and <strong>&lt;i&gt;</strong>.',
    ],
  ])('"%s" is told in a sentence', (text, sentence) => {
    expect(updatePriorityListSentence(parseProsIntoGroups(list(text)))).toBe(sentence);
  });

  it('tells of a pro without a name', () => {
    // Written out in full because the short notation can't express a null name.
    const pro: ProPriorityEntry = {
      id: 1,
      priority: 1,
      ignore_homekeeper_availability: false,
      object_type: 'homekeeper',
      object: { id: 1, first_name: null, name: null, is_private: true },
    };
    const sentence = updatePriorityListSentence(
      parseProsIntoGroups({ favorited: [pro], approved: [], blocked: [] }),
    );
    expect(sentence).toBe('VESK will send job requests to <strong>?</strong>.');
  });

  // Neither a blocked pro nor the slot itself counts, so "*1 / / A" has none.
  it.each([
    ['*1 / / A', false],
    ['*1 A1', true],
    ['*1 / A', true],
  ])('"%s" has a pro: %s', (text, hasPro) => {
    expect(checkIfHasProsInCategory(parseProsIntoGroups(list(text)))).toBe(hasPro);
  });

  // In the first case the slot's 2 is the highest priority, so B gets 3 and keeps it once the slot
  // has gone to the blocked entries. B now has a card of its own, so `filterApprovedGroup` takes
  // it out of the approved ones, which leaves that part empty.
  it.each([
    ['A1 *2 / B / C', 'blocked', 'A1 B3 /  / *2 C'],
    ['A1 / B * / ', 'blocked', 'A1 B2 /  / *2'],
    ['A1 / B / C *', 'approved', 'A1 B2 / * / C'],
  ] as const)('"%s" with its slot %s is saved as "%s"', (text, to, saved) => {
    const { favorited, approved, blocked } = withSlotMoved(list(text), to)!;
    expect([favorited, filterApprovedGroup(approved, favorited), blocked].map(textOf).join(' / ')).toBe(
      saved,
    );
  });
});
