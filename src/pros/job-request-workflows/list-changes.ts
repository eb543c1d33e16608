import type { ProPriorityEntry, ProPriorityList } from '~/models/pro-priority-list';
import { entriesOf, parseProsIntoGroups, type PriorityCard } from '../shared/priority-list';

/** The list whose order is that of these cards. Those who were only approved have a priority from now on. */
export function renumbered(list: ProPriorityList, cards: readonly PriorityCard[]): ProPriorityList {
  const favorited = cards.flatMap((card, index) =>
    entriesOf(card).map((entry) => ({ ...entry, priority: index + 1 })),
  );
  return { ...list, favorited, approved: [] };
}

/** What is stored now, in this order. Who has come to the list meanwhile, or left it, has done so here too. */
export function inOrderOf({ favorited }: ProPriorityList, stored: ProPriorityList): ProPriorityList {
  const entries = new Map([...stored.favorited, ...stored.approved].map((entry) => [entry.id, entry]));
  const ordered = favorited.flatMap(({ id, priority }) => {
    const entry = entries.get(id);
    return entry ? { ...entry, priority } : [];
  });
  const isNew = ({ id }: ProPriorityEntry) => favorited.every((entry) => entry.id !== id);
  return {
    ...stored,
    favorited: [...ordered, ...stored.favorited.filter(isNew)],
    approved: stored.approved.filter(isNew),
  };
}

/** A card and the one after it as one group. */
export function merged(cards: readonly PriorityCard[], index: number): PriorityCard[] {
  return cards.toSpliced(index, 2, cards.slice(index, index + 2).flat());
}

/** An entry as a card of its own, right after its group. */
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

/** The others keep their priorities. */
export function withBlocked(list: ProPriorityList, entry: ProPriorityEntry): ProPriorityList {
  const isOther = ({ id }: ProPriorityEntry) => id !== entry.id;
  const favorited = parseProsIntoGroups(list).favorited.flat().filter(isOther);
  return { ...list, favorited, approved: [], blocked: [...list.blocked.filter(isOther), entry] };
}
