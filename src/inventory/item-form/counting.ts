import type { InventoryStrategy, RoomObject } from '~/models/room-object';

export interface ChosenList {
  /** The property under which the list was ticked. */
  addressId: number;
  listId: number;
  /** The ids of the chosen cards. */
  rooms: number[];
}

/** How an item's count is kept up to date. All entries stand in the order in which they were ticked. */
export interface Counting {
  strategies: InventoryStrategy['type'][];
  lists: ChosenList[];
}

export function countingOf(item: RoomObject | undefined): Counting {
  const strategies = item?.inventory_settings?.strategies;
  if (!strategies) return { strategies: [], lists: [] };
  return {
    strategies: strategies.map(({ type }) => type),
    lists: strategies
      .flatMap((strategy) => (strategy.type === 'task' ? strategy.address_task_lists : []))
      .map((list) => ({
        addressId: item.address_id,
        listId: list.address_task_list_id,
        rooms: list.address_task_group_ids,
      })),
  };
}

export function amountPerReservation({ inventory_settings }: RoomObject): string {
  return String(
    inventory_settings?.strategies?.find((strategy) => strategy.type === 'auto')?.amount_per_reservation ??
      '',
  );
}

/** Whether checklists are to count the item, but no card is chosen. */
export function lacksCard({ strategies, lists }: Counting): boolean {
  return strategies.includes('task') && !lists.some(({ rooms }) => rooms.length);
}

export function strategiesBody({ strategies, lists }: Counting, amount: string): InventoryStrategy[] {
  return strategies.map((type) =>
    type === 'auto'
      ? { type, amount_per_reservation: amount || '1' }
      : {
          type,
          inventory_type: 'count_remaining',
          address_task_lists: lists.map(({ listId, rooms }) => ({
            address_task_list_id: listId,
            address_task_group_ids: rooms,
          })),
        },
  );
}

export function withToggled<T>(list: readonly T[], entry: T): T[] {
  return list.includes(entry) ? list.filter((other) => other !== entry) : [...list, entry];
}
