import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { isNotFound, isRefusal, missingRecord } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';

const MESSAGE_TIME = 3000;

type Failure = string | (() => Promise<string>);

/** The editor's writes: one at a time, in the order in which they were asked for, also when the page has gone. */
@Injectable({ providedIn: 'root' })
export class ChecklistSaves {
  private readonly util = inject(UtilService);
  private readonly queries = inject(QueryClient);
  private readonly queue = new SaveQueue((write: () => Promise<void>) => write());
  private count = 0;
  private lastFailure: unknown;

  readonly isBusy = this.queue.unsaved;

  /** Ends as the write does. */
  inTurn<T>(write: () => Promise<T>): Promise<T> {
    const work = new Promise<T>((resolve, reject) => {
      // Each carries its own changes, so none may take the place of another.
      this.queue.push(() => write().then(resolve, reject), this.count++);
      void this.queue.flush();
    });
    work.catch((error: unknown) => this.readAgainAfter(error));
    return work;
  }

  /** Resolves with whether it has succeeded. If not, `failure` has been shown, which may look for the reason first. */
  save(write: () => Promise<unknown>, failure: Failure, duration?: number): Promise<boolean> {
    return this.watch(this.inTurn(write), failure, duration);
  }

  /** The same for uploads, which take too long for anything to wait behind them. */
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

  /** Resolves when all that was asked for so far has ended. */
  settled(): Promise<void> {
    return this.queue.flush();
  }

  complain(message: string, duration = MESSAGE_TIME): void {
    this.util.showError(message, duration);
  }

  /**
   * What was refused may have been for something that others have deleted. Also tells whether the list is gone. Once
   * for each failure, though more than one method here may hear of it.
   */
  private readAgainAfter(error: unknown): void {
    if (isRefusal(error) && error !== this.lastFailure) this.queries.invalidate(['checklists', 'cards']);
    this.lastFailure = error;
  }
}
