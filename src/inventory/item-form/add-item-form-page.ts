/*
 * Runs one form in two modes: with an `itemId` it updates that item, without one it adds an item
 * to the chosen properties. `addItem` is the way to save: it checks the form, connects a new shop
 * if one was chosen, and then calls `update` or `add`. Both store the photo and the model before
 * the item, because the item's body refers to them. How the item is counted lives outside the
 * form, in a signal that takes precedence over the loaded item.
 */
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { generateUniqueId } from '~/core/window/generate-unique-id';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { Address } from '~/models/address';
import type { GenomeCategory } from '~/models/genome-category';
import type { RoomObject } from '~/models/room-object';
import { parseAddressList } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { afterAdding } from '../add-item/after-adding';
import { getDefaultInstallationYear, yearItems } from '../installation-year';
import { RoomObjectsCreation } from '../room-objects-creation';
import { CatalogueService } from '../shared/catalogue-service';
import { GenomeService } from '../shared/genome-service';
import { RoomObjectsService } from '../shared/room-objects-service';
import { amountPerReservation, type Counting, countingOf, lacksCard } from './counting';
import { newItemBody, updatedItemBody } from './form-bodies';
import { ItemDraft } from './item-draft';
import { ItemPhotoComponent } from './item-photo-component';
import { chosenModelId } from './model-choice';
import { restockingControls, restockingValues, suggestedValues, textControl } from './restocking';
import { RestockingFieldsComponent, type RestockingLayout } from './restocking-fields-component';
import { StrategiesComponent } from './strategies-component';
import { WarehouseComponent } from './warehouse-component';
import { CONNECTED_SHOP, NEW_SHOP, whereToOrderControls, whereToOrderValues } from './where-to-order';
import { WhereToOrderComponent } from './where-to-order-component';

/**
 * Maps field keys to their labels, group by group; the two prices, for instance, share a group.
 */
const LAYOUT: RestockingLayout = [
  { minQuantity: 'Min', opportunisticOrderLevel: 'Warning', maxQuantity: 'Max', currentQuantity: 'Current' },
  { minRestockingPrice: 'Min Price', maxRestockingPrice: 'Max Price' },
  { deliveryTimingPreferences: 'Delivery Timing Preferences' },
  { restockingNotes: 'Restocking Notes' },
];

/**
 * Adds an item to one or more properties, or updates an item.
 * Parameters to add: `categoryId`, `categoryIds` (the categories on offer), `showConsumables`, `showAddressSelect`,
 * `addressId`, `cameFromRoute`. To update: `itemId`, `showConsumables`.
 */
