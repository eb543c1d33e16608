import { Component, computed, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { type Query, query } from '~/core/data/query';
import { FormDirective, sameEntries } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { GenomeCategory } from '~/models/genome-category';
import { parseAddressList } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { RoomObjectsCreation } from '../room-objects-creation';
import { CatalogueService } from '../shared/catalogue-service';
import { GenomeService } from '../shared/genome-service';
import { PLAIN_ICON } from '../shared/item-rows';
import { afterAdding } from './after-adding';
import { missingAssets, sortAssets, sortConsumables } from './category-order';

/**
 * The catalogue as tiles. A consumable opens its form; assets are ticked and added together. Parameters:
 * `showConsumables`, `showAddressSelect`, `addressId`, `cameFromRoute`.
 */
@Component({
  selector: 'app-add-item-page',
  imports: [
    ButtonComponent,
    CardComponent,
    EmptyListComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    SearchInputComponent,
    SelectComponent,
    TextComponent,
  ],
  templateUrl: './add-item-page.html',
  styleUrl: './add-item-page.scss',
})
export class AddItemPage {
  private readonly params = inject(PageParams);
  private readonly catalogue = inject(CatalogueService);
  private readonly genome = inject(GenomeService);
  private readonly creation = new RoomObjectsCreation();
  private readonly client = inject(ClientService);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);
  private readonly leave = afterAdding();

  protected readonly showConsumables = this.params.get<boolean>('showConsumables') ?? false;
  protected readonly showAddressSelect = this.params.get<boolean>('showAddressSelect') ?? true;
  protected readonly addressId = this.params.get<number | null>('addressId');
  protected readonly plainIcon = PLAIN_ICON;

  private readonly allCategories = query(() => this.catalogue.categories());
  private readonly assets = query(() =>
    this.showConsumables
      ? null
      : this.genome.inventoryRoomObjects({ page: 1, per_page: 500, consumable: false }),
  );
  protected readonly reads: Query<unknown> = {
    ...this.allCategories,
    pending: computed(() => this.allCategories.pending() || this.assets.fetching()),
  };
  /** The categories of the account's assets, as first read: a later read moves no tile. */
  private readonly existingCategoryIds = linkedSignal<boolean, ReadonlySet<number> | undefined>({
    source: this.assets.fetching,
    computation: (isFetching, previous) =>
      previous?.value ??
      (isFetching ? undefined : new Set(this.assets.data()?.rows.map(({ model }) => model.category.id))),
  });
  private readonly offer = computed(() => {
    const categories = this.allCategories
      .data()
      ?.filter(({ consumable }) => consumable === this.showConsumables);
    const existing = this.existingCategoryIds();
    if (!categories || !existing) return undefined;
    if (this.showConsumables) return { categories: sortConsumables(categories), preselected: [] };
    // Proposes nothing to people who come from a task: they look for one thing.
    const preselected = this.params.get('cameFromRoute') ? [] : missingAssets(categories, existing);
    return { categories: sortAssets(categories, preselected), preselected };
  });

  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  protected readonly categories = computed(() => {
    const text = this.search().toLowerCase();
    return this.offer()?.categories.filter(
      ({ name }) => text.length < 2 || name.toLowerCase().includes(text),
    );
  });
  protected readonly selectedCategories = computed(
    () => this.params.get<number[]>('ticked') ?? this.offer()?.preselected ?? [],
  );
  /** Whether the person has chosen other assets than the page proposes. */
  protected readonly isTicked = computed(
    () =>
      this.selectedCategories().length > 0 &&
      !sameEntries(this.selectedCategories(), this.offer()?.preselected),
  );

  protected readonly properties = query(() => (this.showConsumables ? null : this.client.properties));
  protected readonly propertyItems = computed(() => parseAddressList(this.properties.data() ?? []));
  protected readonly address = new FormControl<number[]>([], {
    nonNullable: true,
    validators: Validators.required,
  });
  protected readonly submission = new Submission(new FormGroup({ address: this.address }), () => ({
    address:
      this.params.get<number[]>('chosenProperties') ??
      (this.addressId ? [this.addressId] : this.propertyItems().map(({ value }) => value)),
  }));
  private readonly chosenIds = toSignal(this.address.valueChanges, { initialValue: [] });
  protected readonly buttonText = computed(() => {
    const [count, properties] = [this.selectedCategories().length, this.chosenIds().length];
    if (properties < 2) return translate(count === 1 ? 'Add 1 Asset' : 'Add {count} Assets', { count });
    return count === 1
      ? translate('Add 1 asset to {properties} properties', { properties })
      : translate('Add {count} assets to {properties} properties', { count, properties });
  });
  protected readonly allPropertiesSelected = computed(
    () => this.chosenIds().length === this.propertyItems().length,
  );

  constructor() {
    this.address.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((ids) => this.address.dirty && this.params.set({ chosenProperties: ids }));
  }

  protected updateSearch(text: string): void {
    this.params.set({ search: text || undefined });
  }

  protected async choose({ id }: GenomeCategory): Promise<void> {
    if (!this.showConsumables) {
      // Unticks the proposed assets when the person first ticks another: they may be out of sight.
      const isOwnChoice = this.params.get('ticked') || this.selectedCategories().includes(id);
      const ticked = isOwnChoice ? this.selectedCategories() : [];
      this.params.set({
        ticked: ticked.includes(id) ? ticked.filter((other) => other !== id) : [...ticked, id],
      });
      return;
    }
    await this.panel.navigateTo('add-item-form', {
      categoryId: id,
      categoryIds: this.categories()?.map((category) => category.id),
      showConsumables: true,
      showAddressSelect: this.showAddressSelect,
      addressId: this.addressId,
      cameFromRoute: this.params.get('cameFromRoute'),
    });
  }

  protected scanProperty(): Promise<void> {
    return this.panel.navigateTo('map-introduction', { addressId: this.addressId });
  }

  protected toggleAllProperties(field: SelectComponent): void {
    field.choose(this.allPropertiesSelected() ? [] : this.propertyItems().map(({ value }) => value));
  }

  protected readonly addAssets = async () => {
    if (!this.submission.check()) return;
    const room_objects = this.selectedCategories().map((category_id) => ({ category_id }));
    try {
      await this.creation.create({ address_ids: this.address.value, room_objects });
    } catch {
      this.util.showError('Error adding assets. Please try again.');
      return;
    }
    this.params.set({ ticked: [] });
    const count = room_objects.length * this.address.value.length;
    this.util.showSuccess(translate('{count} assets added successfully', { count }));
    await this.leave('assets');
  };
}
