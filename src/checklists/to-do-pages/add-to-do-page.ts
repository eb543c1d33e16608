import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { Steps } from '~/core/data/steps';
import { together } from '~/core/data/together';
import { LoggerService } from '~/core/events/logger-service';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { CatalogueService } from '~/inventory/shared/catalogue-service';
import { GenomeService } from '~/inventory/shared/genome-service';
import type { ToDoBody } from '~/models/to-do-card';
import { PhotoCaptionComponent } from '~/properties/shared/photo-notes/photo-caption-component';
import { PhotoList } from '~/properties/shared/photo-notes/photo-list';
import { PageComponent } from '~/shell/page/page-component';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { cardOfPage } from '../cards/card-of-page';
import { type ItemSuggestion, consumableChoices, itemSuggestions } from '../counted-items';
import { titleControl } from '../settings/title-control';
import { parseRoomCheckboxItems } from '../shared/list-choices';
import { RecordMissingComponent } from '../shared/record-missing-component';
import { ToDosProvider } from '../shared/to-dos-provider';
import { FIELD_TYPES } from '../to-do-fields';
import { TO_DO_SUGGESTIONS } from '../to-do-suggestions';
import { FieldEntries } from './field-entries';
import { FieldEntriesComponent } from './field-entries-component';
import { sentValues, estimatedTimes, shownValues, toDoControls, toDoDeletion } from './to-do-form';

/**
 * Adds a to-do to one or more cards, or edits the to-do `toDoId`. Other parameters: `taskListId`, `addressId`, and
 * `roomId`, the card that starts ticked and to which the page returns.
 */
