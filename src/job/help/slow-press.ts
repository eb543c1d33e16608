import { DestroyRef, inject } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { UtilService } from '~/core/util/util-service';

/** For rows that read something before they lead on: one at a time, with the loading bar, a failure as a toast. */
export class SlowPress {
  private readonly lifetime = inject(DestroyRef);
  private readonly util = inject(UtilService);
  private isRunning = false;

  /** `isWanted` turns false once the person has left the page. */
  @Loading({ bar: true })
  async run(work: (isWanted: () => boolean) => Promise<void>): Promise<void> {
    if (this.isRunning) return;
    this.isRunning = true;
    try {
      await work(() => !this.lifetime.destroyed);
    } catch (error) {
      this.util.showError(errorMessage(error));
    } finally {
      this.isRunning = false;
    }
  }
}
