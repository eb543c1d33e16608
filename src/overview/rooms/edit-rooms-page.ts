import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RoomsService } from '~/inventory/shared/rooms-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { buildAddressName } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { sortByFloor } from './floors';

/** The rooms of a property by floor. Parameters: `addressId`, `cameFromBuildMap`. */
@Component({
  selector: 'app-edit-rooms-page',
  imports: [
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './edit-rooms-page.html',
  styles: `
    @use './rooms';

    h2 {
      font-size: 17px;
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }
    h3 {
      margin: 0;
      font-size: 14px;
    }
    section {
      display: grid;
      gap: 8px;
    }
  `,
})
export class EditRoomsPage {
  private readonly params = inject(PageParams);
  private readonly roomsService = inject(RoomsService);
  private readonly addresses = inject(AddressesService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly addressId = Number(this.params.get('addressId'));
  protected readonly overview = overviewPath(this.addressId);
  protected readonly cameFromBuildMap = !!this.params.get('cameFromBuildMap');

  private readonly rooms = query(() => this.roomsService.rooms(this.addressId));
  private readonly property = query(() => this.addresses.detail(this.addressId));
  protected readonly reads = together(this.rooms, this.property);
  protected readonly home = computed(() => {
    const rooms = this.rooms.data();
    const property = this.property.data();
    return rooms && property && { name: buildAddressName(property), floors: sortByFloor(rooms) };
  });

  protected addRoom(floor: number): Promise<void> {
    const { addressId, cameFromBuildMap } = this;
    return this.panel.navigateTo('add-new-room', { addressId, floor, cameFromBuildMap });
  }

  protected editRoom(roomId: number): Promise<void> {
    const { addressId, cameFromBuildMap } = this;
    return this.panel.navigateTo('edit-room-details', { addressId, roomId, cameFromBuildMap });
  }

  protected readonly confirmRooms = () =>
    this.panel.returnTo(this.params, 'map-introduction', { addressId: this.addressId });
}
