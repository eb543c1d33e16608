import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import type { Address } from '~/models/address';
import { AddressesService } from '../shared/addresses-service';

/**
 * The property of a page whose path names none: from the parameter `addressId` or `address`, else the current one, else
 * the account's first. `<app-property-missing>` stands in while the property loads, and if there is none.
 */
export class ShownProperty {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);

  // Read once: the page stays with its property when another becomes the current one.
  private readonly givenId =
    this.params.get<number>('addressId') ??
    this.params.get<Address>('address')?.id ??
    inject(Viewer).propertyId();
  private readonly all = query(() => (this.givenId ? null : this.client.properties));

  readonly id = computed(() => this.givenId ?? this.all.data()?.[0]?.id);
  private readonly detail = query(() => {
    const id = this.id();
    return id ? this.addresses.detail(id) : null;
  });

  readonly data = this.detail.data;
  /** The query that the page waits for, or that has failed. */
  readonly read = computed(() => (this.id() ? this.detail : this.all));
  readonly accountHasNone = computed(() => this.all.data()?.length === 0);
}
