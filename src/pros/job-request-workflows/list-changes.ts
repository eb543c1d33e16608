import type { ProPriorityEntry, ProPriorityList } from '~/models/pro-priority-list';
import { entriesOf, parseProsIntoGroups, type PriorityCard } from '../shared/priority-list';

/** The list in the order of these cards. Pros who were only approved get a priority, too. */
export function renumbered(list: ProPriorityList, cards: readonly PriorityCard[]): ProPriorityList {
  const favorited = cards.flatMap((card, index) =>
    entriesOf(card).map((entry) => ({ ...entry, priority: index + 1 })),
  );
  return { ...list, favorited, approved: [] };
}

/**
 * Puts the stored entries into the order of `list`, without pros who have left the stored list. Pros who have joined it
 * stay in their group. Without a group, they follow the stored entry before them, and join its group if the group also
 * holds a later stored entry.
 */
export function inOrderOf(list: ProPriorityList, stored: ProPriorityList): ProPriorityList {
  const entries = new Map([...stored.favorited, ...stored.approved].map((entry) => [entry.id, entry]));
  const cards = parseProsIntoGroups(list)
    .favorited.map((card) => entriesOf(card).flatMap(({ id }) => entries.get(id) ?? []))
    .filter((card) => card.length);
  const isNew = ({ id }: ProPriorityEntry) => list.favorited.every((entry) => entry.id !== id);
  stored.favorited.forEach((entry, place, all) => {
    if (!isNew(entry)) return;
    const previous = all[place - 1];
    const mate = [previous, ...cards.flat()].find((other) => other?.priority === entry.priority);
    const near = mate ?? previous;
    const before = cards.findIndex((card) => card.some((other) => other === near));
    const group = cards[before];
    if (group && (mate || group.some((other) => all.indexOf(other) > place))) {
      group.splice(group.findIndex((other) => other === near) + 1, 0, entry);
    } else cards.splice(before + 1, 0, [entry]);
  });
  return { ...renumbered(stored, cards), approved: stored.approved.filter(isNew) };
}

/** The cards, with this card and the next one as one group. */
export function merged(cards: readonly PriorityCard[], index: number): PriorityCard[] {
  return cards.toSpliced(index, 2, cards.slice(index, index + 2).flat());
}

/** The cards, with this entry on a card of its own, right after its group. */
export function split(cards: readonly PriorityCard[], entryId: number): PriorityCard[] {
  return cards.flatMap((card) => {
    const entry = entriesOf(card).find(({ id }) => id === entryId);
    const others = entriesOf(card).filter((other) => other !== entry);
    return entry && others.length
      ? [others.length > 1 ? others : (others[0] as PriorityCard), entry]
      : [card];
  });
}

export function withAutoAssign(list: ProPriorityList, entryId: number, isOn: boolean): ProPriorityList {
  const change = (entry: ProPriorityEntry) =>
    entry.id === entryId ? { ...entry, ignore_homekeeper_availability: isOn } : entry;
  return { ...list, favorited: list.favorited.map(change), approved: list.approved.map(change) };
}

/** Moves a pro to the blocked ones. The others keep their priorities. */
export function withBlocked(list: ProPriorityList, entry: ProPriorityEntry): ProPriorityList {
  const isOther = ({ id }: ProPriorityEntry) => id !== entry.id;
  const favorited = parseProsIntoGroups(list).favorited.flat().filter(isOther);
  return { ...list, favorited, approved: [], blocked: [...list.blocked.filter(isOther), entry] };
}
