import { getGuestInfoString, overlappingStays } from './reservation-facts';

describe('a reservation', () => {
  it('names the guests that were counted', () => {
    expect(getGuestInfoString({ total_guests: 2, total_adults: 0, total_pets: 1 })).toBe(
      'Guests: 2 guests | 1 pet',
    );
    expect(getGuestInfoString({ total_guests: null })).toBe('');
  });

  it('reads an overlap as one stay or as a list', () => {
    const stay = (id: number) => ({ id, check_in_date: '2025-03-01', check_out_date: '2025-03-04' });
    const statuses = [stay(1), [stay(2), stay(3)], undefined].map((overlapped_by_guest_reservation) => ({
      key: '',
      text: '',
      metadata: { overlapped_by_guest_reservation },
    }));
    expect(overlappingStays(statuses).map(({ id }) => id)).toEqual([1, 2, 3]);
  });
});
