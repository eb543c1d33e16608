export type FeedbackType = 'positive' | 'negative';

export interface RatedPro {
  id: number;
  name: string;
  first_name: string;
}

/** What was said about a pro's part in a job. */
export interface JobFeedback {
  homekeeper: RatedPro;
  other_homekeepers: RatedPro[];
  homekeeper_jobs: { id: number; user_id: number; feedback_type: FeedbackType | null }[];
  /** `text` belongs to praise. Every answer comes back as text, and true as "t". */
  homekeeper_job_feedback: {
    type: FeedbackType;
    text?: string;
    answers: { key: string; value: string }[];
  } | null;
}

export interface AppReviewInformation {
  ask_for_review: boolean;
  review_page: { id: number; url: string };
}

export interface AppReviewAttempt {
  id: number;
}
