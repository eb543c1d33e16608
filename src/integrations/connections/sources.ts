import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { GuestReservationsService } from '../shared/guest-reservations-service';
import { type GuestReservationSource, addIntegrationsAddressInfo } from '../shared/reservation-source';

/** The account's sources of stays, each feed with its property. Create it where `inject()` works. */
export class Sources {
  private readonly client = inject(ClientService);
  private readonly reservations = inject(GuestReservationsService);
  private readonly stored = query(() => this.reservations.sources());

  readonly properties = query(() => this.client.properties);
  /** The queries to wait for, with `together`. */
  readonly reads = [this.properties, this.stored];
  readonly isLoaded = computed(() => !!(this.properties.data() && this.stored.data()));
  readonly all = computed(() =>
    addIntegrationsAddressInfo(this.stored.data() ?? [], this.properties.data() ?? []),
  );

  byId(id: number | undefined): GuestReservationSource | undefined {
    return this.all().find((source) => source.id === id);
  }
}
