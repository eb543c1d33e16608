/** What may happen to a job whose pro cannot come. */
export interface RescheduleSettings {
  state: 'active' | 'inactive';
  plan: string;
  /** Whether another pro may come, and whether the job may move to a backup time. */
  cleaning?:
    | 'any_homekeeper_customized_times'
    | 'any_homekeeper_same_cleaning'
    | 'preferred_homekeeper_customized_times'
    | null;
  /** An entry for each weekday. */
  times: BackupTime[];
}

export interface BackupTime {
  /** 0 is Monday. */
  week_day: number;
  /** "HH:mm"; null or "00:00" on days without a backup time. */
  start_time: string | null;
  end_time: string | null;
}
