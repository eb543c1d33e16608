import { Injectable, signal } from '@angular/core';
import { isolate } from '../format/isolate';

/** Translations, by the English text. */
type Table = ReadonlyMap<string, string>;

const TRANSLATED_LANGUAGES = ['pt', 'es', 'ru', 'fr', 'de'];
const MISSING: Table = new Map();

const tables = signal<readonly Table[]>([], {
  equal: (old, next) => old.length === next.length && old.every((table, index) => table === next[index]),
});
const language = signal('en');

/** The language that the screen shows. */
export const displayLanguage = language.asReadonly();

/** The values for the placeholders of a text, such as `{name}`. */
export type TextValues = Readonly<Record<string, string | number | null | undefined>>;

/**
 * The text in the display language, or unchanged if it has no translation (names, addresses, numbers). Reads a signal:
 * templates and `computed` follow a change of the language.
 *
 * Translate a sentence whole: `translate('{name} offers {n}%', { name, n })`. Pass names as they are: those written
 * from right to left do not disturb the sentence.
 */
export function translate(text: string, values?: TextValues): string {
  const wording =
    tables()
      .find((table) => table.get(text))
      ?.get(text) ?? text;
  if (!values) return wording;
  return wording.replace(/\{(\w+)\}/g, (place, name: string) =>
    Object.hasOwn(values, name) ? isolate(String(values[name] ?? '')) : place,
  );
}

/**
 * Loads the texts of the display language, which local storage "language" names. English needs none: its texts are the
 * keys. The first screen has a small table of its own; the table of all pages comes with the first page.
 */
@Injectable({ providedIn: 'root' })
export class TranslationService {
  private wanted = '';
  private hasPages = false;
  private latest = Promise.resolve();
  private readonly loaded = new Map<string, Promise<Table>>();

  /** Call this after each write of "language", and once before the first screen is drawn. */
  notifyLanguageChange(): Promise<void> {
    return this.preview(this.getLanguage());
  }

  getLanguage(): string {
    return localStorage.getItem('language') || 'en';
  }

  setLanguage(wanted: string): Promise<void> {
    localStorage.setItem('language', wanted);
    return this.notifyLanguageChange();
  }

  /** Shows the screen in a language that the person has not settled on. `notifyLanguageChange` takes it back. */
  preview(wanted: string): Promise<void> {
    this.wanted = wanted;
    return (this.latest = this.show());
  }

  /** Loads the texts of all pages. Wait for this before drawing a page, so that nothing begins in English. */
  addPages(): Promise<void> {
    this.hasPages = true;
    return (this.latest = this.show());
  }

  private async show(): Promise<void> {
    const { wanted, hasPages } = this;
    const names = hasPages ? [wanted, `${wanted}-pages`] : [wanted];
    const found = TRANSLATED_LANGUAGES.includes(wanted) ? names.map((name) => this.load(name)) : [];
    const next = await Promise.all(found);
    // If the language or `hasPages` has changed meanwhile, a newer call decides.
    if (wanted !== this.wanted || hasPages !== this.hasPages) return this.latest;
    tables.set(next);
    language.set(wanted);
    // Browsers style the whole page anew when `lang` is written, even if it stays the same.
    const page = document.documentElement;
    if (page.lang !== wanted) page.lang = wanted;
  }

  private load(name: string): Promise<Table> {
    const known = this.loaded.get(name) ?? this.fetch(name);
    this.loaded.set(name, known);
    return known;
  }

  private async fetch(name: string): Promise<Table> {
    // The limit is for both tries together, since the first screen waits.
    const signal = AbortSignal.timeout(10_000);
    const read = async () => {
      const response = await fetch(`assets/i18n/${name}.json`, { signal });
      return new Map(Object.entries((await response.json()) as Record<string, string>));
    };
    try {
      return await read().catch(read);
    } catch (error) {
      console.warn(`The texts of "${name}" could not be loaded, English is shown.`, error);
      this.loaded.delete(name);
      return MISSING;
    }
  }
}
