import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RoomsService } from '~/inventory/shared/rooms-service';
import { AddressFormService } from '~/properties/shared/address-form-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { buildAddressName } from '~/properties/shared/property-names';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { sortByFloor } from '../rooms/floors';
import { GenomeMapsService } from './genome-maps-service';
import { StepCardComponent } from './step-card-component';

type Step = 'homeSize' | 'rooms' | 'confirmMap';

const buildOptions = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ viewValue: String(index + 1), value: index + 1 }));

/**
 * The first steps to the map of a property: its size where it has no rooms yet, its rooms, its satellite picture.
 * Parameter: `addressId`; without it the current property.
 */
@Component({
  selector: 'app-map-introduction-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    SelectComponent,
    StepCardComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './map-introduction-page.html',
  styles: `
    @use '../rooms/rooms';

    ul {
      display: grid;
      gap: 12px;
      margin: 4px 0;
      padding: 0 8px;
    }
    .picture {
      width: 100%;
      aspect-ratio: 1;
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-raised);
    }
  `,
})
export class MapIntroductionPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly roomsService = inject(RoomsService);
  private readonly places = inject(AddressFormService);
  private readonly genomeMaps = inject(GenomeMapsService);
  private readonly queries = inject(QueryClient);
  private readonly panel = inject(RightSidePanelService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly steps = new Steps();

  private readonly givenId = this.params.get<number>('addressId') ?? inject(Viewer).propertyId();
  /** People who have never chosen a property get the first one. */
  protected readonly all = query(() => (this.givenId ? null : this.client.properties));
  private readonly addressId = computed(() => this.givenId ?? this.all.data()?.[0]?.id ?? 0);

  private readonly property = query(() =>
    this.addressId() ? this.addresses.detail(this.addressId()) : null,
  );
  private readonly rooms = query(() => (this.addressId() ? this.roomsService.rooms(this.addressId()) : null));
  protected readonly reads = together(this.all, this.property, this.rooms);
  protected readonly addressName = computed(() => {
    const property = this.property.data();
    return property && buildAddressName(property);
  });
  protected readonly listedRooms = computed(() =>
    sortByFloor(this.rooms.data() ?? []).flatMap(({ rooms }) => rooms),
  );
  protected readonly modalFlow = computed<Step | null>(() => {
    if (!this.property.data() || !this.rooms.data()) return null;
    return this.params.get<Step>('step') ?? (this.listedRooms().length ? 'rooms' : 'homeSize');
  });

  protected readonly roomOptions = buildOptions(10);
  protected readonly floorOptions = buildOptions(5);
  protected readonly form = new FormGroup({
    beds: new FormControl(2, { nonNullable: true }),
    baths: new FormControl(2, { nonNullable: true }),
    floors: new FormControl(2, { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly mapData = query(() => {
    const property = this.property.data();
    return property && this.modalFlow() === 'confirmMap' ? this.places.addressImage(property) : null;
  });
  /** The picture for this page. The next pages get the address of the stored picture. */
  protected readonly mapUrl = signal<string | null>(null);
  protected readonly rejectionAlert = signal(false);

  constructor() {
    // Keeps the property: another one may be current on the return.
    effect(() => {
      const addressId = this.addressId();
      if (addressId) untracked(() => this.params.set({ addressId }));
    });
    effect((onCleanup) => {
      const picture = this.mapData.data();
      const url = picture ? URL.createObjectURL(picture) : null;
      this.mapUrl.set(url);
      if (url) onCleanup(() => URL.revokeObjectURL(url));
    });
  }

  protected readonly saveHomeSize = this.submission.action(async () => {
    const { beds, baths, floors } = this.form.getRawValue();
    const home = {
      address_id: this.addressId(),
      address_instructions: { beds, baths, floors_amount: floors },
    };
    await this.steps.runFor('home', home, () => this.client.saveHomeData(home));
    await this.queries.fetch(this.roomsService.rooms(this.addressId()), 0);
    this.show('rooms');
  });

  protected show(step: Step): void {
    this.params.set({ step });
  }

  /** The back arrow of the satellite picture opens the rooms. */
  protected readonly stepBack = () => this.show('rooms');

  protected goToEditRooms(): Promise<void> {
    // Forgets the step: on the return, the remaining rooms decide it.
    this.params.set({ step: undefined });
    return this.panel.navigateTo(`edit-rooms/${this.addressId()}`, { cameFromBuildMap: true });
  }

  protected goToConcierge(): Promise<void> {
    return this.panel.navigateTo('get-help');
  }

  protected readonly submitMap = async () => {
    const picture = this.mapData.data();
    if (!picture) return;
    const addressId = this.addressId();
    const mapUrl =
      this.params.get<string>('mapUrl') ?? (await this.genomeMaps.uploadMapToS3(picture, addressId)).Location;
    this.params.set({ mapUrl });
    if (!this.destroyRef.destroyed) await this.panel.navigateTo('map-building', { addressId, mapUrl });
  };
}
