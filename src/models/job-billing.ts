/** What a job cost, and out of which charges it was paid. All amounts are cents. */
export interface JobBilling {
  amount_cleaning: number;
  full_paid: boolean;
  cleaning_state: string;
  booking_id: number | null;
  details: {
    /** The part of the charge that paid for this job. */
    amount_used: number;
    amount: number;
    date: string;
  }[];
}
