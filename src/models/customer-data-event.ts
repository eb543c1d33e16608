/** Something that has happened to a booking. */
export interface CustomerDataEvent {
  /** Such as "zolentra_service.booking.created". */
  event: { name: string };
  text: string;
  happened_at: string;
}
