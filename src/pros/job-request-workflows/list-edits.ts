import { computed, inject, Injectable, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient } from '~/core/data/query-client';
import type { QueryKey } from '~/core/data/query-keys';
import { SaveQueue } from '~/core/data/save-queue';
import type { ClientSettings } from '~/models/client-settings';
import type { ProEntry, ProPriorityList } from '~/models/pro-priority-list';
import type { ListName } from '../list-choice';
import { ProsService } from '../shared/pros-service';
import { inOrderOf, withAutoAssign, withBlocked } from './list-changes';

type Cutoffs = ClientSettings['reschedule'];

const QUIET = 200;

/**
 * Saves changes of priority lists and cut-offs, one at a time, each for its own list. Changes show at once. If a save
 * fails, a toast says so, and the stored values show again. This is a service, since saves outlive their page.
 */
@Injectable({ providedIn: 'root' })
export class ListEdits {
  private readonly pros = inject(ProsService);
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);

  private readonly saves = new SaveQueue(
    (save: () => Promise<unknown>) => save(),
    QUIET,
    // Reads anew after a failure: the save may have succeeded.
    () => this.queries.invalidate(['pros'], this.client.settings.key),
  );

  /** The person's lists and cut-offs, shown only while something is being saved. */
  private readonly drafts = signal<{ lists: Record<string, ProPriorityList>; cutoffs?: Cutoffs }>({
    lists: {},
  });
  private readonly unsaved = computed(() => (this.saves.unsaved() ? this.drafts() : { lists: {} }));

  unsavedList(name: ListName): ProPriorityList | undefined {
    return this.unsaved().lists[idOf(name)];
  }

  unsavedCutoffs(): Cutoffs | undefined {
    return this.unsaved().cutoffs;
  }

  saveOrder(name: ListName, list: ProPriorityList): void {
    this.showList(name, list);
    this.saves.push(async () => {
      // Reads the stored list, to send it whole: only its order has changed here.
      const stored = await this.pros.getPros(name.categoryId, name.addressId);
      const newest = inOrderOf(list, stored);
      await this.pros.updateProsPriorities(newest, name.categoryId, name.addressId);
      this.queries.set(this.keyOf(name), newest);
    }, idOf(name));
  }

  saveAutoAssign(name: ListName, list: ProPriorityList, entryId: number, isOn: boolean): void {
    this.showList(name, withAutoAssign(list, entryId, isOn));
    this.saves.push(async () => {
      await this.pros.updateAutoAssignSettings({ ignore_homekeeper_availability: isOn }, entryId);
      const stored = this.queries.get<ProPriorityList>(this.keyOf(name));
      if (stored) this.queries.set(this.keyOf(name), withAutoAssign(stored, entryId, isOn));
    }, entryId);
  }

  saveCutoffs(cutoffs: Cutoffs, change: Partial<Cutoffs>): void {
    this.drafts.set({ ...this.unsaved(), cutoffs: { ...cutoffs, ...change } });
    this.saves.push(() => this.client.saveClientSettings({ reschedule: change }), Object.keys(change).join());
  }

  async remove(name: ListName, { object: pro }: ProEntry): Promise<void> {
    await this.saves.flush();
    await this.pros.removeProFromAddressList(name.addressId, {
      service_type_id: name.categoryId,
      homekeeper_ids: [pro.id],
    });
    await this.queries.refresh(this.keyOf(name));
  }

  /** Blocks the pro on this list and on all others. */
  async block(name: ListName, entry: ProEntry): Promise<void> {
    await this.saves.flush();
    const list = await this.pros.getPros(name.categoryId, name.addressId);
    // The step that may be refused comes first. Otherwise the pro could be off this list but not blocked.
    await this.pros.blacklistPro([entry.object.id]);
    await this.pros.updateProsPriorities(withBlocked(list, entry), name.categoryId, name.addressId);
  }

  private showList(name: ListName, list: ProPriorityList): void {
    const unsaved = this.unsaved();
    this.drafts.set({ ...unsaved, lists: { ...unsaved.lists, [idOf(name)]: list } });
  }

  private keyOf({ addressId, categoryId }: ListName): QueryKey {
    return this.pros.priorityList(categoryId, addressId).key;
  }
}

const idOf = ({ addressId, categoryId }: ListName) => `${addressId}:${categoryId}`;
