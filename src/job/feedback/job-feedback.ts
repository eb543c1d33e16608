import { translate } from '~/core/translation/translation-service';

export type FeedbackType = 'positive' | 'negative';

/** The ids of a pro's part in a job. Feedback is given for each part. */
export interface ProJobIds {
  jobId: number;
  hkJobId: number;
}

export interface RatedPro {
  id: number;
  name: string;
  first_name: string;
}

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

export type Answers = Record<string, string | number | boolean | null>;

export interface AppReviewInformation {
  ask_for_review: boolean;
  review_page: { id: number; url: string };
}

export interface AppReviewAttempt {
  id: number;
}

/** The answers by their keys. If a question has two, the later one counts. */
export const parseAnswers = (feedback: JobFeedback): Record<string, string> =>
  Object.fromEntries(feedback.homekeeper_job_feedback?.answers.map(({ key, value }) => [key, value]) ?? []);

export const firstNameOf = ({ name }: { name: string | null }): string =>
  name?.split(' ', 1)[0] || translate('Pro');
