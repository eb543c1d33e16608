import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { CharacteristicType, GenomeCategory, ObjectModel } from '~/models/genome-category';
import { RESTOCKING_DEFAULTS } from '../restocking-defaults';

export interface NewModel {
  category_id: number;
  model: string;
  name: string;
  characteristic_ids: number[];
}

/** The categories and models of items. */
@Injectable({ providedIn: 'root' })
export class CatalogueService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** All categories, or those for a kind of room, each with its restocking defaults if it has some. */
  categories(roomCategory?: string): QuerySource<GenomeCategory[]> {
    const path = api`api/v1/customer/genome/categories?${{ 'filters[room_category]': roomCategory }}`;
    return {
      key: ['catalogue', 'categories', roomCategory ?? ''],
      fetch: async () => (await this.http.get<GenomeCategory[]>(path)).map(withDefaults),
    };
  }

  characteristics(categoryId: number): QuerySource<CharacteristicType[]> {
    return {
      key: ['catalogue', 'characteristics', categoryId],
      fetch: () => this.http.get(api`api/v1/customer/genome/characteristic-types?category_id=${categoryId}`),
    };
  }

  /** The models of a category that have all of these characteristics. */
  objectModels(categoryId: number, characteristicIds: readonly number[] = []): QuerySource<ObjectModel[]> {
    const filter = characteristicIds.map((id) => api`&filters[characteristic_id][]=${id}`).join('');
    return {
      key: ['catalogue', 'models', categoryId, characteristicIds],
      fetch: () =>
        this.http.get(api`api/v1/customer/genome/object-models?category_id=${categoryId}` + filter),
    };
  }

  async addNewModel(body: NewModel): Promise<ObjectModel> {
    const model = await this.http.post<ObjectModel>('api/v1/customer/genome/object-models', body);
    this.queries.invalidate(['catalogue', 'models', body.category_id]);
    return model;
  }
}

function withDefaults(category: GenomeCategory): GenomeCategory {
  const defaults = RESTOCKING_DEFAULTS.get(category.name);
  return defaults ? { ...category, defaults } : category;
}
