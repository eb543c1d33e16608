import { Injectable, signal } from '@angular/core';

const TRANSLATED_LANGUAGES = ['pt', 'es', 'ru', 'fr', 'de'];
const ENGLISH: ReadonlyMap<string, string> = new Map();

const texts = signal(ENGLISH);
const language = signal('en');

/** The language in which the screen is drawn. */
export const displayLanguage = language.asReadonly();

/** What fills the `{places}` of a text. */
export type TextValues = Readonly<Record<string, string | number | null | undefined>>;

/**
 * The text in the display language, or as it is when it has no translation (names, addresses, numbers).
 * Reads a signal: templates and `computed` follow a change of the language.
 *
 * A sentence is translated whole: `translate('{name} offers {n}%', { name, n })`. Values are put in as they are.
 */
export function translate(text: string, values?: TextValues): string {
  const wording = texts().get(text) || text;
  if (!values) return wording;
  return wording.replace(/\{(\w+)\}/g, (place, name: string) =>
    Object.hasOwn(values, name) ? String(values[name] ?? '') : place,
  );
}

/** Keeps the table of the display language, local storage "language". English is the table's key and needs none. */
@Injectable({ providedIn: 'root' })
export class TranslationService {
  private wanted = '';

  /** To be called after each write of "language", and once before the first screen is drawn. */
  notifyLanguageChange(): Promise<void> {
    return this.preview(this.getLanguage());
  }

  getLanguage(): string {
    return localStorage.getItem('language') || 'en';
  }

  /** The person's language from now on. */
  setLanguage(wanted: string): Promise<void> {
    localStorage.setItem('language', wanted);
    return this.notifyLanguageChange();
  }

  /** Shows the screen in a language that the person has not settled on; `notifyLanguageChange` takes it back. */
  async preview(wanted: string): Promise<void> {
    this.wanted = wanted;
    const table = TRANSLATED_LANGUAGES.includes(wanted) ? await this.load(wanted) : ENGLISH;
    // Another language may have been picked while this one was on its way.
    if (wanted !== this.wanted) return;
    texts.set(table);
    language.set(wanted);
    document.documentElement.lang = wanted;
  }

  private async load(wanted: string): Promise<ReadonlyMap<string, string>> {
    try {
      const response = await fetch(`assets/i18n/${wanted}.json`, { signal: AbortSignal.timeout(10_000) });
      return new Map(Object.entries((await response.json()) as Record<string, string>));
    } catch (error) {
      console.warn(`The texts for "${wanted}" could not be loaded, English is shown.`, error);
      return ENGLISH;
    }
  }
}
