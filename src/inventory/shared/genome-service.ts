import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import type { MaintenanceInstance } from '~/models/maintenance-instance';
import type { RoomObject } from '~/models/room-object';

export interface ItemFilter {
  consumable?: boolean;
  /** A part of the name. */
  search?: string;
  address_id?: number | null;
}

export interface ItemPage extends ItemFilter {
  page?: number;
  per_page?: number;
}

const ITEMS = 'api/v1/customer/room-objects';
const WITH_PROPERTY = 'with_address_details';
const WITH_STEPS = ['steps', 'characteristics'];
const DETAILS = [
  'with_address_tasks',
  'with_change_history',
  WITH_PROPERTY,
  'characteristics',
  'with_address_task_lists',
  'address_task_groups',
];

/** The items in the properties, and their upkeep. `RoomObjectsService` changes them. */
@Injectable({ providedIn: 'root' })
export class GenomeService {
  private readonly http = inject(HttpClientService);

  /** A page of the account's items, each with its property. */
  inventoryRoomObjects(wish: ItemPage): QuerySource<ListPage<RoomObject>> {
    return { key: ['room-objects', 'page', wish], fetch: () => this.getInventoryRoomObjects(wish) };
  }

  /** Like `inventoryRoomObjects`, but past the cache. */
  getInventoryRoomObjects(wish: ItemPage = {}): Promise<ListPage<RoomObject>> {
    const { page, per_page, consumable, search, address_id } = wish;
    const filters = {
      'filters[consumable]': consumable,
      'filters[name_search]': search,
      'filters[address_id]': address_id,
    };
    return this.http.getPage(ITEMS + api`?${{ includes: WITH_PROPERTY, page, per_page, ...filters }}`);
  }

  /** The items of a property for its overview. Asks for a hundred first, which are mostly all. */
  roomObjects(address_id: number): QuerySource<RoomObject[]> {
    const read = (per_page: number) => this.getInventoryRoomObjects({ page: 1, per_page, address_id });
    return { key: ['room-objects', 'overview', address_id], fetch: () => wholeList(100, read) };
  }

  /** All items of a property. */
  roomsObjects(addressId: number): QuerySource<RoomObject[]> {
    return this.all({ 'filters[address_id]': addressId });
  }

  readonly allRoomObjects = this.all({});

  /** All consumables of the account, each with its property. */
  readonly allConsumableRoomObjects = this.all({ 'filters[consumable]': true, includes: WITH_PROPERTY });

  /** An item with its property, history and characteristics, and the checklists that could count it. */
  roomObject(id: number): QuerySource<RoomObject> {
    return {
      key: ['room-objects', 'detail', id],
      fetch: () => this.http.get(ITEMS + api`/${id}?${{ includes: DETAILS }}`),
    };
  }

  /** The maintenances that fall due at a property within two years, for all its items or for one. */
  upcomingMaintenances(addressId: number, roomObjectId?: number): QuerySource<MaintenanceInstance[]> {
    const wish = {
      address_id: addressId,
      upcoming_days: 730,
      'filters[room_object_ids]': roomObjectId,
      includes: WITH_STEPS,
    };
    return {
      key: ['room-objects', 'maintenances', wish],
      fetch: () => this.http.get(api`api/v1/customer/room-object-maintenance-instances/to-do?${wish}`),
    };
  }

  pastMaintenances(addressId: number, roomObjectId: number): QuerySource<MaintenanceInstance[]> {
    const wish = { address_id: addressId, 'filters[room_object_ids]': roomObjectId, includes: WITH_STEPS };
    return {
      key: ['room-objects', 'past-maintenances', wish],
      fetch: () => this.http.get(api`api/v1/customer/room-object-maintenance-instances?${wish}`),
    };
  }

  private all(wish: Record<string, string | number | boolean>): QuerySource<RoomObject[]> {
    const read = (per_page: number) => this.http.getPage<RoomObject>(ITEMS + api`?${{ ...wish, per_page }}`);
    return { key: ['room-objects', 'all', wish], fetch: () => wholeList(500, read) };
  }
}

/** Reads `size` rows. If there are more, reads again, all of them. */
export async function wholeList<Row>(
  size: number,
  read: (perPage: number) => Promise<ListPage<Row>>,
): Promise<Row[]> {
  const { rows, total } = await read(size);
  return total !== null && total > size ? (await read(total)).rows : rows;
}
