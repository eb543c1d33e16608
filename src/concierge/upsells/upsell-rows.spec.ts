import { reservationLabel, writeUpsellBody } from './upsell-request';
import { buildRow, searchRows, sortUpsells } from './upsell-rows';

const properties: Record<number, string> = { 11: 'Old Lake House', 12: 'Lake House', 13: 'Lake' };
const rowOf = (body: string, id = 1) =>
  buildRow(
    { id, metadata: { request_data: { subject: '', body } } },
    { property: (id) => properties[id] ?? '', color: () => null, reservation: () => 'Jun 5' },
  );

it.each([
  [
    writeUpsellBody({ property: 13, reservation: 7, requestType: 'late_checkout' }),
    ['Lake', 'Jun 5', 'Late Check-out'],
  ],
  ['reservation:0 requestType:pet_cleaning', ['N/A', 'Jun 5', 'Pet Cleaning']],
  ['', ['N/A', 'N/A', 'N/A']],
])('reads the body %j', (body, texts) => {
  const { Property, Reservation, Request } = rowOf(body);
  expect([Property.value, Reservation.value, Request.value]).toEqual(texts);
});

it.each([
  [' LAKE ', [13, 12, 11]],
  ['912', [12]],
  ['sea', []],
])('finds %j, the best first', (search, ids) => {
  const rows = [11, 12, 13].map((id) => rowOf(`property: ${id}, reservation: 9${id}`, id));
  expect(searchRows(rows, search).map(({ id }) => id)).toEqual(ids);
});

it('sorts reservations by the calendar', () => {
  const rows = ['2099-04-05', '2099-12-01', '2099-02-03'].map((start, id) => ({
    ...rowOf('', id),
    Reservation: { value: ['Apr 5', 'Dec 1', 'Feb 3'][id] ?? '', start },
  }));
  const sorted = sortUpsells(rows, { active: 'Reservation', direction: 'asc' });
  expect(sorted.map(({ id }) => id)).toEqual([2, 0, 1]);
});

it('labels a reservation with its times, as far as it has them', () => {
  const stay = {
    check_in_date: '2099-06-05',
    check_in_time: '15:00',
    check_out_date: '2099-06-08',
    check_out_time: null,
  };
  expect(reservationLabel(stay)).toBe('Jun 5 3:00pm - Jun 8');
});
