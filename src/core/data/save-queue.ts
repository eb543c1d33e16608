import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge, Subject, timer } from 'rxjs';
import { errorMessage } from '../http/api-error';
import { onPageHidden } from '../navigation/page-visibility';
import { UtilService } from '../util/util-service';

type Id = string | number;

/** People who type look elsewhere. */
const FAILURE_TIME = 10_000;
/** For how many ms a save may keep the person from leaving. */
const PATIENCE = 3000;

/** Those that hold something unsaved. */
const unsavedQueues = new Set<{ flush(): Promise<void>; forget(): void }>();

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
 * goes. A failure is shown until the next try; the value stays in the queue and goes again with the next one.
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
  private readonly owner = inject(DestroyRef);

  /** Something has not reached the back end yet. */
  readonly unsaved = this.dirty.asReadonly();

  /**
   * `quiet`: for how many ms nothing may be typed before a save starts. `putBack`: for a screen that shows the stored
   * state again after a failure; the failed value is then not sent again.
   */
  constructor(
    private readonly save: (value: T, id: Id) => Promise<unknown>,
    private readonly quiet = 600,
    private readonly putBack?: (id: Id) => void,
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
    unsavedQueues.add(this);
    window.addEventListener('beforeunload', this.askBeforeLeaving);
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

  private async sendAll(): Promise<void> {
    const failed = new Map<Id, T>();
    let message = '';
    // Takes in what is pushed meanwhile.
    for (const [id, value] of this.waiting) {
      this.waiting.delete(id);
      failed.delete(id);
      this.sent.next(id);
      try {
        await (async () => this.save(value, id))();
      } catch (error) {
        failed.set(id, value);
        message = errorMessage(error);
      }
    }
    this.sending = undefined;
    // When the session has ended, there is no message, and all goes again after the next sign-in.
    const putBack = message ? this.putBack : undefined;
    if (!putBack) for (const [id, value] of failed) this.waiting.set(id, value);
    this.dirty.set(this.waiting.size > 0);
    // Once its owner has gone, only a sign-in sends again what has failed.
    if (!this.waiting.size || (this.owner.destroyed && message)) this.letGo();
    const sentAgain = this.sent.pipe(filter((id) => failed.has(id)));
    if (failed.size) this.util.showError(message, merge(timer(FAILURE_TIME), sentAgain));
    for (const id of failed.keys()) putBack?.(id);
  }

  private letGo(): void {
    unsavedQueues.delete(this);
    window.removeEventListener('beforeunload', this.askBeforeLeaving);
  }
}
