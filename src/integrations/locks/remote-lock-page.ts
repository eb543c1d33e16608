import { Component, computed, inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { OutsideLinkComponent } from '~/schedule/shared/outside-link-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { getInUseDevices } from '../connections/connection-rules';
import { isFoundBy } from '../shared/catalogue';
import { IntegrationsService } from '../shared/integrations-service';
import { LockPropertyComponent } from './lock-property-component';

/** The properties with their lock locations and the devices in use. */
@Component({
  selector: 'app-remote-lock-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    EmptyListComponent,
    ImageComponent,
    LoadErrorComponent,
    LockPropertyComponent,
    NoPropertiesComponent,
    OutsideLinkComponent,
    PageComponent,
    SearchInputComponent,
    TranslatePipe,
  ],
  templateUrl: './remote-lock-page.html',
})
export class RemoteLockPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly client = inject(ClientService);
  private readonly integrations = inject(IntegrationsService);

  private readonly properties = query(() => ({ ...this.client.detailedProperties, age: 0 }));
  private readonly locations = query(() => this.integrations.remoteAccessAddresses);
  protected readonly load = together(this.properties, this.locations);
  protected readonly hasSearch = computed(() => (this.properties.data()?.length ?? 0) > 3);
  protected readonly search = signal('');
  protected readonly rows = computed(() => {
    const [properties, locations] = [this.properties.data(), this.locations.data()];
    if (!properties || !locations) return undefined;
    const linked = new Map(locations.map((location) => [location.address?.id, location]));
    return properties
      .filter(({ address1, address_name }) => isFoundBy(this.search(), address1, address_name))
      .map((property) => ({
        property,
        isLinked: linked.has(property.id),
        devices: getInUseDevices(linked.get(property.id)),
      }));
  });

  protected goToEditAddressLockPage(addressId: number): Promise<void> {
    return this.panel.navigateTo('edit-address-lock', { addressId });
  }
}
