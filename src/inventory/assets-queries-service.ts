import { Injectable, inject } from '@angular/core';
import type { PagedSource } from '~/core/data/paged-query';
import type { QuerySource } from '~/core/data/query-client';
import type { RoomObject } from '~/models/room-object';
import { GenomeService, type ItemFilter, wholeList } from './shared/genome-service';

const PER_PAGE = 100;
const TIMES = { age: 300_000, keep: 900_000 };

/** The long lists of assets and of consumables, each item with its property. */
@Injectable({ providedIn: 'root' })
export class AssetsQueriesService {
  private readonly genome = inject(GenomeService);

  /** The list in pages, for `pagedQuery`. */
  list(filter: ItemFilter): PagedSource<RoomObject> {
    return {
      ...TIMES,
      key: ['room-objects', 'list', filter],
      perPage: PER_PAGE,
      fetch: (page) => this.genome.getInventoryRoomObjects({ ...filter, page, per_page: PER_PAGE }),
    };
  }

  /** The whole list at once, for filters that the back end does not have. */
  whole(filter: ItemFilter): QuerySource<RoomObject[]> {
    return { ...TIMES, key: ['room-objects', 'whole', filter], fetch: () => this.getAssets(filter) };
  }

  /** Reads every row past the cache. With the right `total` this takes one request. */
  getAssets(filter: ItemFilter, total?: number | null): Promise<RoomObject[]> {
    return wholeList(total || 500, (per_page) =>
      this.genome.getInventoryRoomObjects({ ...filter, page: 1, per_page }),
    );
  }
}
