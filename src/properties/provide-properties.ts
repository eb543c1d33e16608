import { Injector, type Provider, inject } from '@angular/core';
import { SAVE_PROPERTY_COLOR } from '~/ui-kit/layout/tag/save-property-color';

/** What the UI kit needs from this area. The code is loaded when needed. */
export function provideProperties(): Provider {
  return {
    provide: SAVE_PROPERTY_COLOR,
    useFactory: () => {
      const injector = inject(Injector);
      return async (addressId: number, color: string) => {
        const { AddressesService } = await import('./shared/addresses-service');
        await injector.get(AddressesService).updateAddress({ color }, addressId);
      };
    },
  };
}
