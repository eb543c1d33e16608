export type MediaCategory = 'before_job' | 'after_job';

/** A file that is uploaded, but not yet part of a job. */
export interface NewJobMedia {
  media_url: string;
  media_format: 'photo' | 'video';
  category: MediaCategory;
}

/** A photo or video from before or after a job. */
export interface JobMedia extends NewJobMedia {
  id: number;
  uploaded_by_id: number | null;
  /** "User" for a pro, "CustomerMember" for somebody of the account. */
  uploaded_by_type: string | null;
}
