import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AddressRoom } from '~/models/address-room';

export type RoomFields = Pick<AddressRoom, 'name' | 'floor' | 'category'>;

/** The rooms of the properties. Checklists show them as cards. */
@Injectable({ providedIn: 'root' })
export class RoomsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  rooms(addressId: number): QuerySource<AddressRoom[]> {
    return {
      key: ['rooms', addressId],
      fetch: () =>
        this.http.get(api`api/v1/instructions/addresses/${addressId}/address-rooms?includes=characteristics`),
    };
  }

  async addRooms(addressId: number, rooms: readonly RoomFields[]): Promise<void> {
    await this.http.post(api`api/v1/customer/addresses/${addressId}/rooms`, {
      address_rooms: rooms.map((room) => ({ ...room, internal_priority: 1, order: 1 })),
    });
    this.changed(addressId);
  }

  async updateRoom(addressId: number, roomId: number, address_room: Partial<RoomFields>): Promise<void> {
    await this.http.put(api`api/v1/customer/addresses/${addressId}/rooms/${roomId}`, { address_room });
    this.changed(addressId);
  }

  async deleteRoom(addressId: number, roomId: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/addresses/${addressId}/rooms/${roomId}`);
    this.changed(addressId);
  }

  private changed(addressId: number): void {
    this.queries.invalidate(['rooms', addressId], ['checklists']);
  }
}
