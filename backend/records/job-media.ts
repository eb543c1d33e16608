import { kind } from '../store.ts';

/** A photo or video taken before or after a job. */
export interface JobMedia {
  address_id: number;
  job_id: number;
  media_url: string;
  media_format: 'photo' | 'video';
  category: 'before_job' | 'after_job';
  uploaded_by_id: number;
  /** "User" means a pro. */
  uploaded_by_type: 'User' | 'CustomerMember';
}

export const jobMedias = kind<JobMedia>('job-media');
