import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { RoomObject } from '~/models/room-object';
import type { ItemUpdate, MaintenanceStatus, NewItem, NewItems } from './item-bodies';

/** Adds, changes and removes the items that `GenomeService` reads. */
@Injectable({ providedIn: 'root' })
export class RoomObjectsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  addRoomObject(body: NewItem): Promise<RoomObject> {
    return this.create(body);
  }

  async createManyRoomObjects(body: NewItems): Promise<void> {
    await this.create(body);
  }

  async updateRoomObject(id: number, body: ItemUpdate): Promise<void> {
    await this.http.put(api`api/v1/customer/room-objects/${id}`, body);
    // A lower count can create a restocking task.
    this.queries.invalidate(['room-objects'], ['issue-reports']);
  }

  /** Deletes an item. */
  async inactivateRoomObject(id: number): Promise<void> {
    await this.http.post(api`api/v1/customer/room-objects/${id}/inactivate`, {});
    // The item itself stays in the cache. Else its page would say that it is gone before the page closes.
    this.queries.invalidate(['room-objects', 'list'], ['room-objects', 'whole'], ['room-objects', 'all']);
  }

  async updateMaintenanceStatus(body: MaintenanceStatus): Promise<void> {
    await this.http.post('api/v1/customer/room-object-maintenance-instances', body);
    this.queries.invalidate(['room-objects']);
  }

  private async create<Answer>(body: NewItem | NewItems): Promise<Answer> {
    const answer = await this.http.post<Answer>('api/v1/customer/room-objects/create-many', body);
    this.queries.invalidate(['room-objects']);
    return answer;
  }
}
