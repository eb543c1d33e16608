import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { ModalService } from '~/core/modal/modal-service';
import { UtilService } from '~/core/util/util-service';
import { RoomsService } from '~/inventory/shared/rooms-service';
import { roomType } from '../rooms/room-choices';
import { layOutRooms } from './room-layout';
import type { RoomScanResult } from './room-scanner';
import { writeUsdz } from './write-usdz';

const ONLY_ROOM = { name: 'Room', floor: 1, category: 'living_room' };

/** Takes the scanner's place in the deployment "local": it makes a model of the rooms that the property lists. */
@Injectable({ providedIn: 'root' })
export class LocalScanner {
  private readonly rooms = inject(RoomsService);
  private readonly queries = inject(QueryClient);
  private readonly modals = inject(ModalService);
  private readonly util = inject(UtilService);

  lastResult?: RoomScanResult;

  async startScan(addressId: number): Promise<RoomScanResult> {
    const answer = await this.util.showAlert(
      'No scanner here',
      'This device has no room scanner. The floor plan is laid out from the rooms that the property lists, or as a single room.',
      true,
      [
        { text: 'Cancel', role: 'cancel' },
        { text: 'Done', role: 'confirm' },
      ],
    );
    if (answer !== 'confirm') return { success: false, roomCount: 0 };
    const listed = await this.queries.fetch(this.rooms.rooms(addressId));
    const rooms = layOutRooms(
      listed.length
        ? listed.map(({ name, floor, category }) => ({ name, floor, category: roomType(category) }))
        : [ONLY_ROOM],
    );
    return (this.lastResult = {
      success: true,
      usdzPath: URL.createObjectURL(new Blob([await writeUsdz(rooms)])),
      jsonPath: URL.createObjectURL(new Blob([JSON.stringify({ rooms })])),
      roomCount: rooms.length,
    });
  }

  /** Resolves once the viewer opens. */
  async openARQuickLook(url: string): Promise<void> {
    const { ModelModal } = await import('./model-modal');
    void this.modals.open(ModelModal, { label: '3D Scan', params: { url }, width: '760px' });
  }
}
