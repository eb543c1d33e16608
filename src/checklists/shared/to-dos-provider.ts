import { Injectable, inject } from '@angular/core';
import type { PagedSource } from '~/core/data/paged-query';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import type { QueryKey } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { translate } from '~/core/translation/translation-service';
import type { JobToDoRoom, ToDoMark } from '~/models/job-to-do-room';
import type { PhotoNote } from '~/models/photo-note';
import type { TaskCategoryOption, TextNote, ToDo, ToDoBody, ToDoCard } from '~/models/to-do-card';
import type { AppliedJob, RemoteInspectionState, ToDoList } from '~/models/to-do-list';
import { type NewPhotoNote, PhotoNotesService } from '~/properties/shared/photo-notes/photo-notes-service';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { type CardsChange, cardChanges } from '../card-changes';
import { type ItemRef, hasToDos } from '../card-items';
import { buildRoomIcons } from './job-to-dos';
import { TextNotesService } from './text-notes-service';

/** The customer's answer about one to-do of a job. */
export interface ToDoAnswer {
  task_id: number;
  performance: ToDoMark;
  job_task_options?: { id: number; value: string | string[] }[];
}

export interface NewList extends Pick<ToDoList, 'title' | 'description'> {
  before_after_photos_state: RemoteInspectionState;
}

/** A list, and the property at which it is edited: 0 for none. */
export interface ListAt {
  addressId: number;
  listId: number;
}

export const LISTS_PER_PAGE = 25;

const LISTS: QueryKey = ['checklists', 'lists'];
const APPLIED_JOBS: QueryKey = ['checklists', 'applied-jobs'];
const TIMES = { age: 300_000, keep: 900_000 };

/**
 * The checklists of the account and of its jobs. After most writes, `allLists` and `getListDetail` show the change at
 * once.
 */
@Injectable({ providedIn: 'root' })
export class ToDosProvider {
  private readonly http = inject(HttpClientService);
  private readonly textNotes = inject(TextNotesService);
  private readonly queries = inject(QueryClient);
  private readonly scheduleWrites = inject(ScheduleWrites);
  private readonly photoNotes = inject(PhotoNotesService);

  /** The newest list first. After a list is made, the editor opens the first. */
  readonly allLists: QuerySource<ToDoList[]> = {
    key: [...LISTS, 'all'],
    fetch: async () =>
      (await this.http.get<ToDoList[] | null>('api/v1/customer/task-lists?per_page=1000&page=1')) ?? [],
    ...TIMES,
  };

  /** The types of custom fields. */
  readonly taskCategoryOptions: QuerySource<TaskCategoryOption[]> = {
    key: ['checklists', 'field-types'],
    fetch: () => this.http.get('api/v1/customer/task-category-options'),
    age: 1_800_000,
    keep: 3_600_000,
  };

  /** Like `getAllToDoLists`, but in one piece, for a search or an export. */
  listsAt(addressIds: readonly number[]): QuerySource<ToDoList[]> {
    const path = api`api/v1/customer/task-lists?${{ per_page: 1000, page: 1, 'filters[address_ids]': addressIds }}`;
    return { key: [...LISTS, 'at', addressIds], fetch: () => this.http.get(path), ...TIMES };
  }

  /** The lists used at one of these properties; without properties, all lists. */
  getAllToDoLists(addressIds: readonly number[]): PagedSource<ToDoList> {
    const per_page = LISTS_PER_PAGE;
    return {
      key: [...LISTS, 'paged', addressIds],
      perPage: per_page,
      fetch: (page) =>
        this.http.getPage(
          api`api/v1/customer/task-lists?${{ per_page, page, 'filters[address_ids]': addressIds }}`,
        ),
      ...TIMES,
    };
  }

  /** The list's cards in their order, with their icons. */
  getListDetail(listId: number): QuerySource<ToDoCard[]> {
    const path = api`api/v1/customer/task-lists/${listId}/tasks?includes=tasks,notes,photos`;
    return {
      key: ['checklists', 'cards', listId],
      fetch: async () => buildRoomIcons((await this.http.get<ToDoCard[]>(path)).map(wholeCard)),
      ...TIMES,
    };
  }

  /** Whether a checklist has to-dos in this room. Rooms are only on lists that were made for their property. */
  async hasToDosIn(addressId: number, roomId: number): Promise<boolean> {
    const lists = (await this.queries.fetch(this.allLists, 0)).filter(
      (list) => list.address_id === addressId,
    );
    const cards = await Promise.all(lists.map(({ id }) => this.queries.fetch(this.getListDetail(id), 0)));
    return hasToDos(cards.flat().filter(({ id }) => id === roomId));
  }

