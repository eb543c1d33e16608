import type { ProFilterOption } from '~/models/pro-filter-option';
import type { HkRating } from './booking-payloads';

/** Any pro with at least this rating. */
export interface RatingChoice {
  kind: 'rating';
  filter: string;
  name: string;
}

export interface NamedPro {
  kind: 'pro';
  id: number;
  name: string;
  private: boolean;
}

/** The search agent asks the pros on the property's list, one after the other. */
export interface AgentChoice {
  kind: 'agent';
  name: string;
}

/** The choice of a pro. Plain data, so it can be a page value. */
export type ProChoice = RatingChoice | NamedPro | AgentChoice;

const PRO_PREFIX = 'homekeeper:';

export const ANY_RATING: RatingChoice = { kind: 'rating', filter: 'all', name: 'Any Rating' };
export const BEST_RATING: RatingChoice = {
  kind: 'rating',
  filter: 'prioritized_v2:4_6',
  name: '4.6+ Star Rating',
};
export const GOOD_RATING: RatingChoice = {
  kind: 'rating',
  filter: 'prioritized_v2:4_2',
  name: '4.2+ Star Rating',
};
export const RATING_CHOICES: readonly RatingChoice[] = [
  BEST_RATING,
  GOOD_RATING,
  { kind: 'rating', filter: '4', name: '4+ Star Rating' } as const,
  ANY_RATING,
];
/** Stands for all ratings on pages that don't show them. */
export const FIND_NEW_PRO: RatingChoice = { ...ANY_RATING, name: 'Find New Pro' };
export const SEARCH_AGENT: AgentChoice = { kind: 'agent', name: 'Pro Search Agent' };

const RATINGS = new Map<string, HkRating>([
  ['prioritized_v2:4_6', '4_6_rating'],
  ['prioritized_v2:4_2', '4_2_rating'],
  ['4', '4_rating'],
  ['all', 'any_rating'],
]);

export function proChoiceOf({
  name,
  filter,
  private: isPrivate = false,
}: ProFilterOption): RatingChoice | NamedPro {
  if (filter.startsWith(PRO_PREFIX)) return { kind: 'pro', id: proIdOf(filter), name, private: isPrivate };
  // The lowest rating has the same filter as "any", so the name decides.
  return { kind: 'rating', filter: /^4(\.0)?\+ Star/.test(name) ? '4' : filter, name };
}

/** Whether the value of a choice stands for one pro. */
export function namesPro(value: string): boolean {
  return value.startsWith(PRO_PREFIX);
}

/** A pro's id, from the id itself or from a choice's value. */
export function proIdOf(value: string | number): number {
  return Number(String(value).replace(PRO_PREFIX, ''));
}

/** The value that identifies a choice in a select and among the page values. */
export function choiceValue(choice: ProChoice | { kind: 'pro'; id: number }): string {
  if (choice.kind === 'agent') return 'all_my_pros';
  return choice.kind === 'pro' ? PRO_PREFIX + choice.id : choice.filter;
}

export function findChoice<Choice extends ProChoice>(
  choices: readonly Choice[],
  value?: string | null,
): Choice | undefined {
  return choices.find((choice) => choiceValue(choice) === value);
}

export function isPrivatePro(choice: ProChoice | null | undefined): choice is NamedPro & { private: true } {
  return choice?.kind === 'pro' && choice.private;
}

/** The `filter` for a search for times. */
export function searchFilterOf(choice: ProChoice): string {
  const value = choiceValue(choice);
  return choice.kind === 'agent' || value === '4' ? ANY_RATING.filter : value;
}

export function parseFilterToRating(choice: ProChoice): HkRating {
  return choice.kind === 'agent' ? 'same_day' : (RATINGS.get(choiceValue(choice)) ?? 'specific_hk');
}
