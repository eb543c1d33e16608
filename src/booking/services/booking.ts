/** What was booked at a property. */
export interface Booking {
  id: number;
  address_id: number;
  /** The job that the booking is about now. */
  current_job: BookedJob;
}

export interface BookedJob {
  id: number;
  address_id: number;
  status: string;
  /** Done by one of the account's own pros. */
  is_private: boolean;
}
