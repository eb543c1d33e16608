import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { errorMessage } from '../http/api-error';
import { onPageHidden } from '../navigation/page-visibility';
import { UtilService } from '../util/util-service';

type Id = string | number;

/**
 * Saves while the person types: one save at a time, the newest value last, and what is left before the page
 * goes. A failure is shown; the value stays in the queue and goes again with the next one.
 *
 *     private readonly notes = new SaveQueue((text: string, jobId) => this.jobs.saveNote(jobId, text));
 *
 *     <textarea (input)="notes.push(note.value, job.id)"></textarea> @if (notes.unsaved()) { Saving… }
 *
 * Create it where `inject()` works; it belongs to that component. Values of different ids (records, fields)
 * do not replace each other.
 */
export class SaveQueue<T> {
  private readonly util = inject(UtilService);
  private readonly waiting = new Map<Id, T>();
  private readonly dirty = signal(false);
  private timer?: ReturnType<typeof setTimeout>;
  private sending?: Promise<void>;

  /** Something has not reached the back end yet. */
  readonly unsaved = this.dirty.asReadonly();

  /** `quiet`: for how many ms nothing may be typed before a save starts. */
  constructor(
    private readonly save: (value: T, id: Id) => Promise<unknown>,
    private readonly quiet = 600,
  ) {
    onPageHidden(() => this.flush());
    inject(DestroyRef).onDestroy(() => this.flush());
    fromEvent(document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => document.hidden && this.flush());
    fromEvent(window, 'beforeunload')
      .pipe(takeUntilDestroyed())
      // Leaving would cut off the save that is under way, so the browser asks first.
      .subscribe((event) => this.sending && event.preventDefault());
  }

  push(value: T, id: Id = ''): void {
    this.waiting.set(id, value);
    this.dirty.set(true);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.flush(), this.quiet);
  }

  /** Saves now. Resolves when nothing more is under way; `unsaved` tells whether something failed. */
  flush(): Promise<void> {
    clearTimeout(this.timer);
    if (this.waiting.size) this.sending ??= this.sendAll();
    return this.sending ?? Promise.resolve();
  }

  private async sendAll(): Promise<void> {
    const failed = new Map<Id, T>();
    let message = '';
    // Takes in what is pushed meanwhile.
    for (const [id, value] of this.waiting) {
      this.waiting.delete(id);
      failed.delete(id);
      try {
        await (async () => this.save(value, id))();
      } catch (error) {
        failed.set(id, value);
        message = errorMessage(error);
      }
    }
    for (const [id, value] of failed) this.waiting.set(id, value);
    this.sending = undefined;
    this.dirty.set(failed.size > 0);
    if (message) this.util.showError(message);
  }
}
