import { kind } from '../store.ts';

/** What each moment says, after the pro's first name. */
export const momentTexts = {
  hk_checked_in: 'confirmed the job.',
  hk_on_the_way: 'is on the way.',
  hk_arrived_at_home: 'arrived at the property.',
  hk_got_access: 'got into the property.',
  hk_started_cleaning: 'started the job.',
  hk_completed_cleaning: 'completed the job.',
  hk_initiated_no_access: 'is having trouble accessing the property.',
  hk_confirmed_no_access: 'could not access the property.',
  hk_reported_client_cancellation: 'reported that you cancelled the job.',
};

export type MomentType = keyof typeof momentTexts;

/** Something that a pro has reported during a job, with their position. */
export interface Moment {
  address_id: number;
  job_id: number;
  /** The pro's share of the job. */
  homekeeper_job_id: number;
  type: MomentType;
  text: string;
  created_at: string;
  latitude: number | null;
  longitude: number | null;
}

export const moments = kind<Moment>('moment');
