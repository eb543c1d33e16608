import type { Address } from '~/models/address';
import type { ListedPriority } from '../shared/pro-records';
import { listRows } from './list-rows';

const place = (address_id: number, category: number | null, priority: number | null, first_name?: string) =>
  ({
    address_id,
    priority,
    service_type: category && { id: category, name: `Work ${category}` },
    object: { first_name },
  }) as ListedPriority;

it('makes one row of each list, with its pros in the order in which they are asked', () => {
  const rows = listRows(
    [
      place(1, 12, 2),
      place(1, null, 1, 'Di'),
      place(9, 1, 1, 'Ed'),
      place(1, 12, 1, 'Bo'),
      place(1, 12, null, 'Al'),
    ],
    [{ id: 1, address1: '5 Elm St' } as Address],
  );
  expect(
    rows.map((row) => [row.list.categoryId, row.Properties.value, row.Service.value, row.Actions.value]),
  ).toEqual([
    [12, '5 Elm St', 'Work 12', 'Contact Al, Bo, new pros'],
    [undefined, '5 Elm St', '', 'Contact Di'],
  ]);
});
