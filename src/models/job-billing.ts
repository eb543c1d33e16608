/** What a job cost, and out of which charges it was paid. All amounts are cents. */
export interface JobBilling {
  amount_cleaning: number;
  full_paid: boolean;
  cleaning_state: string;
  booking_id: number | null;
  details: {
    /** What went into this job, out of the whole charge. */
    amount_used: number;
    amount: number;
    date: string;
  }[];
}
