/** The next job of a plan, in the form of the earlier interface. */
export interface NextCleaning {
  id: number;
  date: string;
  start_time: string;
  cleaning_service_type: string;
}