  /** The coming jobs with this list, the next one first. */
  getAppliedJobs(listId: number): QuerySource<AppliedJob[]> {
    return {
      key: [...APPLIED_JOBS, listId],
      fetch: () => this.http.get(api`api/v1/customer/task-lists/${listId}/applied-jobs`),
      ...TIMES,
    };
  }

  /** For the question before a list is deleted: "18 coming jobs use it." Empty if no job does. */
  async usesOf(listId: number): Promise<string> {
    const n = (await this.queries.fetch(this.getAppliedJobs(listId), 0)).length;
    return n ? translate(n === 1 ? '1 coming job uses it.' : '{n} coming jobs use it.', { n }) : '';
  }

  /** Reads the lists again after a change made elsewhere. Resolves when the screen shows it, and never rejects. */
  refreshLists(): Promise<void> {
    return this.queries.refresh(LISTS);
  }

  /** Like `refreshLists`, but for a list's cards, for example after `PhotoList` has saved photos. */
  refreshCards(listId: number): Promise<void> {
    return this.queries.refresh(this.getListDetail(listId).key);
  }

  async createList(list: NewList): Promise<ToDoList> {
    const body = { all_addresses: true, ...list };
    const created = { ...list, ...(await this.http.post<ToDoList>('api/v1/customer/task-lists', body)) };
    this.changeLists((lists) => [created, ...lists.filter(({ id }) => id !== created.id)]);
    return created;
  }

  async updateTaskList(listId: number, changes: Partial<NewList>): Promise<void> {
    await this.http.put(api`api/v1/customer/task-lists/${listId}`, changes);
    this.changeList(listId, changes);
  }

  updateListBeforeAfterPhotos(listId: number, state: RemoteInspectionState): Promise<void> {
    return this.updateTaskList(listId, { before_after_photos_state: state });
  }

