import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { JobRoomPhotos, PhotoNote } from '~/models/photo-note';
import { AddressesService } from '~/properties/shared/addresses-service';
import { isAddressPhotoKind, splitAddressPhotos } from '~/properties/shared/photo-notes/address-photos';
import type { PhotoPlace } from './photo-capture-service';

/** Reads the photos that instruct the pros. */
@Injectable({ providedIn: 'root' })
export class InstructionsService {
  private readonly addresses = inject(AddressesService);
  private readonly http = inject(HttpClientService);

  getRoom({ addressId, cleaningId = NaN, roomId = NaN }: PhotoPlace): Promise<JobRoomPhotos> {
    return this.http.get(
      api`api/v1/customer/addresses/${addressId}/jobs/${cleaningId}/rooms/${roomId}/tasks`,
    );
  }

  /** `type` is "task", "room", or a kind of the property's own photos. */
  async getPhotos(type: string, place: PhotoPlace): Promise<PhotoNote[]> {
    if (isAddressPhotoKind(type))
      return splitAddressPhotos((await this.addresses.getAddress(place.addressId)).photo_notes)[type];
    const { room, tasks } = await this.getRoom(place);
    return (type === 'room' ? room : tasks.find(({ id }) => id === place.taskId))?.photo_notes ?? [];
  }
}
