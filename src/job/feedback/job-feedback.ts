import { translate } from '~/core/translation/translation-service';
import type { JobFeedback } from '~/models/job-feedback';

/** The ids of a pro's part in a job. Feedback is given for each part. */
export interface ProJobIds {
  jobId: number;
  hkJobId: number;
}

export type Answers = Record<string, string | number | boolean | null>;

/** The answers by their keys. If a question has two, the later one counts. */
export const parseAnswers = (feedback: JobFeedback): Record<string, string> =>
  Object.fromEntries(feedback.homekeeper_job_feedback?.answers.map(({ key, value }) => [key, value]) ?? []);

export const firstNameOf = ({ name }: { name: string | null }): string =>
  name?.split(' ', 1)[0] || translate('Pro');
