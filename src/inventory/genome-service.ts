import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { MaintenanceInstance } from '~/models/maintenance-instance';
import type { RoomObject } from '~/models/room-object';

/** What is in the properties, and its upkeep. Who changes an item invalidates `['room-objects']`. */
@Injectable({ providedIn: 'root' })
export class GenomeService {
  private readonly http = inject(HttpClientService);

  /** The first hundred items of a property. */
  roomObjects(addressId: number): QuerySource<RoomObject[]> {
    const page = { includes: 'with_address_details', page: 1, per_page: 100 };
    const filter = { 'filters[address_id]': addressId };
    return {
      key: ['room-objects', 'list', addressId],
      fetch: () => this.http.get(api`api/v1/customer/room-objects?${{ ...page, ...filter }}`),
    };
  }

  /** What falls due at a property within two years. */
  upcomingMaintenances(addressId: number): QuerySource<MaintenanceInstance[]> {
    const filter = { address_id: addressId, upcoming_days: 730, includes: ['steps', 'characteristics'] };
    return {
      key: ['room-objects', 'maintenances', addressId],
      fetch: () => this.http.get(api`api/v1/customer/room-object-maintenance-instances/to-do?${filter}`),
    };
  }
}
