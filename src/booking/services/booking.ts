/** What was booked at a property. */
export interface Booking {
  id: number;
  address_id: number;
  /** The present job of the booking. */
  current_job: BookedJob;
}

export interface BookedJob {
  id: number;
  address_id: number;
  status: string;
  /** Whether a private pro does the job. */
  is_private: boolean;
}
