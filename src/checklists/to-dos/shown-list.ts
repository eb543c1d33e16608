import { Injectable, computed, effect, inject, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import type { ToDoCard } from '~/models/to-do-card';
import { AddressesService } from '~/properties/shared/addresses-service';
import { checklistExample } from '../checklist-example';
import { LastOpenList } from '../last-open-list';
import { ToDosProvider } from '../shared/to-dos-provider';
import { KeptDrafts } from './editing/kept-drafts';

const DEMO_CARDS: QuerySource<ToDoCard[]> = {
  key: ['demo', 'checklist-cards'],
  fetch: async () => (await import('./demo-checklist-cards')).DEMO_CHECKLIST_CARDS,
};

/** The property and the checklist that the editor shows, or those of the example. The page provides this service. */
@Injectable()
export class ShownList {
  private readonly params = inject(PageParams);
  private readonly viewer = inject(Viewer);
  private readonly client = inject(ClientService);
  private readonly toDos = inject(ToDosProvider);
  private readonly lastOpen = inject(LastOpenList);
  private readonly drafts = inject(KeptDrafts);

  readonly example = checklistExample();
  readonly properties = query(() => this.example()?.properties() ?? this.client.properties);
  // Every opening reads lists and cards again: others may have changed them.
  readonly lists = query(() => this.example()?.checklists() ?? { ...this.toDos.allLists, age: 0 });

  private readonly property = computed(() => {
    const wanted = Number(this.params.get('addressId') ?? this.viewer.propertyId());
    const all = this.properties.data();
    return all?.find(({ id }) => id === wanted) ?? all?.[0];
  });
  readonly addressId = computed(() => this.property()?.id ?? null);

  readonly listId = computed(() => {
    const lists = this.lists.data() ?? [];
    const wanted = Number(this.params.get('taskListId'));
    if (lists.some(({ id }) => id === wanted)) return wanted;
    // Waits for the read under way: the wanted list may be new.
    return wanted && this.lists.fetching() ? null : this.lastOpen.getSelectedTaskListId(lists);
  });
  readonly list = computed(() => this.lists.data()?.find(({ id }) => id === this.listId()));

  readonly cards = query(() => {
    const id = this.listId();
    if (id === null) return null;
    return this.example() ? DEMO_CARDS : { ...this.toDos.getListDetail(id), age: 0 };
  });
  readonly reads = together(this.properties, this.lists, this.cards);

  readonly editing = computed(() => {
    const listId = this.listId();
    const addressId = this.addressId();
    return listId && addressId ? untracked(() => this.drafts.of({ listId, addressId })) : null;
  });

  constructor() {
    const addresses = inject(AddressesService);
    effect(() => {
      const property = !this.example() && this.addressId() && untracked(this.property);
      if (!property || property.id === untracked(this.viewer.propertyId)) return;
      untracked(() => addresses.setCurrentAddress(property));
    });
    effect(() => {
      const id = this.listId();
      if (this.example() || id === null) return;
      this.lastOpen.remember(id);
      untracked(() => this.forgetMissingList(id));
    });
    effect(() => {
      const lists = this.lists.data();
      if (lists) this.drafts.keepOnly(lists);
    });
  }

  /** Shows another property, with the first list. */
  changeAddress(addressId: number): void {
    if (addressId === this.addressId()) return;
    this.editing()?.toDos.leaveEditors();
    const taskListId = this.lists.data()?.[0]?.id;
    this.params.set({ addressId, taskListId });
  }

  changeList(taskListId: number): void {
    this.params.set({ taskListId });
  }

  /** Drops the id of a missing list, for which the editor would wait at every later read. */
  private forgetMissingList(shownId: number): void {
    const wanted = this.params.get('taskListId');
    if (wanted !== undefined && Number(wanted) !== shownId) this.params.set({ taskListId: undefined });
  }
}
