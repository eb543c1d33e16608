import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { RemoteAccessAddress, RemoteAccessDevice } from '../remote-access';
import { IntegrationsService } from '../shared/integrations-service';
import { LockPropertyComponent } from './lock-property-component';

/** Links a property to a lock location, and chooses its devices. Parameter: `addressId`. */
@Component({
  selector: 'app-edit-address-lock-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    DividerComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    FormDirective,
    FormsModule,
    LoadErrorComponent,
    LockPropertyComponent,
    PageComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './edit-address-lock-page.html',
})
export class EditAddressLockPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly client = inject(ClientService);
  private readonly integrations = inject(IntegrationsService);
  private readonly queries = inject(QueryClient);
  private readonly id = Number(this.params.get('addressId'));

  private readonly properties = query(() => this.client.properties);
  protected readonly locations = query(() => this.integrations.remoteAccessAddresses);
  protected readonly load = together(this.properties, this.locations);
  protected readonly property = computed(() => this.properties.data()?.find(({ id }) => id === this.id));

  /** The locations on offer: those that no other property has. */
  private readonly offered = computed(() =>
    (this.locations.data() ?? []).filter(({ address }) => !address || address.id === this.id),
  );
  protected readonly locationItems = computed(() => [
    ...this.offered().map(({ id, address1, address2 }) => ({
      value: id,
      viewValue: address2 ? `${address1} ${address2}` : address1,
      isName: true,
    })),
    { value: 'none', viewValue: 'None' },
  ]);
  protected readonly chosenId = signal<number | 'none' | undefined>(undefined);
  protected readonly location = computed(() =>
    this.chosenId() === undefined
      ? this.linkedAmong(this.offered())
      : this.offered().find(({ id }) => id === this.chosenId()),
  );
  private readonly marks = signal<Partial<Record<number, boolean>>>({});
  protected readonly error = signal('');
  /** The location that a save has unlinked, for taking its devices out of use. */
  private released?: RemoteAccessAddress;

  constructor() {
    leaveWhen(
      () => !this.id || (!!this.properties.data() && !this.properties.fetching() && !this.property()),
      'remotelock',
    );
  }

  protected isInUse({ id, in_use }: RemoteAccessDevice): boolean {
    return this.marks()[id] ?? in_use;
  }

  protected mark({ id }: RemoteAccessDevice, isInUse: boolean): void {
    this.marks.update((marks) => ({ ...marks, [id]: isInUse }));
  }

  protected readonly saveChanges = pressAction(async () => {
    await this.save(this.location());
    await this.panel.returnTo(this.params, 'remotelock');
  }, this.error);

  private async save(chosen: RemoteAccessAddress | undefined): Promise<void> {
    const linked = this.linkedAmong(await this.queries.fetch(this.integrations.remoteAccessAddresses));
    if (this.chosenId() !== undefined && linked?.id !== chosen?.id) {
      if (linked) {
        await this.integrations.associateRemoteAccessAddress({ address_id: null }, linked.id);
        this.released = linked;
      }
      if (chosen) await this.integrations.associateRemoteAccessAddress({ address_id: this.id }, chosen.id);
    }
    for (const device of (chosen ?? this.released)?.remote_access_devices ?? []) {
      const in_use = chosen ? this.marks()[device.id] : false;
      if (in_use === undefined) continue;
      await this.integrations.updateRemoteAccessDevices(
        { display_name: device.device_name, in_use },
        device.id,
      );
    }
  }

  private linkedAmong(locations: readonly RemoteAccessAddress[]): RemoteAccessAddress | undefined {
    return locations.findLast(({ address }) => address?.id === this.id);
  }
}
