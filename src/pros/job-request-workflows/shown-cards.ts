import type { ProPriorityEntry, ProPriorityList } from '~/models/pro-priority-list';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { entriesOf, hasAutoAssignPro, isPro, type PriorityCard } from '../shared/priority-list';

export interface ShownCard {
  /** The id of the first entry. */
  id: number;
  /** Whether the card's pros are only asked when an auto-assign pro of an earlier card cancels. */
  isDimmed: boolean;
  entries: {
    entry: ProPriorityEntry;
    isDimmed: boolean;
    /** Whether an earlier card has an auto-assign pro, but this pro is not one. */
    isFallback: boolean;
  }[];
}

/** Pros behind an auto-assign pro are dimmed. */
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

/** A cleaning list without any pro, even a blocked one, shows an introduction instead. */
export function showsList({ favorited, approved, blocked }: ProPriorityList, categoryId: number): boolean {
  return categoryId !== CLEANING_CATEGORY_ID || approved.length > 0 || [...favorited, ...blocked].some(isPro);
}
