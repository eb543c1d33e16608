import { Injectable } from '@angular/core';
import {
  BOOKING_CATEGORIES,
  POPULAR_DEFAULTS,
  QUESTION_STARTERS,
  STARTER_PHRASES,
  STARTER_PHRASES_DISPLAY,
  SUGGESTION_PHRASES,
  SUGGESTION_SERVICE_TYPES,
  type SuggestionPhrase,
  type SuggestionServiceType,
  THINKING_PHRASES,
  VERB_TEMPLATES,
} from './suggestion-data';

export interface AutosuggestResult extends SuggestionPhrase {
  score: number;
  /** The typed text and the rest of the phrase. Only set if the phrase begins with an opener such as "I want to". */
  displayText?: string;
}

interface Request extends SuggestionPhrase {
  serviceRank: number;
}

/** A request, bare or after one of the openers. */
interface VirtualPhrase {
  request: Request;
  fullText: string;
  lowerFullText: string;
  isBase: boolean;
  /** The phrase's points as long as only a part of it is typed. */
  bonus: number;
}

const POINTS = { exact: 100, base: 20, typedShare: 10, popular: 5, booking: 4 };
const SHORTEST_QUERY = 2;
const MOST_PER_CATEGORY = 3;
const LEAST_THINKING_SCORE = 3;

/** Completes what is typed into the chat to requests that the assistant knows. Needs no server. */
@Injectable({ providedIn: 'root' })
export class ChatAutosuggestService {
  private readonly virtualPhrases = allRequests().flatMap(phrasesOf);
  private readonly alphabet = new Intl.Collator();

  /** The best match first. */
  search(text: string, limit = 6, isRental = false): AutosuggestResult[] {
    const typed = text.trim();
    if (typed.length < SHORTEST_QUERY) return [];
    const query = typed.toLowerCase();
    const candidates = this.virtualPhrases
      .filter(
        ({ lowerFullText, request }) => lowerFullText.startsWith(query) && (isRental || !request.rentalOnly),
      )
      .map((phrase) => ({ phrase, score: scoreOf(phrase, query) }))
      .sort(
        (a, b) =>
          b.score - a.score ||
          a.phrase.request.serviceRank - b.phrase.request.serviceRank ||
          a.phrase.fullText.length - b.phrase.fullText.length ||
          this.alphabet.compare(a.phrase.fullText, b.phrase.fullText),
      );

    const results: AutosuggestResult[] = [];
    const counts = new Map<string, number>();
    for (const { phrase, score } of candidates) {
      if (results.length >= limit) break;
      const { request, fullText, lowerFullText, isBase } = phrase;
      const { text, category, icon, rentalOnly } = request;
      // Lists each request once, although several openers begin alike ("I want", "I want to").
      if (results.some((result) => result.text === text)) continue;
      if (lowerFullText !== query) {
        const count = counts.get(category) ?? 0;
        if (count >= MOST_PER_CATEGORY) continue;
        counts.set(category, count + 1);
      }
      const displayText = isBase ? undefined : typed + fullText.slice(typed.length);
      results.push({ text, category, icon, rentalOnly, score, displayText });
    }
    return results;
  }

  /** What the assistant might say while it works on this message. */
  getThinkingPhrase(text: string, isRental = false): string {
    if (STARTER_PHRASES.includes(text.trim().toLowerCase())) return THINKING_PHRASES.unknown;
    const [best] = this.search(text, 1, isRental);
    if (!best || best.score < LEAST_THINKING_SCORE) return THINKING_PHRASES.unknown;

    const [verb = best.text, template = ''] =
      VERB_TEMPLATES.find(([start]) => best.text.startsWith(start)) ?? [];
    const rest = best.text
      .slice(verb.length + 1)
      .toLowerCase()
      .replace(/\bmy\b/g, 'your');
    if (rest) return template.replace('{s}', rest);
    return best.text.startsWith('How') ? THINKING_PHRASES.question : THINKING_PHRASES.other;
  }
}

function allRequests(): Request[] {
  const forServices = (verb: string, labelOf: (type: SuggestionServiceType) => string | undefined) =>
    SUGGESTION_SERVICE_TYPES.flatMap((type, serviceRank) => {
      const label = labelOf(type);
      return label ? { text: `${verb} ${label}`, category: type.category, icon: type.icon, serviceRank } : [];
    });
  // Not translated: the type-ahead speaks English only.
  return [
    ...SUGGESTION_PHRASES.map((phrase) => ({ ...phrase, serviceRank: SUGGESTION_SERVICE_TYPES.length })),
    ...forServices('Book', (type) => type.bookLabel),
    ...forServices('Schedule', (type) => type.scheduleLabel),
    ...forServices('Get quotes for', (type) => type.name),
  ];
}

function phrasesOf(request: Request): VirtualPhrase[] {
  const { text, category } = request;
  const lower = text.toLowerCase();
  const bonus =
    (POPULAR_DEFAULTS.has(lower) ? POINTS.popular : 0) +
    (BOOKING_CATEGORIES.has(category) ? POINTS.booking : 0);
  const base = { request, fullText: text, lowerFullText: lower, isBase: true, bonus: bonus + POINTS.base };
  if (QUESTION_STARTERS.has(lower.split(' ', 1).join())) return [base];

  const variants = Array.from(STARTER_PHRASES_DISPLAY, ([opener, shown]) => ({
    request,
    fullText: `${shown} ${lower.charAt(0)}${text.slice(1)}`,
    lowerFullText: `${opener} ${lower}`,
    isBase: false,
    bonus,
  }));
  return [base, ...variants];
}

function scoreOf({ lowerFullText, bonus }: VirtualPhrase, query: string): number {
  return lowerFullText === query
    ? POINTS.exact
    : bonus + (POINTS.typedShare * query.length) / lowerFullText.length;
}
