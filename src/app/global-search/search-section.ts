import { translate } from '~/core/translation/translation-service';
import type { HeaderSearchItem } from '~/shell/search/header-provider';

export interface SearchSection {
  title: string;
  icon: string;
  items: readonly HeaderSearchItem[];
  /** More entries match than it shows. */
  isCut?: boolean;
}

/** Nobody reads on after so many entries of one kind, but types another letter. */
const SHOWN = 20;

/** What the text finds: it is part of an entry's title or of one of its other words, as they read on the screen. */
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

/** "chloe" finds "Chloé". */
function fold(text: string): string {
  return text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
}
