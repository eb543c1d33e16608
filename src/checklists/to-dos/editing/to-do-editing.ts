import { Injector, computed, inject, runInInjectionContext, signal } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import type { TaskCategoryOption, ToDo, ToDoBody, ToDoOptionBody } from '~/models/to-do-card';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { ChecklistSaves } from '../../shared/checklist-saves';
import { type ListAt, ToDosProvider } from '../../shared/to-dos-provider';
import { FIELD_TYPES, countField, fieldBody } from '../../to-do-fields';
import { Drafts } from './drafts';
import { fieldBodies, fieldsCounting, fieldsOnto } from './field-rules';
import { NewPhotos } from './new-photos';
import { ToDoDraft, type ToDoEntry, isSame } from './to-do-draft';

const SAVED_MARK_TIME = 2000;
const ESTIMATED_MINUTES = 5;

/** Adds, changes and deletes the to-dos of one list. */
export class ToDoEditing {
  private readonly injector = inject(Injector);
  private readonly queries = inject(QueryClient);
  private readonly toDos = inject(ToDosProvider);
  private readonly saves = inject(ChecklistSaves);
  private readonly confirmService = inject(ConfirmService);

  /** Stored to-dos, by their id. */
  readonly edited = new Drafts<ToDoDraft>();
  /** New to-dos, by card. */
  readonly added = new Drafts<ToDoDraft>();
  readonly hasOpenEditor = computed(() => this.edited.all().some((draft) => draft.isOpen()));
  /** The to-do whose row says "Saved". */
  readonly savedToDoId = signal<number | null>(null);
  private savedTimer?: ReturnType<typeof setTimeout>;

  constructor(private readonly at: ListAt) {}

  startAddToDoInline(cardId: number): void {
    this.leaveEditors();
    this.added.dropUntouched();
    this.added.open(cardId, () => this.createDraft(cardId, 'new'));
  }

  enterEditMode(cardId: number, toDo: ToDo): void {
    this.leaveEditors();
    const draft = this.edited.open(toDo.id, () => this.createDraft(cardId, 'stored'));
    draft.fill(toDo);
    draft.isOpen.set(true);
  }

  /** Saves and closes the open editors. A new to-do is saved only if its "Save" was pressed before. */
  leaveEditors(): void {
    for (const draft of this.edited.all()) if (draft.isOpen()) void this.saveAndExitEditMode(draft);
    for (const draft of this.added.all()) {
      if (draft.isSaving() || (draft.id() !== null && draft.isChanged())) void this.saveNewToDo(draft);
    }
  }

  /** Saves a new to-do. Its panel then closes, unless the person has typed more meanwhile. */
  async saveNewToDo(draft: ToDoDraft): Promise<void> {
    draft.isAskedAgain = draft.isSaving();
    if (draft.isAskedAgain || !this.check(draft)) return;
    const adding = this.add(draft, draft.entry());
    if (!(await draft.whileSaving(this.saves.watch(adding, 'Failed to add checklist item')))) return;
    if (draft.id() === null || !draft.isUnsaved()) this.added.drop(draft);
    else if (draft.isAskedAgain) await this.saveNewToDo(draft);
  }

  /** Also saves the new photos. If anything fails, opens the editor again. */
  async saveAndExitEditMode(draft: ToDoDraft): Promise<void> {
    if (!this.check(draft)) return;
    draft.nameCounts();
    const entry = draft.entry();
    draft.isOpen.set(false);
    draft.starWrites++;
    const isSaved =
      (await this.save(draft, () => this.writeWhole(draft, entry), 'Failed to save changes')) &&
      (await draft.whileSaving(this.savePendingToDoPhotos(draft)));
    if (!isSaved) {
      draft.isOpen.set(true);
    } else if (!draft.isOpen() && !draft.isSaving()) {
      this.markAsSaved(draft.id());
      this.edited.drop(draft);
    }
  }

