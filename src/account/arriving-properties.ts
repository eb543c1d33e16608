import { Injectable, inject } from '@angular/core';
import { VeskStorage } from '~/core/storage/vesk-storage';

const LONGEST_WAIT = 10 * 60_000;

/**
 * A direct integration brings its properties some minutes after it was connected. Until there are more of them,
 * for ten minutes at most, the property list is read anew each time.
 */
@Injectable({ providedIn: 'root' })
export class ArrivingProperties {
  private readonly storage = inject(VeskStorage);

  async areExpected(): Promise<boolean> {
    if (!(await this.storage.retrieve('justAddedDirectIntegration'))) return false;
    const since = await this.storage.retrieve<string>('timeIntegrationAdded');
    if (Date.now() - Date.parse(since ?? '') < LONGEST_WAIT) return true;
    await this.stopWaiting();
    return false;
  }

  /** `before`: how many properties were known before the read, if any were. */
  async compare(before: number | undefined, now: number): Promise<void> {
    if (!(await this.storage.retrieve('justAddedDirectIntegration'))) return;
    const atFirst =
      (await this.storage.retrieve<number>('responseAtTimeOfAddingIntegration')) ?? before ?? now;
    if (now > atFirst) await this.stopWaiting();
    else await this.storage.save('responseAtTimeOfAddingIntegration', atFirst);
  }

  private async stopWaiting(): Promise<void> {
    await this.storage.delete('justAddedDirectIntegration');
    await this.storage.delete('timeIntegrationAdded');
    await this.storage.delete('responseAtTimeOfAddingIntegration');
  }
}
