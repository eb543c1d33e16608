/** A time to which a job that has lost its pro could move. */
export interface SubstituteTime {
  cleaning: { id: number; date: string; start_time: string };
  /** The pros who can come then. If there are any, the time is confirmed. */
  homekeepers: { id: number }[];
  /** "create_opc" and "reschedule_cleaning" book the time at once. */
  action: string;
}