@Component({
  selector: 'app-add-item-form-page',
  imports: [
    AutoCompleteComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    ItemPhotoComponent,
    LoadErrorComponent,
    PageComponent,
    RestockingFieldsComponent,
    SelectComponent,
    StrategiesComponent,
    TranslatePipe,
    WarehouseComponent,
    WhereToOrderComponent,
  ],
  templateUrl: './add-item-form-page.html',
  styleUrl: './item-form.scss',
})
export class AddItemFormPage {
  private readonly params = inject(PageParams);
  private readonly catalogue = inject(CatalogueService);
  private readonly genome = inject(GenomeService);
  private readonly items = inject(RoomObjectsService);
  private readonly creation = new RoomObjectsCreation();
  private readonly reservations = inject(GuestReservationsService);
  private readonly client = inject(ClientService);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);
  private readonly leave = afterAdding();

  protected readonly itemId = this.params.get<number>('itemId');
  protected readonly isConsumable = this.params.get<boolean>('showConsumables') ?? false;
  protected readonly showAddressSelect = this.params.get<boolean>('showAddressSelect') ?? false;
  /**
   * The id picks the pair and `isConsumable` the entry, as index 0 or 1: updating a consumable
   * gives 'Update Item'.
   */
  protected readonly title = (this.itemId ? ['Update Asset', 'Update Item'] : ['Add Asset', 'Add Item'])[
    Number(this.isConsumable)
  ];
  protected readonly layout = LAYOUT;
  protected readonly years = yearItems(232);

  // Always reads the item anew: stays and pros change its count.
  protected readonly item = query(() =>
    this.itemId ? { ...this.genome.roomObject(this.itemId), age: 0 } : null,
  );
  /**
   * Read only to add an item. An update takes the category from the item's model.
   */
  private readonly categories = query(() => (this.itemId ? null : this.catalogue.categories()));
  private readonly properties = query(() => this.client.properties);
  protected readonly reads = together(this.item, this.categories, this.properties);
  /**
   * Only one of item and categories is read in either mode, so one of them is enough, together
   * with the properties.
   */
  protected readonly loaded = computed(
    () => !!this.properties.data() && !!(this.item.data() ?? this.categories.data()),
  );

  /**
   * Kept in a field of its own because `whereToOrderControls` builds on one of these controls and
   * the constructor disables another. The form below holds the same control objects, not copies.
   */
  private readonly restocking = restockingControls();
  protected readonly form = new FormGroup({
    category: new FormControl(this.params.get<number>('categoryId') ?? null),
    address: new FormControl<number[]>([], { nonNullable: true, validators: Validators.required }),
    model: textControl(),
    installation_date: new FormControl<number | null>(null),
    itemsPerReservation: textControl(),
    warehouseProperty: new FormControl<number | null>(null),
    ...this.restocking,
    ...whereToOrderControls(this.restocking.whereToOrder),
  });
  /**
   * Gives the stored item in the shape of the form, or null while there is none, as in add mode.
   * The single property becomes a list because the `address` control holds several.
   */
  protected readonly submission = new Submission(this.form, () => {
    const item = this.item.data();
    if (!item) return null;
    return {
      ...restockingValues(item),
      ...whereToOrderValues(item.where_to_order),
      address: [item.address_id],
      model: item.name,
      itemsPerReservation: amountPerReservation(item),
      warehouseProperty: item.warehouse_room_object_id,
    };
  });
  /**
   * Receives the signal rather than its value, as the item is not loaded yet at this point.
   */
  protected readonly draft = new ItemDraft(this.item.data);
  protected readonly whereToOrder = toSignal(this.form.controls.whereToOrder.valueChanges, {
    initialValue: '',
  });

  /**
   * `valueChanges` does not emit the value a control starts with. Without this initial value, a
   * category from the parameters would go unnoticed until the user picked another.
   */
  private readonly categoryId = toSignal(this.form.controls.category.valueChanges, {
    initialValue: this.form.controls.category.value,
  });
  protected readonly category = computed(() =>
    this.categories.data()?.find(({ id }) => id === this.categoryId()),
  );
  /**
   * Keeps the order of `categoryIds` and drops ids that are not among the loaded categories: for 7
   * and 3, with only 3 loaded, category 3 alone is offered. Without that parameter, the chosen
   * category is the only entry.
   */
  protected readonly categoryItems = computed(() => {
    const all = new Map(this.categories.data()?.map((category) => [category.id, category]));
    return (this.params.get<number[]>('categoryIds') ?? [this.categoryId() ?? 0])
      .flatMap((id) => all.get(id) ?? [])
      .map(({ id, name, default_icon_url }) => ({
        value: id,
        viewValue: name,
        icon: default_icon_url,
        isName: true,
      }));
  });

  protected readonly propertyItems = computed(() => parseAddressList(this.properties.data() ?? []));
  private readonly addressIds = toSignal(this.form.controls.address.valueChanges, { initialValue: [] });
  /**
   * Follows the order of `propertyItems`, not the order in which the properties were chosen.
   */
  protected readonly chosenProperties = computed(() => {
    const chosen = new Set(this.addressIds());
    return this.propertyItems().filter(({ value }) => chosen.has(value));
  });

  /**
   * Null until the user changes the counting, which lets `update` tell an untouched counting from
   * a changed one. Once set, it replaces the item's counting as a whole.
   */
  private readonly changedCounting = signal<Counting | null>(null);
  protected readonly counting = computed(() => this.changedCounting() ?? countingOf(this.item.data()));
  protected readonly didNotSelectRoomError = signal(false);

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
    // A disabled control is exempt from validation, so an asset can be saved without a minimum.
    // `getRawValue` still includes it.
    if (!this.isConsumable) this.restocking.minQuantity.disable();
    // The rest prepares an addition. In an update it would put suggestions over the stored values.
    if (this.itemId) return;
    // `inject` may be called here because a constructor runs in an injection context; in a later
    // callback it would throw.
    if (!this.categoryId()) void inject(CustomNavController).navigateRoot('inventory');

    // Only the properties trigger this. `untracked` keeps signals that are read while the form is
    // filled from starting it again.
    effect(() => {
      const properties = this.properties.data();
      if (properties) untracked(() => this.preselectProperty(properties));
    });
    // Runs for each newly chosen category, so its suggestions replace what the same fields held
    // before.
    effect(() => {
      const category = this.category();
      if (category) untracked(() => this.suggest(category));
    });
    // Forgets the checklists of properties that are no longer chosen: with lists at properties 4
    // and 9, choosing only 9 keeps the second. A null stays null, so a change of property alone
    // does not count as a changed counting.
    this.form.controls.address.valueChanges.subscribe((ids) =>
      this.changedCounting.update(
        (counting) =>
          counting && {
            ...counting,
            lists: counting.lists.filter(({ addressId }) => ids.includes(addressId)),
          },
      ),
    );
  }

  /**
   * Only removes the error, as soon as the choice is complete. Raising it is left to `addItem`, so
   * an unfinished choice is not flagged while the user is still choosing.
   */
  protected changeCounting(counting: Counting): void {
    this.changedCounting.set(counting);
    if (!lacksCard(counting)) this.didNotSelectRoomError.set(false);
  }

  /** The button shows a failure. */
  protected readonly addItem = async () => {
    // Runs before the early return below, so that errors of the fields and a missing card appear
    // on the same try.
    const isValid = this.submission.check();
    this.didNotSelectRoomError.set(this.isConsumable && lacksCard(this.counting()));
    if (this.didNotSelectRoomError()) return this.util.showError('Please fill in all the required fields.');
    // The order matters: connecting a shop creates something on the back end, so it waits until
    // the form is valid.
    if (!isValid || !(await this.connectShop())) return;

    // A loaded item means an update. In add mode `item` is undefined and the category decides; if
    // neither is there, nothing is saved.
    const [item, category] = [this.item.data(), this.category()];
    if (item) await this.update(item);
    else if (category) await this.add(category);
  };

  /**
   * The property from the parameters comes before the one selected in the app. If there is
   * neither, the list stays empty and the required `address` keeps the form invalid.
   */
  private preselectProperty(properties: Address[]): void {
    const id = this.params.get<number | null>('addressId') ?? this.client.getSelectedAddressId(properties);
    this.submission.fill({ address: id ? [id] : [] });
  }

  /**
   * A consumable gets restocking values from its category, an asset only an installation year.
   */
  private suggest(category: GenomeCategory): void {
    if (this.isConsumable) this.form.patchValue(suggestedValues(category));
    else this.form.patchValue({ installation_date: getDefaultInstallationYear(category.name) });
  }

  /**
   * Connects the chosen shop if it is new, and notes this in the form, so that the next try does not connect it again.
   * Resolves with false if this fails.
   */
  private async connectShop(): Promise<boolean> {
    const { whereToOrder, conciergeLogin, conciergePassword, conciergeNotes } = this.form.getRawValue();
    // Anything but a new shop needs no connection, including one that an earlier try has
    // connected.
    if (!whereToOrder.startsWith(NEW_SHOP)) return true;
    try {
      // What follows the prefix is the id of the source type: `NEW_SHOP` followed by 12 sends
      // '12'.
      const { id } = await this.reservations.addConciergeReservationSource({
        guest_reservation_source_type_id: whereToOrder.slice(NEW_SHOP.length),
        data: { username: conciergeLogin, password: conciergePassword, notes: conciergeNotes },
      });
      // `add` and `update` read the form after this step, so they store the id of the connected
      // shop. The login goes at the same time, as it is no longer needed.
      this.form.patchValue({
        whereToOrder: CONNECTED_SHOP + id,
        conciergeLogin: '',
        conciergePassword: '',
        conciergeNotes: '',
      });
      return true;
    } catch (error) {
      this.util.showError(errorMessage(error), 10_000);
      return false;
    }
  }

  private async add(category: GenomeCategory): Promise<void> {
    // Read once before the first wait, so that fields edited during the upload do not end up in
    // this request.
    const values = this.form.getRawValue();
    // The photo is stored once, under the first property, even if the item goes to several. The
    // cast relies on `addItem` having checked that at least one is chosen.
    const photoUrl = await this.draft.storePhoto(values.address[0] as number, `item/${generateUniqueId()}`);
    // A name of only spaces counts as none, and the model is then named after the category.
    const modelId = await this.draft.addModel(category.id, values.model.trim() || category.name);
    const item = newItemBody(values, this.isConsumable ? this.counting() : null, { modelId, photoUrl });
    // One request names all chosen properties, with a single item for them.
    await this.creation.create({
      address_ids: values.address,
      room_objects: [{ category_id: category.id, ...item }],
    });
    this.util.showSuccess(this.isConsumable ? 'Item added' : 'Asset added');
    await this.leave(this.isConsumable ? 'inventory' : 'assets');
  }

  private async update(item: RoomObject): Promise<void> {
    const values = this.form.getRawValue();
    const { category } = item.model;
    // Uses the property of the stored item rather than the form's list.
    const photoUrl = await this.draft.storePhoto(item.address_id, `item/${generateUniqueId()}`);
    const name = values.model.trim() || category.name;
    // A new model is added only if `chosenModelId` finds none for the entered name. Otherwise the
    // empty object leaves both `modelId` and `name` out of the values passed on.
    const model = chosenModelId(values.model, item)
      ? {}
      : { modelId: await this.draft.addModel(category.id, name), name };
    const fields = this.submission.changes();
    // Counts as changed if the user altered the counting or the amount per reservation. `in` asks
    // whether the field is among the changes, so an amount changed to 0 counts too. Otherwise
    // `counting` is undefined.
    const isRecounted = !!this.changedCounting() || 'itemsPerReservation' in fields;
    const changes = { fields, counting: isRecounted ? this.counting() : undefined };
    const body = updatedItemBody(values, this.isConsumable ? changes : null, { ...model, photoUrl });
    await this.items.updateRoomObject(item.id, body);
    // Reached only after the update has succeeded. A failure rejects earlier, and the form stays
    // open with its values.
    await this.panel.leavePage(this.params, { backPage: `item-details/${item.id}` });
  }
}
