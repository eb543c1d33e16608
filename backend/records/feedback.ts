import { kind } from '../store.ts';

/** What the customer said about one pro's share of a job. The share itself says whether it is praise. */
export interface Feedback {
  address_id: number;
  job_id: number;
  homekeeper_job_id: number;
  /** The text of a positive review. */
  text: string;
  /** The answers of a complaint, all as text: "t" means true and "f" false. */
  answers: Record<string, string>;
}

export const feedbacks = kind<Feedback>('feedback', (feedback) => String(feedback.homekeeper_job_id));

/** An invitation to review the application. */
export interface AppReviewAttempt {
  app_review_page_id: number;
  source: string;
  prompted_at: string;
  /** When the user followed the invitation. */
  review_at: string | null;
}

export const appReviewAttempts = kind<AppReviewAttempt>('app-review-attempt');

/** A pro's no-show for which the customer got credit. */
export interface NoShowCredit {
  address_id: number;
  job_id: number;
  homekeeper_id: number;
}

export const noShowCredits = kind<NoShowCredit>('no-show-credit');
