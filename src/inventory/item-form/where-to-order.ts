import type { AbstractControl } from '@angular/forms';
import type {
  GuestReservationSource,
  GuestReservationSourceType,
} from '~/integrations/shared/reservation-source';
import type { SelectItem } from '~/models/select-item';
import { type RestockingControls, textControl } from './restocking';

/** The choices: a connected shop, a shop to connect, or anywhere else. An id follows the first two. */
export const CONNECTED_SHOP = 'integration:';
export const NEW_SHOP = 'add:';
export const OTHER_SHOP = 'other';

export function whereToOrderItems(
  types: readonly GuestReservationSourceType[],
  sources: readonly Pick<GuestReservationSource, 'id' | 'state' | 'guest_reservation_source_type'>[],
): SelectItem<string>[] {
  const shops = types.filter(({ active_details }) =>
    active_details?.some(({ key, value }) => key === 'category' && value === 'Restocking'),
  );
  const working = sources.filter(({ state }) => state !== 'paused');
  const option = ({ name, logo_url }: GuestReservationSourceType, value: string) => ({
    value,
    viewValue: name,
    isName: true,
    icon: logo_url ?? undefined,
  });
  return [
    { value: '', viewValue: '' },
    ...working.flatMap(({ id, guest_reservation_source_type: type }) =>
      shops.filter((shop) => shop.id === type.id).map((shop) => option(shop, CONNECTED_SHOP + id)),
    ),
    ...shops
      .filter(({ id }) => !working.some((source) => source.guest_reservation_source_type.id === id))
      .map((shop) => option(shop, NEW_SHOP + shop.id)),
    { value: OTHER_SHOP, viewValue: 'Other' },
  ];
}

/** The fields that belong to some choices, each required only while it is shown. */
export function whereToOrderControls(choice: AbstractControl<string>) {
  const requiredWhile = (holds: (control: AbstractControl) => boolean) =>
    textControl((control) =>
      holds(control) && !String(control.value ?? '').trim() ? { required: true } : null,
    );
  const connects = () => choice.value.startsWith(NEW_SHOP);
  const controls = {
    // An item that was stored without details can be saved unchanged.
    whereToOrderOther: requiredWhile(({ dirty }) => choice.value === OTHER_SHOP && (choice.dirty || dirty)),
    conciergeLogin: requiredWhile(connects),
    conciergePassword: requiredWhile(connects),
    conciergeNotes: requiredWhile(connects),
  };
  choice.valueChanges.subscribe(() =>
    Object.values(controls).forEach((control) => control.updateValueAndValidity()),
  );
  return controls;
}

export type WhereToOrderControls = ReturnType<typeof whereToOrderControls> &
  Pick<RestockingControls, 'whereToOrder'>;

/** Free text becomes the details of "Other". */
export function whereToOrderValues(stored: string | null): {
  whereToOrder: string;
  whereToOrderOther: string;
} {
  const isText = !!stored && stored !== OTHER_SHOP && !stored.startsWith(CONNECTED_SHOP);
  return isText
    ? { whereToOrder: OTHER_SHOP, whereToOrderOther: stored }
    : { whereToOrder: stored ?? '', whereToOrderOther: '' };
}