  async deleteList(listId: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/task-lists/${listId}`);
    this.changeLists((lists) => lists.filter(({ id }) => id !== listId));
    this.scheduleWrites.jobsChanged();
  }

  /** The back end refuses a list that holds rooms of a property. */
  async copyListToAddress({ addressId, listId }: ListAt, targetAddressId: number): Promise<void> {
    await this.http.post(api`api/v1/customer/addresses/${addressId}/task-lists/${listId}/copy-task-list`, {
      target_address_id: targetAddressId,
    });
    this.queries.invalidate(LISTS);
  }

  async updateDefaultList({ addressId, listId }: ListAt): Promise<void> {
    await this.http.put(api`api/v1/customer/addresses/${addressId}/assign-default-address-task-list`, {
      address_task_list_id: listId,
    });
    this.queries.invalidate(LISTS);
    this.jobsChanged();
  }

  /** Gives one of `defaultKeys` to the list, or takes it away if `value` is false. */
  async saveDefaultList(
    listId: number,
    setting: { key: string; value: boolean },
    addressId?: number | null,
  ): Promise<void> {
    await this.saveSettings(listId, {
      address_task_list_id: listId,
      ...(addressId && { address_id: addressId }),
      settings: [setting],
    });
    this.changeLists((lists) => lists.map((list) => withDefault(list, listId, setting)));
    this.jobsChanged();
  }

  async saveBlockCompleteOnMissingFields(listId: number, value: boolean): Promise<void> {
    await this.saveSettings(listId, { settings: [{ key: 'block_complete_on_missing_fields', value }] });
    this.changeList(listId, { block_complete_on_missing_fields: value });
  }

  /** Makes a card. It is on no list until `updateGroup` has put it there. */
  async addGroup(name: string): Promise<ToDoCard> {
    const card = await this.http.post<ToDoCard>('api/v1/customer/address-task-groups', { name });
    return wholeCard({ ...card, name, category: card.category ?? 'group', type: card.type ?? 'group' });
  }

  /** Puts a card at the end of a list. */
  async updateGroup(listId: number, card: ToDoCard): Promise<void> {
    await this.http.post(api`api/v1/customer/address-task-groups/${card.id}/add-to-task-list`, {
      id: card.id,
      address_task_list_id: listId,
    });
    this.changeCards(listId, cardChanges.addCard(card));
  }

  async updateGroupName(listId: number, cardId: number, name: string): Promise<void> {
    await this.http.put(api`api/v1/customer/address-task-groups/${cardId}`, { name });
    this.changeCards(listId, cardChanges.renameCard(cardId, name));
  }

  /** Takes a card off the list. */
  async deleteGroup(listId: number, cardId: number): Promise<void> {
    await this.http.post(api`api/v1/customer/address-task-groups/${cardId}/remove-from-task-list`, {
      address_task_list_id: listId,
    });
    this.changeCards(listId, cardChanges.removeCard(cardId));
  }

  async updateMultipleGroups(listId: number, body: object): Promise<void> {
    await this.http.put(api`api/v1/customer/task-lists/${listId}/set-task-groups`, body);
    void this.refreshCards(listId);
  }

  async updateRoomPriority(listId: number, cardIds: readonly number[]): Promise<void> {
    await this.http.put(api`api/v1/customer/task-lists/${listId}/set-groups-display-order`, {
      address_task_list_id: listId,
      address_task_group_ids_in_order: cardIds.join(','),
    });
    this.changeCards(listId, cardChanges.orderCards(cardIds));
  }

  /** Orders the to-dos, notes and photos of a card. */
  async setItemsDisplayOrder(listId: number, cardId: number, items: readonly ItemRef[]): Promise<void> {
    await this.http.put(api`api/v1/customer/address-task-groups/${cardId}/set-items-display-order`, {
      id: cardId,
      items_in_order: items.map(({ type, id }) => ({ type, id })),
    });
    this.changeCards(listId, cardChanges.orderItems(cardId, items));
  }

  /** Orders the to-dos of a card among themselves. */
  async updateToDoOrder(listId: number, cardId: number, toDoIds: readonly number[]): Promise<void> {
    await this.http.put(api`api/v1/customer/task-lists/${listId}/set-tasks-display-order`, {
      address_task_groups: [{ address_task_group_id: cardId, address_task_ids_in_order: toDoIds.join(',') }],
    });
    this.changeCards(listId, cardChanges.orderToDos(cardId, toDoIds));
  }

  /** Resolves with a new to-do for each card, in the order of the cards. */
  async addToDo({ addressId, listId }: ListAt, cardIds: readonly number[], toDo: ToDoBody): Promise<ToDo[]> {
    const created = await this.http.post<ToDo[]>(
      api`api/v1/customer/addresses/${addressId}/task-lists/${listId}/tasks`,
      {
        task_type: 'cleaning',
        ...toDo,
        address_task_group_ids: cardIds,
        address_id: addressId,
        address_task_list_id: listId,
      },
    );
    this.changeCards(listId, cardChanges.addToDos(cardIds, created));
    return created;
  }

  /** Fields missing in `changes` stay; a field with null or undefined is emptied. */
  async updateToDo(list: ListAt, toDoId: number, changes: Partial<ToDoBody>): Promise<ToDo> {
    const toDo = await this.http.put<ToDo>(toDoPath(list, toDoId), changes);
    this.changeCards(list.listId, cardChanges.changeItem('tasks', toDoId, toDo));
    return toDo;
  }

  async deleteToDo(list: ListAt, toDoId: number): Promise<void> {
    await this.http.delete(toDoPath(list, toDoId));
    this.changeCards(list.listId, cardChanges.removeItem('tasks', toDoId));
  }

  async addRoomNote(listId: number, cardId: number, body: string): Promise<TextNote> {
    const note = await this.textNotes.createTextNote('address_task_group', cardId, body);
    this.changeCards(listId, cardChanges.addItem('notes', cardId, note));
    return note;
  }

  async updateRoomNote(listId: number, noteId: number, body: string): Promise<void> {
    await this.http.put(api`api/v1/customer/text-notes/${noteId}`, { body });
    this.changeCards(listId, cardChanges.changeItem('notes', noteId, { body }));
  }

  async deleteRoomNote(listId: number, noteId: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/text-notes/${noteId}`);
    this.changeCards(listId, cardChanges.removeItem('notes', noteId));
  }

  /** Adds a photo whose file is stored already. New photos go through `PhotoList`. */
  addGroupPhotoNote(listId: number, cardId: number, url: string, caption: string): Promise<PhotoNote> {
    return this.addPhotoNote(listId, { type: 'group', object_id: cardId, photo_url: url, caption });
  }

  addGroupTaskPhotoNote(listId: number, toDoId: number, url: string, caption: string): Promise<PhotoNote> {
    return this.addPhotoNote(listId, { type: 'task', object_id: toDoId, photo_url: url, caption });
  }

  /** The rooms of a past or ongoing job, with their icons. Before the pros start there are none. */
  getToDosForPastJob(jobId: number): QuerySource<JobToDoRoom[]> {
    return {
      key: ['jobs', 'rooms', jobId],
      fetch: async () =>
        buildRoomIcons(await this.http.get<JobToDoRoom[]>(api`api/v1/customer/cleanings/${jobId}/rooms`)),
    };
  }

  /** Gives the jobs this checklist; null takes their checklists away. */
  async assignListToJob(jobIds: number[], listId: number | null): Promise<void> {
    await this.http.put('api/v1/customer/cleanings/assign-address-task-list-jobs', {
      job_ids: jobIds,
      address_task_list_id: listId,
    });
    this.jobsChanged();
  }

  /** Saves the customer's answers. The screen shows them at once, without another read. */
  async updateInputedToDos(payload: { to_dos: ToDoAnswer[] }, jobId: number): Promise<void> {
    await this.http.put(api`api/v1/customer/cleanings/${jobId}/to-dos`, payload);
    const { key } = this.getToDosForPastJob(jobId);
    const rooms = this.queries.get<JobToDoRoom[]>(key);
    if (rooms) this.queries.set(key, withAnswers(rooms, payload.to_dos));
  }

  private async saveSettings(listId: number, body: object): Promise<void> {
    await this.http.put(api`api/v1/customer/task-lists/${listId}/settings`, body);
  }

  private async addPhotoNote(listId: number, note: NewPhotoNote): Promise<PhotoNote> {
    const created = await this.photoNotes.createPhotoNote({ ...note, caption: note.caption || null });
    void this.refreshCards(listId);
    return created;
  }

  /** Shows the change at once. The read that follows brings what the back end has made of it. */
  private changeLists(change: (lists: ToDoList[]) => ToDoList[]): void {
    const lists = this.queries.get<ToDoList[]>(this.allLists.key);
    if (lists) this.queries.set(this.allLists.key, change(lists));
    this.queries.invalidate(LISTS);
  }

  private changeList(listId: number, changes: Partial<ToDoList>): void {
    this.changeLists((lists) => lists.map((list) => (list.id === listId ? { ...list, ...changes } : list)));
  }

  private changeCards(listId: number, change: CardsChange): void {
    const { key } = this.getListDetail(listId);
    const cards = this.queries.get<ToDoCard[]>(key);
    if (cards) this.queries.set(key, change(cards));
    this.queries.invalidate(key);
    // Marks the applied jobs as old, too: some may have begun meanwhile.
    this.queries.invalidate(APPLIED_JOBS);
  }

  private jobsChanged(): void {
    this.queries.invalidate(APPLIED_JOBS);
    this.scheduleWrites.jobsChanged();
  }
}

