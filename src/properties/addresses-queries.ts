import { Injectable, computed, inject } from '@angular/core';
import { ClientService } from '~/account/client-service';
import { query } from '~/core/data/query';
import { AuthState } from '~/core/session/auth-state';
import type { Address } from '~/models/address';

const NONE: readonly Address[] = [];

/** The account's properties as every part of the frame needs them: always a list, whatever the connection does. */
@Injectable({ providedIn: 'root' })
export class AddressesQueries {
  private readonly client = inject(ClientService);
  private readonly authState = inject(AuthState);
  private readonly list = query(() => (this.authState.signedIn() ? this.client.properties : null));

  readonly addresses = computed(() => this.list.data() ?? NONE);
  readonly isLoadingAddresses = this.list.pending;
  /** Why the last read failed, or null: an empty list alone does not say that there are no properties. */
  readonly addressesError = this.list.error;
  readonly hasAtLeastOneAddress = computed(() => this.addresses().length > 0);
  readonly hasMoreThanOneAddress = computed(() => this.addresses().length > 1);

  getAddressById(id: number): Address | undefined {
    return this.addresses().find((property) => property.id === id);
  }

  /** The list once it is there; empty when it can't be read (see `addressesError`). */
  async getAddresses(): Promise<readonly Address[]> {
    return this.client.getAddresses().catch(() => NONE);
  }
}
