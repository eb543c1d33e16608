import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { isNotFound, isRefusal, missingRecord } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';

const MESSAGE_TIME = 3000;

type Failure = string | (() => Promise<string>);

/** Sends the editor's writes one at a time, in the order of the calls, also after the page has gone. */
@Injectable({ providedIn: 'root' })
export class ChecklistSaves {
  private readonly util = inject(UtilService);
  private readonly queries = inject(QueryClient);
  private readonly queue = new SaveQueue((write: () => Promise<void>) => write());
  private count = 0;
  private lastFailure: unknown;

  readonly isBusy = this.queue.unsaved;

  /** Runs `write` after the earlier writes, and resolves or rejects as it does. */
  inTurn<T>(write: () => Promise<T>): Promise<T> {
    const work = new Promise<T>((resolve, reject) => {
      // Each write gets its own id. Otherwise, a later write would replace it in the queue.
      this.queue.push(() => write().then(resolve, reject), this.count++);
      void this.queue.flush();
    });
    work.catch((error: unknown) => this.readAgainAfter(error));
    return work;
  }

  /** Resolves with whether the write has succeeded. If not, shows `failure`, or that the record is gone. */
  save(write: () => Promise<unknown>, failure: Failure, duration?: number): Promise<boolean> {
    return this.watch(this.inTurn(write), failure, duration);
  }

  /** Like `save`, but other writes do not wait for the work, such as an upload. */
  async watch(work: Promise<unknown>, failure: Failure, duration?: number): Promise<boolean> {
    try {
      await work;
      return true;
    } catch (error) {
      this.readAgainAfter(error);
      const text = typeof failure === 'string' ? failure : await failure();
      this.complain(isNotFound(error) ? missingRecord().message : text, duration);
      return false;
    }
  }

  /** Resolves when all writes so far have ended. */
  settled(): Promise<void> {
    return this.queue.flush();
  }

  complain(message: string, duration = MESSAGE_TIME): void {
    this.util.showError(message, duration);
  }

  /**
   * Reads the cards again after a refusal: others may have deleted the item or the whole list. Several methods here
   * pass on the same failure, but the cards are read only once.
   */
  private readAgainAfter(error: unknown): void {
    if (isRefusal(error) && error !== this.lastFailure) this.queries.invalidate(['checklists', 'cards']);
    this.lastFailure = error;
  }
}
