import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient } from '~/core/data/query-client';
import { VeskStorage } from '~/core/storage/vesk-storage';

const LONGEST_WAIT = 10 * 60_000;
const LOOK_AGAIN = 15_000;

/**
 * Waits for the properties of a direct integration, which arrive some minutes after it was connected. Until there are
 * more than before, for ten minutes at most, `getMoreDetailAddresses` skips the cache, and a shown list is read again
 * and again.
 */
@Injectable({ providedIn: 'root' })
export class ArrivingProperties {
  private readonly storage = inject(VeskStorage);
  private readonly queries = inject(QueryClient);
  private timer?: ReturnType<typeof setTimeout>;

  countKnown(): number | undefined {
    return this.queries.get<unknown[]>(addressQueryKeys.list())?.length;
  }

  /**
   * Call it once an integration is connected, or being connected in another tab. `known`: the number of properties
   * before.
   */
  async expect(known = this.countKnown()): Promise<void> {
    await this.stopWaiting();
    await this.storage.save('timeIntegrationAdded', new Date().toISOString());
    if (known !== undefined) await this.storage.save('responseAtTimeOfAddingIntegration', known);
    await this.storage.save('justAddedDirectIntegration', true);
    this.lookAgainSoon();
  }

  async areExpected(): Promise<boolean> {
    if (!(await this.storage.retrieve('justAddedDirectIntegration'))) return false;
    const since = await this.storage.retrieve<string>('timeIntegrationAdded');
    if (Date.now() - Date.parse(since ?? '') < LONGEST_WAIT) return true;
    await this.stopWaiting();
    return false;
  }

  /** Stops waiting once there are new properties. `before` is the number before the read. */
  async compare(before: number | undefined, now: number): Promise<void> {
    if (!(await this.areExpected())) return;
    const atFirst =
      (await this.storage.retrieve<number>('responseAtTimeOfAddingIntegration')) ?? before ?? now;
    if (now > atFirst) return this.stopWaiting();
    await this.storage.save('responseAtTimeOfAddingIntegration', atFirst);
    this.lookAgainSoon();
  }

  private lookAgainSoon(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.queries.invalidate(addressQueryKeys.lists()), LOOK_AGAIN);
  }

  private async stopWaiting(): Promise<void> {
    await this.storage.delete('justAddedDirectIntegration');
    await this.storage.delete('timeIntegrationAdded');
    await this.storage.delete('responseAtTimeOfAddingIntegration');
  }
}