  async saveTitle(draft: ToDoDraft): Promise<void> {
    const { title } = draft.entry();
    if (!title) return this.saves.complain('Title cannot be empty');
    await this.save(draft, () => this.write(draft, { title }, { title }), 'Failed to save changes');
  }

  async toggleImportant(draft: ToDoDraft): Promise<void> {
    const star = draft.form.controls.isImportant;
    const isImportant = !star.value;
    star.setValue(isImportant);
    if (draft.kind === 'new') return;
    const turn = ++draft.starWrites;
    const write = () => this.write(draft, { is_important: isImportant }, { isImportant });
    const isSaved = await this.save(draft, write, 'Failed to update');
    if (!isSaved && turn === draft.starWrites) star.setValue(draft.saved.isImportant);
  }

  async saveInventoryInline(draft: ToDoDraft): Promise<void> {
    const { item } = draft.entry();
    if (draft.kind === 'new' || !item) return;
    draft.nameCounts();
    await this.save(draft, () => this.writeItem(draft, item), 'Failed to save inventory');
  }

  async removeInventory(draft: ToDoDraft): Promise<void> {
    draft.showItem(null);
    const counts = draft.removeCounts();
    if (draft.id() === null) return;
    const isRemoved = await this.save(draft, () => this.writeItem(draft, null), 'Failed to remove inventory');
    if (isRemoved || draft.value().countsItem) return;
    draft.showItem(draft.saved.item);
    for (const field of counts) draft.form.controls.fields.push(field);
  }

  savePendingToDoPhotos(draft: ToDoDraft): Promise<boolean> {
    return this.saves.watch(this.savePhotos(draft), 'Failed to add photo');
  }

  async deleteToDo(draft: ToDoDraft): Promise<void> {
    const id = draft.id();
    if (id === null) return;
    await this.confirmService.confirm({
      title: 'Delete Checklist Item?',
      body: 'You will not be able to undo this action.',
      backText: 'Go Back',
      confirmText: 'Delete Checklist Item',
      isDestructive: true,
      confirmAction: async () => {
        await this.saves.inTurn(() => this.toDos.deleteToDo(this.at, id));
        this.edited.drop(draft);
      },
      onFailure: () => this.saves.complain('Failed to delete checklist item'),
    });
  }

  private createDraft(cardId: number, kind: ToDoDraft['kind']): ToDoDraft {
    return runInInjectionContext(this.injector, () => new ToDoDraft(cardId, kind, new NewPhotos(cardId)));
  }

  private check(draft: ToDoDraft): boolean {
    const problem = draft.problem();
    if (problem) this.saves.complain(problem);
    return !problem;
  }

  private save(draft: ToDoDraft, write: () => Promise<void>, failure: string): Promise<boolean> {
    return draft.whileSaving(this.saves.save(write, failure));
  }

  private markAsSaved(toDoId: number | null): void {
    this.savedToDoId.set(toDoId);
    clearTimeout(this.savedTimer);
    this.savedTimer = setTimeout(() => this.savedToDoId.set(null), SAVED_MARK_TIME);
  }

  /** Adds a to-do with its photos. A second call goes on with what the first has made. */
  private async add(draft: ToDoDraft, entry: ToDoEntry): Promise<void> {
    if (draft.id() === null) await this.saves.inTurn(() => this.create(draft, entry));
    if (draft.isUnsavedEntry(entry)) await this.saves.inTurn(() => this.writeWhole(draft, entry));
    await this.savePhotos(draft);
  }

