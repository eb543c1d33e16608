/*
 * Fills a form from one stored to-do and writes the edited values back. The to-do, the field types
 * and the items of the address are loaded as queries, and an effect passes the results to the
 * form, the custom fields and the photos. A choice of item takes its own path: `selectRoomObject`
 * asks before count fields are dropped, and only then moves `chosenItem`, the last accepted
 * choice. `saveChanges` updates the to-do before its photos, refreshes the cards and returns to
 * the card.
 */
import { Component, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { GenomeService } from '~/inventory/shared/genome-service';
import type { SelectItem } from '~/models/select-item';
import { PhotoCaptionComponent } from '~/properties/shared/photo-notes/photo-caption-component';
import { PhotoList } from '~/properties/shared/photo-notes/photo-list';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { cardOfPage } from '../cards/card-of-page';
import { RecordMissingComponent } from '../shared/record-missing-component';
import { ToDosProvider } from '../shared/to-dos-provider';
import { FIELD_TYPES } from '../to-do-fields';
import { TO_DO_SUGGESTIONS } from '../to-do-suggestions';
import { FieldEntries } from './field-entries';
import { FieldEntriesComponent } from './field-entries-component';
import { sentValues, estimatedTimes, shownValues, toDoControls, toDoDeletion } from './to-do-form';

/** The id of an item of the property; null if the to-do knows its item only by name. */
type ItemChoice = number | 'none' | null;

/** Edits a to-do, and ties it to an item of the property. Parameters: `taskListId`, `addressId`, `roomId`, `toDoId`. */
@Component({
  selector: 'app-edit-to-do-page',
  imports: [
    AutoCompleteComponent,
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FieldEntriesComponent,
    FormDirective,
    PageComponent,
    PhotoCaptionComponent,
    RadioButtonComponent,
    RecordMissingComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './edit-to-do-page.html',
  styles: `
    @use '../lines';

    p vesk-text {
      display: inline;
    }
  `,
})
export class EditToDoPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly genome = inject(GenomeService);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);

  protected readonly page = cardOfPage('taskListId', 'addressId', 'toDoId');
  protected readonly catalogue = query(() => this.toDos.taskCategoryOptions);
  /**
   * Without an address there is nothing to ask for, so the query gets null instead of a source.
   */
  protected readonly items = query(() =>
    this.page.addressId ? this.genome.roomsObjects(this.page.addressId) : null,
  );
  protected readonly reads = together(this.page.cards, this.catalogue, this.items);

  protected readonly suggestions = TO_DO_SUGGESTIONS;
  protected readonly estimatedTimes = computed(estimatedTimes);
  /**
   * Count fields are included here, so they can be shown and edited. A stored field is hidden only
   * if its type is missing from the catalogue.
   */
  protected readonly types = computed(() => this.catalogue.data() ?? []);
  protected readonly hasCountType = computed(() =>
    this.types().some(({ name }) => name === FIELD_TYPES.count),
  );
  /**
   * Looks at the stored to-do, not at the form: adding or removing a count field on the page does
   * not change this until the to-do is read again.
   */
  protected readonly hasCountFieldAdded = computed(
    () => !!this.page.toDo()?.options?.some(({ name }) => name === FIELD_TYPES.count),
  );

  /**
   * 'None' comes last, and is the only choice until the items are loaded.
   */
  protected readonly itemChoices = computed((): SelectItem<ItemChoice>[] => [
    ...(this.items.data() ?? []).map(({ id, name }) => ({ value: id, viewValue: name, isName: true })),
    { value: 'none', viewValue: 'None' },
  ]);
  /**
   * No item gives 'none'. An item without an id gives null, which matches none of the choices, so
   * the page does not claim that the to-do has no item.
   */
  private readonly storedItem = computed((): ItemChoice => {
    const item = this.page.toDo()?.room_object;
    return item ? item.id : 'none';
  });
  /** If a choice removes count fields, it is set only once the person has agreed. */
  private readonly chosenItem = linkedSignal(this.storedItem);
  /**
   * Undefined for 'none', for null and for an id that is not among the loaded items.
   */
  protected readonly selectedRoomObject = computed(() =>
    this.items.data()?.find(({ id }) => id === this.chosenItem()),
  );

  protected readonly photos = new PhotoList({ deletesOnSave: true });
  protected readonly fields = new FieldEntries();
  /**
   * The time starts empty, and since it is required the form is not valid until the stored value
   * or a choice fills it.
   */
  protected readonly form = new FormGroup({
    ...toDoControls(this.fields, null),
    roomObject: new FormControl<ItemChoice>(null),
  });
  protected readonly submission = new Submission(this.form);

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
    // Needs both results: the types decide which stored fields are shown. `untracked` limits the
    // reruns to changes of the to-do or the catalogue, although `storedItem` is read inside. Of
    // the photo notes, only those of type 'task' are handed on.
    effect(() => {
      const [toDo, types] = [this.page.toDo(), this.catalogue.data()];
      if (!toDo || !types) return;
      untracked(() => {
        this.submission.fill({ ...shownValues(toDo), roomObject: this.storedItem() });
        this.fields.fill(toDo.options ?? [], types);
        this.photos.fill(toDo.photo_notes?.filter(({ type }) => type === 'task'));
      });
    });
  }

  /**
   * `fields` is taken out of the values because its bodies are built from the entries and the
   * stored fields, which are read at this moment. An item 12 is sent as `room_object_id: 12` and
   * 'none' as null, which unties the to-do; a null or absent item is not sent at all.
   */
  protected readonly saveChanges = this.submission.action(async ({ roomObject: item, fields, ...values }) => {
    const { listId, addressId, toDoId } = this.page;
    await this.toDos.updateToDo(this.page, toDoId, {
      ...sentValues(values),
      ...(fields && {
        task_category_options: this.fields.bodies(this.types(), await this.page.readFields()),
      }),
      ...(item && { room_object_id: item === 'none' ? null : item }),
    });
    // The to-do itself has been updated by now, so the cards are refreshed even if the photos
    // fail. The failure still goes on to the caller, and the page is not left.
    try {
      await this.photos.save({ type: 'task', objectId: toDoId, addressId });
    } finally {
      await this.toDos.refreshCards(listId);
    }
    await this.page.returnToCard();
  });

  protected readonly deleteToDo = toDoDeletion(this.page, (message) => this.submission.error.set(message));

  protected async selectRoomObject(choice: ItemChoice): Promise<void> {
    // Only 'none' endangers count fields; a change from one item to another keeps them. `counts`
    // returns a new array, so removing entries from the form during the loop below does not skip
    // any.
    const counts = choice === 'none' ? this.fields.counts() : [];
    // With no count fields the first condition is already true and no question appears. Otherwise
    // the fields are removed by the confirm action, so a refusal leaves them untouched.
    const isAccepted =
      !counts.length ||
      (await this.confirmService.confirm({
        title: 'Remove Count Fields',
        body: 'If you remove the associate item, the count field will be removed. Do you want to continue?',
        backText: 'Cancel',
        confirmText: 'Remove',
        isDestructive: true,
        confirmAction: () => counts.forEach((entry) => this.fields.removeField(entry)),
      }));
    if (!isAccepted) {
      // `chosenItem` has not moved yet, so it still holds the choice from before and can be put
      // back into the control.
      this.form.controls.roomObject.setValue(this.chosenItem());
      return;
    }
    this.chosenItem.set(choice);
    // Read after `chosenItem` is set, so this is the new item. The count fields made for the
    // former item then take its name: for "Towel" the label is built from "Towels". With 'none'
    // there is no item, and nothing to rename.
    const item = this.selectedRoomObject();
    if (item) this.fields.nameCounts(item.name);
  }

  protected goToAddressPage(): void {
    void this.navCtrl.navigateForward(overviewPath(this.page.addressId));
  }

  protected goToContactConciergePage(): Promise<void> {
    return this.panel.navigateTo('contact-concierge', {
      title: 'To-Do Help',
      type: 'support.to_do_help',
      metadata: { suptype: 'to_do_help' },
    });
  }
}
