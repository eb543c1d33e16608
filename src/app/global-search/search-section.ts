import { translate } from '~/core/translation/translation-service';
import type { HeaderSearchItem } from '~/shell/search/header-provider';

export interface SearchSection {
  title: string;
  icon: string;
  items: readonly HeaderSearchItem[];
  /** Whether more entries match than are shown. */
  isCut?: boolean;
}

/** The most entries of a section. People rather type another letter than read on. */
const SHOWN = 20;

/** Finds the entries that have the text in their title or in one of their other words, as the screen shows them. */
export function findItems(sections: readonly SearchSection[], text: string): SearchSection[] {
  const wanted = fold(text.trim());
  if (!wanted) return [];
  const matches = (word: string) => fold(translate(word)).includes(wanted);
  return sections
    .map((section) => {
      const items = section.items.filter((item) => matches(item.title) || item.searchTerms?.some(matches));
      return { ...section, items: items.slice(0, SHOWN), isCut: items.length > SHOWN };
    })
    .filter((section) => section.items.length);
}

/** Lets "chloe" find "Chloé". */
function fold(text: string): string {
  return text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
}