  private async create(draft: ToDoDraft, entry: ToDoEntry): Promise<void> {
    const former = (await this.toDosOf(draft)).map(({ id }) => id);
    const made = await draft.creation.create(
      'to-do',
      async () => {
        const [toDo] = await this.toDos.addToDo(this.at, [draft.cardId], {
          title: entry.title,
          note: entry.note,
          estimated_time: ESTIMATED_MINUTES,
          is_important: entry.isImportant,
          task_category_options: await this.fieldsOf(draft, entry),
          ...(entry.item && { room_object: entry.item }),
        });
        return { toDo, entry };
      },
      async () => {
        const toDos = await this.toDosOf(draft, 0);
        const toDo = toDos.find(({ id, title }) => !former.includes(id) && title === entry.title);
        return toDo && { toDo, entry };
      },
    );
    draft.id.set(made.toDo?.id ?? null);
    draft.saved = made.entry;
  }

  /** The to-dos on the draft's card. With the age 0 they are read again. */
  private async toDosOf({ cardId }: ToDoDraft, age?: 0): Promise<ToDo[]> {
    const cards = await this.queries.fetch(this.toDos.getListDetail(this.at.listId), age);
    return cards.find(({ id }) => id === cardId)?.tasks ?? [];
  }

  /**
   * Sends only the person's changes: others may have changed the rest. Call it when the write's turn has come: earlier
   * writes may have changed what is stored.
   */
  private async writeWhole(draft: ToDoDraft, entry: ToDoEntry): Promise<void> {
    const { title, note, isImportant, fields, item } = entry;
    const { saved } = draft;
    const changes = {
      ...(title !== saved.title && { title }),
      ...(note !== saved.note && { note: note.trim() }),
      ...(isImportant !== saved.isImportant && { is_important: isImportant }),
    };
    if (Object.keys(changes).length) await this.write(draft, changes, { title, note, isImportant });
    if (!isSame(fields, draft.saved.fields) || (draft.kind === 'new' && !isSame(item, draft.saved.item))) {
      await this.write(draft, { task_category_options: await this.fieldsOf(draft, entry) }, { fields });
    }
    if (item) await this.writeItem(draft, item);
  }

  private async writeItem(draft: ToDoDraft, item: ToDoEntry['item']): Promise<void> {
    const { saved } = draft;
    if (isSame(item, saved.item)) return;
    const fields = item?.name === saved.item?.name ? saved.fields : fieldsCounting(item, saved.fields);
    const options = !isSame(fields, saved.fields) && {
      task_category_options: await this.fieldsOf(draft, { fields, item }),
    };
    await this.write(draft, { room_object: item, ...options }, { item, fields });
  }

  private async write(draft: ToDoDraft, body: Partial<ToDoBody>, part: Partial<ToDoEntry>): Promise<void> {
    await this.toDos.updateToDo(this.at, Number(draft.id()), body);
    draft.saved = { ...draft.saved, ...part };
  }

  /** The fields to send. A new to-do that counts an item also gets the count field. */
  private async fieldsOf(
    draft: ToDoDraft,
    { fields, item }: Pick<ToDoEntry, 'fields' | 'item'>,
  ): Promise<ToDoOptionBody[]> {
    const counted = draft.kind === 'new' ? item : null;
    const toDo =
      draft.kind === 'new' ? null : (await this.toDosOf(draft, 0)).find(({ id }) => id === draft.id());
    const whole = toDo ? fieldsOnto(toDo.options ?? [], draft.saved.fields, fields) : fields;
    if (!whole.length && !counted) return [];
    const source = this.toDos.taskCategoryOptions;
    const catalogue =
      this.queries.get<TaskCategoryOption[]>(source.key) ?? (await this.queries.fetch(source));
    const bodies = fieldBodies(whole, catalogue);
    const canCount = counted && catalogue.some(({ name }) => name === FIELD_TYPES.count);
    return canCount ? [...bodies, fieldBody(countField(counted.name), catalogue)] : bodies;
  }

  private async savePhotos(draft: ToDoDraft): Promise<void> {
    const objectId = draft.id();
    if (objectId === null) return;
    const { addressId, listId } = this.at;
    await draft.photos.save({ type: 'task', objectId, addressId }, () => this.toDos.refreshCards(listId));
  }
}
