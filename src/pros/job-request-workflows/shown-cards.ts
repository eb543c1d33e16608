import type { ProPriorityEntry, ProPriorityList } from '~/models/pro-priority-list';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { entriesOf, hasAutoAssignPro, isPro, type PriorityCard } from '../shared/priority-list';

export interface ShownCard {
  /** Of its first entry. */
  id: number;
  /** Only asked when an auto-assign pro of an earlier card cancels. */
  isDimmed: boolean;
  entries: {
    entry: ProPriorityEntry;
    isDimmed: boolean;
    /** Is no auto-assign pro, and an earlier card holds one. */
    isFallback: boolean;
  }[];
}

/** Pros who stand behind an auto-assign pro step back. */
export function shownCards(cards: readonly PriorityCard[]): ShownCard[] {
  return cards.map((card, index) => {
    const isBehind = cards.slice(0, index).some(hasAutoAssignPro);
    const entries = entriesOf(card);
    return {
      id: entries[0]?.id ?? 0,
      isDimmed: isBehind && !hasAutoAssignPro(card),
      entries: entries.map((entry, place) => ({
        entry,
        isDimmed: !hasAutoAssignPro(entry) && (isBehind || hasAutoAssignPro(entries.slice(0, place))),
        isFallback: !hasAutoAssignPro(entry) && isBehind,
      })),
    };
  });
}

/** A cleaning list on which nobody has ever stood introduces itself instead. */
export function showsList({ favorited, approved, blocked }: ProPriorityList, categoryId: number): boolean {
  return categoryId !== CLEANING_CATEGORY_ID || approved.length > 0 || [...favorited, ...blocked].some(isPro);
}
