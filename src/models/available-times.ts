/** The days with times at which a job can start. For a private pro, each time is a plain text. */
export interface AvailableTimes<Time = AvailableTime> {
  available_times: { date: string; times: Time[] }[];
}

export interface AvailableTime {
  time: string;
  /** The pros who are free then. */
  hk_ids?: number[];
}

/** Why a pro has no times. `readNotBookable` interprets it. */
export interface ProNotBookableReason {
  text: string | null;
  not_bookable_reason: string | null;
  /** Whether the pro can still get a request. */
  request_eligible: boolean;
}
