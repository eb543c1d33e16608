import { type Provider, inject } from '@angular/core';
import { SAVE_PROPERTY_COLOR } from '~/ui-kit/layout/tag/save-property-color';
import { AddressesService } from './addresses-service';

/** What the kit leaves to the properties. */
export function provideProperties(): Provider {
  return {
    provide: SAVE_PROPERTY_COLOR,
    useFactory: () => {
      const addresses = inject(AddressesService);
      return (addressId: number, color: string) => addresses.updateAddress({ color }, addressId);
    },
  };
}
