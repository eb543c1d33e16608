import { Injectable, inject } from '@angular/core';
import { CurrentAddressService } from '~/core/window/current-address-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { Auth } from './shared/auth';

/** Signs people in by a link that is about one property. */
@Injectable({ providedIn: 'root' })
export class LinkLogin {
  private readonly addresses = inject(AddressesService);
  private readonly auth = inject(Auth);
  private readonly currentAddress = inject(CurrentAddressService);

  /** Signs in with the link's token and makes its property the current one. */
  async autoLogin({ addressId, authToken }: { addressId: number; authToken: string }): Promise<void> {
    const token = await this.auth.login({ auth_token: authToken }, () => {
      // This runs if another account was signed in: then the application starts anew.
      this.currentAddress.addressId = addressId;
      return '/overview';
    });
    if (!token) return;
    this.addresses.setCurrentAddress(await this.addresses.getAddress(addressId));
  }
}
