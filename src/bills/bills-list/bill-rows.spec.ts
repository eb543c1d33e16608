import type { Invoice } from '~/models/invoice';
import { sortBillsByJobDate } from '../bill-facts';
import { billRow } from './bill-rows';

it('lists bills without a pro, a job or an item among the others', () => {
  const pro = { id: 1, name: 'Rosa Diaz' };
  const bill = (id: number, items: object[], homekeeper_data: object | null = pro) =>
    ({ id, items, homekeeper_data, amount: 8500, full_paid: false }) as Invoice;
  const job = { name: 'Laundry', date: '2026-03-04T10:00:00-08:00', address: null };
  const bills = [
    bill(1, [{ service_details: null }], null),
    bill(2, []),
    bill(3, [{ service_details: job }]),
  ];
  const rows = sortBillsByJobDate(bills).map(billRow);
  expect(rows.map(({ id, Pro, Job }) => [id, Pro.value, Job.value])).toEqual([
    [3, 'Rosa D.', 'Laundry'],
    [1, '', ''],
    [2, 'Rosa D.', ''],
  ]);
});
