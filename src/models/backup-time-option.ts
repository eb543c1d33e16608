/** A time to which one job may be moved. */
export interface BackupTimeOption {
  date: string;
  start_time: string;
  /** Whether the time was chosen before. */
  selected: boolean;
}
