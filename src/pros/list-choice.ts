import { computed, effect, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { pageProperty } from './shared/page-property';
import { ProsService } from './shared/pros-service';

const CATEGORY_KEY = 'selectedCategoryId';

/** The category whose list was shown last on this device. */
export const lastCategoryId = (): number =>
  Number(localStorage.getItem(CATEGORY_KEY)) || CLEANING_CATEGORY_ID;

/**
 * The property and the service category that a page is about. The page's values `addressId` and `categoryId` keep them,
 * also over a reload. Create it where `inject()` works.
 */
export class ListChoice {
  private readonly params = inject(PageParams);
  private readonly pros = inject(ProsService);

  private readonly place = pageProperty();

  readonly properties = this.place.properties;
  readonly categories = query(() => this.pros.serviceCategories);

  readonly property = this.place.property;
  readonly category = computed(() => {
    const id = Number(this.params.get('categoryId') ?? this.firstCategoryId);
    const categories = this.categories.data();
    return categories?.find((category) => category.id === id) ?? categories?.[0];
  });

  /** Null until property and category are known. */
  readonly list = computed((): ListName | null => {
    const [property, category] = [this.property(), this.category()];
    return property && category ? { addressId: property.id, categoryId: category.id } : null;
  });

  readonly categoryItems = computed(() =>
    (this.categories.data() ?? []).map(({ id, name }) => ({ value: id, viewValue: name })),
  );

  constructor(private readonly firstCategoryId: number) {
    effect(() => {
      const category = this.category();
      if (category) localStorage.setItem(CATEGORY_KEY, String(category.id));
    });
  }

  choose(choice: Partial<ListName>): void {
    this.params.set(choice);
  }
}

/** Identifies a priority list: each property has one for each service category. */
export type ListName = Record<'addressId' | 'categoryId', number>;
