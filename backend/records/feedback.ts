import { kind } from '../store.ts';

/** What the customer said about one pro's share of a job. Whether it is praise stands on the share. */
export interface Feedback {
  address_id: number;
  job_id: number;
  homekeeper_job_id: number;
  /** The review that goes with praise. */
  text: string;
  /** The answers that go with a complaint: all as text, true as "t" and false as "f". */
  answers: Record<string, string>;
}

export const feedbacks = kind<Feedback>('feedback', (feedback) => String(feedback.homekeeper_job_id));

/** The account was invited to review the application. */
export interface AppReviewAttempt {
  app_review_page_id: number;
  source: string;
  prompted_at: string;
  /** When the invitation was followed. */
  review_at: string | null;
}

export const appReviewAttempts = kind<AppReviewAttempt>('app-review-attempt');

/** The credit for this pro's no-show has been given. */
export interface NoShowCredit {
  address_id: number;
  job_id: number;
  homekeeper_id: number;
}

export const noShowCredits = kind<NoShowCredit>('no-show-credit');
