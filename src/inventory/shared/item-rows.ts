import { NO_COLOR } from '~/core/util/hex-color';
import { taskPropertyName } from '~/maintenance/shared/task-words';
import { isRunningLow, type RoomObject } from '~/models/room-object';
import type { TableCell } from '~/ui-kit/layout/table/table-cell';
import { getInstallationYear } from '../installation-year';

export type QuantityField = 'current_quantity' | 'min_quantity';

export interface RowActions {
  colorOf(addressId: number): string | null | undefined;
  openProperty(addressId: number): void;
  saveQuantity(item: RoomObject, field: QuantityField, value: number): void;
}

/** For a category without a picture of its own. */
export const PLAIN_ICON = 'assets/svg/home-outline.svg';

export type ItemRow = ReturnType<typeof itemRow>;

/** An item's cells for the lists "Restocking" and "Assets", which show some each. */
export function itemRow(item: RoomObject, actions: RowActions) {
  const { id, address_id: addressId } = item;
  const quantity = (field: QuantityField, value: number | null): TableCell => ({
    value,
    editable: true,
    onEdit: (typed) => actions.saveQuantity(item, field, typed),
  });
  return {
    id,
    addressId,
    Item: { value: item.name, icon: item.model.category.default_icon_url || PLAIN_ICON },
    Property: {
      value: taskPropertyName(item.address),
      action: () => actions.openProperty(addressId),
      addressId,
      color: actions.colorOf(addressId) || NO_COLOR,
    },
    'Current #': {
      ...quantity('current_quantity', item.current_quantity ?? 0),
      showIconOnRight: true,
      icon: isRunningLow(item) ? 'assets/img/request-failed.svg' : null,
    },
    'Min #': quantity('min_quantity', item.min_quantity),
    'Year Installed': { value: getInstallationYear(item.installation_date) },
  };
}
