import type { ProEntry, ProPriorityEntry, ProPriorityList } from '~/models/pro-priority-list';

/** One entry, or a group of two and more that are asked together. */
export type PriorityCard = ProPriorityEntry | ProPriorityEntry[];

/** A list as it is shown. The approved entries are its last card, and stand in `approved` as well. */
export interface GroupedPriorityList extends Omit<ProPriorityList, 'favorited'> {
  favorited: PriorityCard[];
}

export const entriesOf = (card: PriorityCard): ProPriorityEntry[] => [card].flat();

export const isPro = (entry: ProPriorityEntry): entry is ProEntry => entry.object_type === 'homekeeper';

/** Neighbours of the same priority share a card. */
export function parseProsIntoGroups(list: ProPriorityList): GroupedPriorityList {
  const top = Math.max(0, ...list.favorited.map(({ priority }) => priority ?? 0));
  const approved = list.approved.map((entry) => ({ ...entry, priority: top + 1, has_priority: true }));
  const cards: PriorityCard[] = [];
  for (const entry of [...list.favorited, ...approved]) {
    const group = entriesOf(cards.at(-1) ?? []);
    if (group[0]?.priority === entry.priority) cards[cards.length - 1] = [...group, entry];
    else cards.push(entry);
  }
  return { ...list, favorited: cards, approved };
}

export const hasAutoAssignPro = (card: PriorityCard | null | undefined): boolean =>
  entriesOf(card ?? []).some((entry) => entry.ignore_homekeeper_availability);

export const isNotDynamicSA = (card: PriorityCard | null | undefined): boolean =>
  !card || Array.isArray(card) || card.object_type !== 'dynamic_sa';

/** Whether the list has a pro who may get its requests. */
export const checkIfHasProsInCategory = ({ favorited, approved }: GroupedPriorityList): boolean =>
  [...favorited, ...approved].flat().some(isNotDynamicSA);

export const allowsFindNewPros = ({ blocked }: Pick<ProPriorityList, 'blocked'>): boolean =>
  blocked.every(isNotDynamicSA);

/** Whether the Find New Pro slot is among those who are asked. Some lists have no slot. */
export const checkIfAllowsNewPros = ({ approved, favorited }: Omit<ProPriorityList, 'blocked'>): boolean =>
  ![...approved, ...favorited].every(isNotDynamicSA);

/** The approved entries without the pros who have a card of their own. */
export const filterApprovedGroup = (
  approved: readonly ProPriorityEntry[],
  favorited: readonly PriorityCard[],
): ProPriorityEntry[] =>
  approved.filter(
    (entry) => !isPro(entry) || !favorited.some((card) => !Array.isArray(card) && card.id === entry.id),
  );

/** The list with its Find New Pro slot first among the approved or the blocked entries; null if it has no slot. */
export function withSlotMoved(list: ProPriorityList, to: 'approved' | 'blocked'): ProPriorityList | null {
  const { favorited, approved, blocked } = parseProsIntoGroups(list);
  const slot = [...approved, ...favorited.flat(), ...blocked].find((entry) => !isPro(entry));
  if (!slot) return null;
  const pros: ProPriorityList = {
    ...list,
    favorited: favorited.flat().filter((entry) => entry.priority && isPro(entry)),
    approved: approved.filter(isPro),
    blocked: blocked.filter(isPro),
  };
  return { ...pros, [to]: [slot, ...pros[to]] };
}

/** The list with this pro first among the blocked entries. Unchanged if the pro is not on the list. */
export function withProBlocked(list: ProPriorityList, proId: number): ProPriorityList {
  const isTheirs = (entry: ProPriorityEntry) => isPro(entry) && entry.object.id === proId;
  const others = (entries: ProPriorityEntry[]) => entries.filter((entry) => !isTheirs(entry));
  const { blocked, favorited, approved } = list;
  const entry = [...blocked, ...favorited, ...approved].find(isTheirs);
  if (!entry) return list;
  return {
    ...list,
    favorited: others(favorited),
    approved: others(approved),
    blocked: [entry, ...others(blocked)],
  };
}
