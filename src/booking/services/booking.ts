/** What was booked at a property. */
export interface Booking {
  id: number;
  address_id: number;
  current_job: BookedJob;
}

export interface BookedJob {
  id: number;
  address_id: number;
  status: string;
  /** Whether a private pro does the job. */
  is_private: boolean;
}