@Component({
  selector: 'app-add-to-do-page',
  imports: [
    AutoCompleteComponent,
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FieldEntriesComponent,
    FormDirective,
    ImageComponent,
    PageComponent,
    PhotoCaptionComponent,
    RecordMissingComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
  ],
  templateUrl: './add-to-do-page.html',
  styleUrl: './add-to-do-page.scss',
})
export class AddToDoPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly genome = inject(GenomeService);
  private readonly itemCatalogue = inject(CatalogueService);
  private readonly logger = inject(LoggerService);
  private readonly steps = new Steps();

  protected readonly page = cardOfPage('taskListId', 'addressId');
  protected readonly isEditing = !!this.page.toDoId;
  protected readonly catalogue = query(() => this.toDos.taskCategoryOptions);
  protected readonly categories = query(() => this.itemCatalogue.categories());
  protected readonly reads = together(this.page.cards, this.catalogue, this.categories);

  protected readonly suggestions = TO_DO_SUGGESTIONS;
  protected readonly estimatedTimes = computed(estimatedTimes);
  /**
   * Count fields are left out because here they belong to an inventory item. `fields.fill`
   * disables a stored field whose type is not in this list, so a stored count field is hidden but
   * still sent back.
   */
  protected readonly types = computed(() =>
    (this.catalogue.data() ?? []).filter(({ name }) => name !== FIELD_TYPES.count),
  );
  protected readonly cardItems = computed(() => parseRoomCheckboxItems(this.page.cards.data() ?? []));
  protected readonly categoryItems = computed(() => consumableChoices(this.categories.data() ?? []));
  /**
   * The result of the last search that succeeded; `searchItems` falls back to it when a later one
   * fails.
   */
  private foundItems: ItemSuggestion[] = [];

  /** In the order in which the person has ticked the cards. */
  protected readonly selectedCardIds = signal(this.page.cardId ? [this.page.cardId] : []);
  protected readonly lacksCard = computed(() => !this.isEditing && !this.selectedCardIds().length);
  /** The to-dos that a press only updates: the edited one, or those made by a press whose photos failed. */
  protected readonly toDoIds = signal(this.isEditing ? [this.page.toDoId] : []);
  private readonly hasStoredItem = computed(() => !!this.page.toDo()?.room_object);
  /**
   * Can be switched by hand, and starts again whenever `hasStoredItem` changes. `dirty` is not a
   * signal, so typing a name does not rerun this; it only keeps the field open if a name was typed
   * before the to-do arrived. `form` is declared further down, which works because the function
   * first runs when the signal is read.
   */
  protected readonly hasInventoryField = linkedSignal(
    () => this.hasStoredItem() || this.form.controls.itemName.dirty,
  );
  /** Whether the back end has, or has had, an item for the to-do. */
  private hadItem = false;

  protected readonly photos = new PhotoList();
  protected readonly fields = new FieldEntries();
  protected readonly form = new FormGroup({
    ...toDoControls(this.fields, 5),
    itemName: titleControl(),
    itemCategory: new FormControl<number | null>(null, Validators.required),
  });
  protected readonly submission = new Submission(this.form);

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
    // Waits for the catalogue as well as the to-do: with no types known, `fields.fill` would
    // disable and hide every stored field. `untracked` keeps signals that are read while filling
    // from triggering another fill.
    effect(() => {
      const toDo = this.page.toDo();
      if (!toDo || !this.catalogue.data()) return;
      untracked(() => {
        const item = toDo.room_object;
        this.hadItem ||= !!item;
        this.submission.fill({
          ...shownValues(toDo),
          itemName: item?.name,
          itemCategory: item?.genome_category_id,
        });
        this.fields.fill(toDo.options ?? [], this.types());
      });
    });
    // Disabled controls are not validated, so the required category cannot block a to-do without
    // an item. Their values stay, and come back if the item is switched on again.
    effect(() => {
      const { itemName, itemCategory } = this.form.controls;
      for (const control of [itemName, itemCategory]) {
        if (this.hasInventoryField()) control.enable();
        else control.disable();
      }
    });
  }

  protected readonly addToDo = this.submission.action(async () => {
    if (this.lacksCard()) return;
    const { listId, addressId } = this.page;
    await this.write(await this.body());
    const readNotes = async () =>
      (await this.page.readCards()).flatMap(({ tasks }) => tasks.flatMap((toDo) => toDo.photo_notes ?? []));
    await this.photos.saveFor(
      this.toDoIds().map((objectId) => ({ type: 'task', objectId, addressId, readNotes })),
    );
    await this.toDos.refreshCards(listId);
    await this.page.returnToCard();
  });

  protected readonly deleteToDo = toDoDeletion(this.page, (message) => this.submission.error.set(message));

  protected selectCard(cardId: number): void {
    this.submission.hideErrors();
    // Unticks a ticked card and appends any other. With [3, 5], unticking 3 and ticking it again
    // gives [5, 3].
    this.selectedCardIds.update((ids) =>
      ids.includes(cardId) ? ids.filter((id) => id !== cardId) : [...ids, cardId],
    );
  }

  /**
   * Reads one page of at most 100 consumable items. A failure is logged, not thrown, and the
   * previous suggestions are returned, or an empty list if there are none yet.
   */
  protected readonly searchItems = async (name: string): Promise<ItemSuggestion[]> => {
    try {
      const wish = { page: 1, per_page: 100, consumable: true, search: name.toLowerCase() };
      this.foundItems = itemSuggestions((await this.genome.getInventoryRoomObjects(wish)).rows);
    } catch (error) {
      // Not translated: it goes to the log.
      this.logger.error(error, 'Error searching items');
    }
    return this.foundItems;
  };

  protected selectItem({ categoryId }: ItemSuggestion): void {
    // An item without a category leaves the chosen category as it is.
    if (!categoryId) return;
    this.form.controls.itemCategory.setValue(categoryId);
    // `setValue` does not mark a control as dirty by itself, so a category set from code has to be
    // marked like one that the person chose.
    this.form.controls.itemCategory.markAsDirty();
  }

  /** The body to send: everything for a new to-do, else only the changes. */
  private async body(): Promise<Partial<ToDoBody>> {
    // Taken from the raw values because an item is sent with both name and category, even if only
    // one of them has changed.
    const { itemName, itemCategory } = this.form.getRawValue();
    const sent = this.isEditing ? this.submission.changes() : this.form.getRawValue();
    // True if the item has been switched off after the back end got one, be it stored earlier or
    // sent by a former press on this page.
    const isUntied = this.hadItem && !this.hasInventoryField();
    const isItemSent = !this.hasStoredItem() || 'itemName' in sent || 'itemCategory' in sent;
    // Spreading `false` adds nothing, so each part appears only if its condition holds. If a
    // stored to-do with an item gets a new title only, the body is just the title. If its item is
    // switched off, `room_object` is null and the count fields are dropped with it. The whole
    // catalogue is passed, not `types`, because the hidden count fields need their type too.
    return {
      ...sentValues(sent),
      ...((sent.fields || isUntied) && {
        task_category_options: this.fields.bodies(
          this.catalogue.data() ?? [],
          this.isEditing ? await this.page.readFields() : [],
          isUntied ? FIELD_TYPES.count : undefined,
        ),
      }),
      ...(isUntied && { room_object: null }),
      ...(this.hasInventoryField() &&
        isItemSent && { room_object: { name: itemName.trim(), genome_category_id: itemCategory } }),
    };
  }

  private async write(body: Partial<ToDoBody>): Promise<void> {
    // Set before the request: if it fails or its answer is lost, the back end may still have
    // stored the item, and a later press must be able to remove it.
    this.hadItem ||= !!body.room_object;
    // While editing there is an id from the start, so `create` runs only for a new to-do, whose
    // body is complete.
    if (!this.toDoIds().length) {
      const created = await this.create(body);
      this.toDoIds.set(created.ids);
      // The same object means that the to-dos were made with the content of this press. Otherwise
      // they stem from an earlier press, and the updates below bring them up to date.
      if (created.body === body) return;
    }
    // One after the other; a failure stops the rest, and the next press sends its body to all ids
    // again.
    for (const id of this.toDoIds()) await this.toDos.updateToDo(this.page, id, body);
  }

  /** Makes the to-dos once, even if an answer is lost. Resolves with their ids and the body that was sent first. */
  private create(body: Partial<ToDoBody>): Promise<{ ids: number[]; body: Partial<ToDoBody> }> {
    const cardIds = this.selectedCardIds();
    // The to-dos known before the request, so that an older one with the same title is not
    // mistaken for a new one. If a card had "Mop" as 4 and now has 4 and 9, only 9 is taken.
    const former = new Set(this.page.cards.data()?.flatMap(({ tasks }) => tasks.map(({ id }) => id)));
    return this.steps.create(
      'to-dos',
      async () => {
        const created = await this.toDos.addToDo(this.page, cardIds, body as ToDoBody);
        return { ids: created.map(({ id }) => id), body };
      },
      async () => {
        const cards = await this.page.readCards();
        // Looks only at the cards that were ticked. The titles can be compared directly because
        // `sentValues` has already trimmed the one in the body.
        const ids = cards
          .flatMap(({ id, tasks }) => (cardIds.includes(id) ? tasks : []))
          .flatMap(({ id, title }) => (title === body.title && !former.has(id) ? id : []));
        return ids.length ? { ids, body } : undefined;
      },
    );
  }
}
