import type { QuoteTimeOption } from './quotes';

export interface ConfirmRequestParams {
  address: { id: number };
  bookingId: number;
  /** The name of the service, in English. */
  service: string;
  slot: QuoteTimeOption;
}
