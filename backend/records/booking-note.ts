import { kind } from '../store.ts';

/** What the pro should know about one job. */
export interface BookingNote {
  address_id: number;
  booking_id: number;
  type: 'text' | 'image' | 'video';
  text: string | null;
  media_url: string | null;
}

export const bookingNotes = kind<BookingNote>('booking-note');
