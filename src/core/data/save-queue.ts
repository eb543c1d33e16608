import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge, Subject, timer } from 'rxjs';
import { errorMessage, isSignedOut, isUnanswered } from '../http/api-error';
import { onPageHidden } from '../navigation/page-visibility';
import { UtilService } from '../util/util-service';

type Id = string | number;

/** How long a failure is shown, in ms: long enough for people who look elsewhere while they type. */
const FAILURE_TIME = 10_000;
/** For how many ms a save may keep the person from leaving. */
const PATIENCE = 3000;

/** The queues that hold something unsaved, the one with the newest input last. */
const unsavedQueues = new Set<{ owner: DestroyRef; flush(): Promise<void>; forget(): void }>();

/** Saves what any page still holds, before the account or the document ends. Waits for `PATIENCE` ms at most. */
export async function saveAllQueues(): Promise<void> {
  const saved = Promise.all([...unsavedQueues].map((queue) => queue.flush()));
  await Promise.race([saved, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
}

/** Called before another account signs in, and at sign-out: what was typed is not for the next account. */
export function forgetAllQueues(): void {
  for (const queue of unsavedQueues) queue.forget();
}

/**
 * Saves while the person types: one save at a time, the newest value last, and the rest when the page ends. A failure
 * is shown until the next try, for 10 seconds at most. The failed value is sent again with the next value, or when the
 * connection comes back, even if the page has ended.
 *
 *     private readonly notes = new SaveQueue((text: string, jobId) => this.jobs.saveNote(jobId, text));
 *
 *     <textarea (input)="notes.push(note.value, job.id)"></textarea> @if (notes.unsaved()) { Saving… }
 *
 * Create the queue where `inject()` works: in a component, or in a service, where failed values outlive the page.
 * Values with different ids (records, fields) do not replace each other. While anything is unsaved, the browser asks
 * before it closes the tab.
 */
export class SaveQueue<T> {
  private readonly util = inject(UtilService);
  private readonly waiting = new Map<Id, T>();
  private readonly dirty = signal(false);
  private timer?: ReturnType<typeof setTimeout>;
  private sending?: Promise<void>;
  private readonly sent = new Subject<Id>();
  readonly owner = inject(DestroyRef);

  /** Whether something has not reached the back end yet. */
  readonly unsaved = this.dirty.asReadonly();

  /**
   * `quiet`: a save starts when nothing was typed for this many ms. `showStored`: shows the stored state again after a
   * failure. The failed value is then not sent again, unless the page has ended.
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
    // Moves this queue to the end: it has the newest input.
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
    // Saves first what ended pages have left behind: it is older, and must not overwrite newer values.
    for (const queue of unsavedQueues) {
      if (queue === this) break;
      if (queue.owner.destroyed) await queue.flush();
    }
    const failed = new Map<Id, { value: T; error: unknown }>();
    let message = '';
    // The loop also reaches values that are pushed meanwhile.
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

  /**
   * Whether a failed value is dropped. While the page is open: if `showStored` can show the stored value again.
   * Afterwards: if the back end has answered. Never if the session has ended.
   */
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
