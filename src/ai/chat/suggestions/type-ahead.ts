import { signal } from '@angular/core';
import type { AutosuggestResult } from './chat-autosuggest-service';

const NONE = -1;

/** The suggestions above the box and their keys, except Enter, which sends what the box holds. */
export class TypeAhead {
  readonly results = signal<readonly AutosuggestResult[]>([]);
  readonly highlighted = signal(NONE);

  /** `write` puts a request into the box. */
  constructor(private readonly write: (text: string) => void) {}

  show(results: readonly AutosuggestResult[]): void {
    this.results.set(results);
    this.highlighted.set(NONE);
  }

  take({ text }: AutosuggestResult): void {
    this.write(text);
    this.show([]);
  }

  onKeyDown(event: KeyboardEvent): void {
    const results = this.results();
    const index = this.highlighted();
    const row = results[index];
    if (!results.length || event.isComposing) return;
    if (event.key === 'ArrowDown') this.highlighted.set(Math.min(index + 1, results.length - 1));
    else if (event.key === 'ArrowUp') this.highlighted.set(Math.max(index - 1, NONE));
    else if (event.key === 'Escape') this.show([]);
    else if (event.key === 'Tab' && row) this.take(row);
    else return;
    event.preventDefault();
  }
}
