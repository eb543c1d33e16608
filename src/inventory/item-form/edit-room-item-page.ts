import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import type { ObjectModel } from '~/models/genome-category';
import type { RoomObject } from '~/models/room-object';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AutoCompleteComponent } from '~/ui-kit/elements/auto-complete/auto-complete-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { getInstallationYear, yearItems } from '../installation-year';
import { CatalogueService } from '../shared/catalogue-service';
import { GenomeService } from '../shared/genome-service';
import type { ItemUpdate } from '../shared/item-bodies';
import { RoomObjectsService } from '../shared/room-objects-service';
import { editedItemBody } from './form-bodies';
import { ItemDraft } from './item-draft';
import { ItemPhotoComponent } from './item-photo-component';
import { chosenModelId } from './model-choice';
import { restockingControls, restockingValues, textControl } from './restocking';
import { RestockingFieldsComponent, type RestockingLayout } from './restocking-fields-component';

const LAYOUT: RestockingLayout = [
  { minQuantity: 'Min Quantity', maxQuantity: 'Max Quantity', currentQuantity: 'Current Quantity' },
  { minRestockingPrice: 'Min Restocking Price', maxRestockingPrice: 'Max Restocking Price' },
  { opportunisticOrderLevel: 'Opportunistic Order Level' },
  { whereToOrder: 'Where to Order' },
  { deliveryTimingPreferences: 'Delivery Timing Preferences' },
  { restockingNotes: 'Restocking Notes' },
];

/** Edits an item's name or model, its year or restocking, and its photo. Parameter: `itemId`. */
@Component({
  selector: 'app-edit-room-item-page',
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
    TranslatePipe,
  ],
  templateUrl: './edit-room-item-page.html',
  styleUrl: './item-form.scss',
})
export class EditRoomItemPage {
  private readonly params = inject(PageParams);
  private readonly catalogue = inject(CatalogueService);
  private readonly genome = inject(GenomeService);
  private readonly items = inject(RoomObjectsService);
  private readonly panel = inject(RightSidePanelService);

  private readonly itemId = this.params.get<number>('itemId');
  protected readonly layout = LAYOUT;
  protected readonly years = yearItems(100);

  // Always reads the item anew: stays and pros change its count.
  protected readonly item = query(() =>
    this.itemId ? { ...this.genome.roomObject(this.itemId), age: 0 } : null,
  );
  private readonly itemCategory = computed(() => this.item.data()?.model.category.id);
  private readonly types = query(() => {
    const id = this.itemCategory();
    return id ? this.catalogue.characteristics(id) : null;
  });
  protected readonly characteristics = computed(() =>
    this.types.data()?.map(({ name, characteristics }) => ({
      name,
      formData: characteristics.map(({ id, name }) => ({ value: id, viewValue: name })),
      control: new FormControl<number | null>(null),
    })),
  );
  protected readonly characteristicsArray = linkedSignal({
    source: this.characteristics,
    computation: (): number[] => [],
  });

  private readonly found = query(() => {
    const id = this.itemCategory();
    return id ? this.catalogue.objectModels(id, this.characteristicsArray()) : null;
  });
  /** Keeps the last models while others are being read, or have failed to load. */
  private readonly lastFound = linkedSignal<ObjectModel[] | undefined, ObjectModel[] | undefined>({
    source: this.found.data,
    computation: (models, previous) => models ?? previous?.value,
  });
  protected readonly draft = new ItemDraft(this.item.data);
  // Leaves out models that a failed save has created: they still count as new.
  protected readonly models = computed(() =>
    this.lastFound()?.flatMap(({ id, model }) =>
      model && !this.draft.madeModelIds().includes(id) ? { id, model, value: model, display: model } : [],
    ),
  );
  protected readonly reads = together(this.item, this.types, this.found);

  protected readonly form = new FormGroup({
    model: textControl(Validators.required, CustomValidators.notBlank),
    installationDate: new FormControl<number | null>(null),
    ...restockingControls(),
  });
  protected readonly submission = new Submission(this.form, () => {
    const item = this.item.data();
    const installationDate = Number(getInstallationYear(item?.installation_date)) || null;
    return item && { ...restockingValues(item), model: item.name, installationDate };
  });

  private readonly name = toSignal(this.form.controls.model.valueChanges, { initialValue: '' });
  protected readonly picked = signal<{ id: number; model: string } | null>(null);
  /** Null if the name is to become a new model. */
  protected readonly selectedModelID = computed(() => {
    const [item, picked] = [this.item.data(), this.picked()];
    if (picked?.model === this.name()) return picked.id;
    return item ? chosenModelId(this.name(), item, this.models()) : null;
  });

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
    if (!this.itemId) void inject(CustomNavController).navigateRoot('assets');
    effect(() => {
      if (this.item.data()?.consumable === false) untracked(() => this.form.controls.minQuantity.disable());
    });
  }

  protected filterModels(): void {
    this.characteristicsArray.set(
      this.characteristics()?.flatMap(({ control }) => control.value ?? []) ?? [],
    );
  }

  protected readonly save = pressAction(async () => {
    const item = this.item.data();
    if (!item || !this.submission.check()) return;
    await this.items.updateRoomObject(item.id, await this.buildBody(item));
    await this.panel.leavePage(this.params, { backPage: `item-details/${item.id}` });
  }, this.submission.error);

  private async buildBody(item: RoomObject): Promise<ItemUpdate> {
    const { model: name, installationDate: year, ...restocking } = this.submission.changes();
    const knownId = this.selectedModelID();
    const isModelKept = knownId === item.model.id;
    const characteristicIds = isModelKept ? [] : this.characteristicsArray();
    const addModel = () => this.draft.addModel(item.model.category.id, this.name(), characteristicIds);
    const modelId = isModelKept ? undefined : (knownId ?? (await addModel()));
    const photoUrl = await this.draft.storePhoto(item.address_id, `item/${item.id}`);
    return editedItemBody(
      { year, characteristicIds, restocking: item.consumable ? restocking : null },
      { modelId, name, photoUrl },
    );
  }
}
