import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { AddressesService } from '~/properties/shared/addresses-service';

/** The property whose cards the page shows, and the page's error message. The page provides this to its cards. */
@Injectable()
export class ShownProperty {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly currentAtStart = inject(Viewer).propertyId();

  readonly properties = query(() => this.client.detailedProperties);
  readonly property = computed(() => {
    const wanted = Number(this.params.get('addressId') ?? this.currentAtStart);
    const all = this.properties.data();
    return all?.find(({ id }) => id === wanted) ?? all?.[0];
  });
  /** NaN without a property. */
  readonly id = computed(() => Number(this.property()?.id));
  readonly errorMessage = signal('');

  constructor() {
    const addresses = inject(AddressesService);
    effect(() => {
      const property = this.id() && untracked(this.property);
      if (property) untracked(() => addresses.setCurrentAddress(property));
    });
  }

  show(addressId: number): void {
    this.errorMessage.set('');
    this.params.set({ addressId });
  }
}