const toDoPath = ({ addressId, listId }: ListAt, toDoId: number): string =>
  api`api/v1/customer/addresses/${addressId}/task-lists/${listId}/tasks/${toDoId}`;

const wholeCard = (card: ToDoCard): ToDoCard => ({
  ...card,
  tasks: card.tasks ?? [],
  notes: card.notes ?? [],
  photos: card.photos ?? [],
});

/** A default has one list: giving it to a list takes it from the others. */
function withDefault(
  list: ToDoList,
  listId: number,
  { key, value }: { key: string; value: boolean },
): ToDoList {
  if (!value && list.id !== listId) return list;
  const others = (list.default_list_settings ?? []).filter((setting) => setting.key !== key);
  return { ...list, default_list_settings: value && list.id === listId ? [...others, { key }] : others };
}

function withAnswers(rooms: JobToDoRoom[], answers: ToDoAnswer[]): JobToDoRoom[] {
  return rooms.map((room) => ({
    ...room,
    todos: room.todos.map((toDo) => {
      const answer = answers.find(({ task_id }) => task_id === toDo.id);
      if (!answer) return toDo;
      const options = toDo.options?.map((option) => {
        const value = answer.job_task_options?.find(({ id }) => id === option.id)?.value;
        if (value === undefined) return option;
        return { ...option, customer_value: Array.isArray(value) ? JSON.stringify(value) : value };
      });
      return { ...toDo, customer_performance: answer.performance, options };
    }),
  }));
}
