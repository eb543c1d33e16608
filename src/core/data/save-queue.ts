import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge, Subject, timer } from 'rxjs';
import { errorMessage, isSignedOut, isUnanswered } from '../http/api-error';
import { onPageHidden } from '../navigation/page-visibility';
import { UtilService } from '../util/util-service';

type Id = string | number;

/** People who type look elsewhere. */
const FAILURE_TIME = 10_000;
/** For how many ms a save may keep the person from leaving. */
const PATIENCE = 3000;

/** Those that hold something unsaved. */
const unsavedQueues = new Set<{ owner: DestroyRef; flush(): Promise<void>; forget(): void }>();

/** Saves what any page still holds, while the account and the document may do so. People who leave do not wait for long. */
export async function saveAllQueues(): Promise<void> {
  const saved = Promise.all([...unsavedQueues].map((queue) => queue.flush()));
  await Promise.race([saved, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
}

/** At a change of account: what was typed is not for the next one. */
export function forgetAllQueues(): void {
  for (const queue of unsavedQueues) queue.forget();
}

/**
 * Saves while the person types: one save at a time, the newest value last, and what is left before the page
 * goes. A failure is shown until the next try; the value stays in the queue and goes again with the next one, or when
 * the line comes back, also after the page has gone.
 *
 *     private readonly notes = new SaveQueue((text: string, jobId) => this.jobs.saveNote(jobId, text));
 *
 *     <textarea (input)="notes.push(note.value, job.id)"></textarea> @if (notes.unsaved()) { Saving… }
 *
 * Create it where `inject()` works: in a component, or in a service, where what has failed outlives the page. Values
 * of different ids (records, fields) do not replace each other. While anything is unsaved, the browser asks before
 * the tab goes.
 */
export class SaveQueue<T> {
  private readonly util = inject(UtilService);
  private readonly waiting = new Map<Id, T>();
  private readonly dirty = signal(false);
  private timer?: ReturnType<typeof setTimeout>;
  private sending?: Promise<void>;
  private readonly sent = new Subject<Id>();
  readonly owner = inject(DestroyRef);

  /** Something has not reached the back end yet. */
  readonly unsaved = this.dirty.asReadonly();

  /**
   * `quiet`: for how many ms nothing may be typed before a save starts. `showStored`: for a screen that shows the stored
   * state again after a failure; the failed value is then not sent again, unless the page has gone.
   */
  constructor(
    private readonly save: (value: T, id: Id) => Promise<unknown>,
    private readonly quiet = 600,
    private readonly showStored?: (id: Id) => void,
  ) {
    onPageHidden(() => this.flush());
    this.owner.onDestroy(() => this.flush());
    fromEvent(document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => document.hidden && this.flush());
  }

  push(value: T, id: Id = ''): void {
    this.waiting.set(id, value);
    this.dirty.set(true);
    // The last in the order of what was typed.
    unsavedQueues.delete(this);
    unsavedQueues.add(this);
    window.addEventListener('beforeunload', this.askBeforeLeaving);
    window.addEventListener('online', this.sendAgain);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.flush(), this.quiet);
  }

  /** Saves now. Resolves when nothing more is under way; `unsaved` tells whether something failed. */
  flush(): Promise<void> {
    clearTimeout(this.timer);
    if (this.waiting.size) this.sending ??= this.sendAll();
    return this.sending ?? Promise.resolve();
  }

  /** Gives up what has not been saved. */
  forget(): void {
    clearTimeout(this.timer);
    this.waiting.clear();
    this.dirty.set(false);
    this.letGo();
  }

  private readonly askBeforeLeaving = (leaving: Event) => {
    leaving.preventDefault();
    void this.flush();
  };

  private readonly sendAgain = () => void this.flush();

  private async sendAll(): Promise<void> {
    // What a page left behind is older, perhaps of the same record, and must not take the place of this.
    for (const queue of unsavedQueues) {
      if (queue === this) break;
      if (queue.owner.destroyed) await queue.flush();
    }
    const failed = new Map<Id, { value: T; error: unknown }>();
    let message = '';
    // Takes in what is pushed meanwhile.
    for (const [id, value] of this.waiting) {
      this.waiting.delete(id);
      failed.delete(id);
      this.sent.next(id);
      try {
        await (async () => this.save(value, id))();
      } catch (error) {
        failed.set(id, { value, error });
        message = errorMessage(error);
      }
    }
    this.sending = undefined;
    const givenUp = [...failed].filter(([, { error }]) => this.givesUp(error)).map(([id]) => id);
    for (const [id, { value }] of failed) if (!givenUp.includes(id)) this.waiting.set(id, value);
    this.dirty.set(this.waiting.size > 0);
    if (!this.waiting.size) this.letGo();
    const sentAgain = this.sent.pipe(filter((id) => failed.has(id)));
    if (failed.size) this.util.showError(message, merge(timer(FAILURE_TIME), sentAgain));
    for (const id of givenUp) this.showStored?.(id);
  }

  /** Never what the end of the session has held up. On a page that has gone, nobody would see what is put back. */
  private givesUp(error: unknown): boolean {
    if (isSignedOut(error)) return false;
    return this.owner.destroyed ? !isUnanswered(error) : !!this.showStored;
  }

  private letGo(): void {
    unsavedQueues.delete(this);
    window.removeEventListener('beforeunload', this.askBeforeLeaving);
    window.removeEventListener('online', this.sendAgain);
  }
}
