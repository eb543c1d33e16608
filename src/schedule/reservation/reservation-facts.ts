import { translate } from '~/core/translation/translation-service';
import type {
  AutomaticBookingStatus,
  GuestReservationDetail,
  OverlappingStay,
} from '~/integrations/shared/guest-reservation-detail';

/** "Guests: 2 guests | 1 pets"; empty without any count. */
export function getGuestInfoString(stay: Partial<GuestReservationDetail>): string {
  const counts = [
    stay.total_guests &&
      translate(stay.total_guests === 1 ? '1 guest' : '{n} guests', { n: stay.total_guests }),
    stay.total_adults &&
      translate(stay.total_adults === 1 ? '1 adult' : '{n} adults', { n: stay.total_adults }),
    stay.total_children &&
      translate(stay.total_children === 1 ? '1 child' : '{n} children', { n: stay.total_children }),
    stay.total_pets && translate(stay.total_pets === 1 ? '1 pet' : '{n} pets', { n: stay.total_pets }),
    stay.total_infants &&
      translate(stay.total_infants === 1 ? '1 infant' : '{n} infants', { n: stay.total_infants }),
  ].filter(Boolean);
  return counts.length ? translate('Guests: {counts}', { counts: counts.join(' | ') }) : '';
}

export function getUniqueStatuses(statuses: readonly AutomaticBookingStatus[]): string[] {
  return [...new Set(statuses.map(({ text }) => text))];
}

export function overlappingStays(statuses: readonly AutomaticBookingStatus[]): OverlappingStay[] {
  return statuses.flatMap(({ metadata }) => metadata?.overlapped_by_guest_reservation ?? []);
}

export function blockingBookingIds(statuses: readonly AutomaticBookingStatus[]): number[] {
  return statuses.find(({ key }) => key === 'blocked_by_other_job')?.metadata?.booking_ids ?? [];
}
