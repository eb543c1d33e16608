import { kind, type Store, type Stored } from '../store.ts';

/** What a pro was sent, by each way that reaches them. */
export interface ProNotifications {
  app?: { status: 'sent' | 'not_set_up'; content: { title: string; message: string } };
  sms?: { status: 'queued'; content: { message: string } };
  email?: { status: 'OK'; content: { subject: string; body: string } };
}

/** One pro's turn in the search for a job's pro. A job's steps, oldest first, are its search history. */
export interface SearchStep {
  address_id: number;
  job_id: number;
  /** Nothing for the turn of the new pros. */
  homekeeper_id: number | null;
  /** A step that waits for its turn is "contacted" too, without `contacted_at`. */
  type: 'contacted' | 'declined' | 'accepted' | 'canceled' | 'not_contacted';
  /** The pro gets the job without being asked. */
  is_auto_assign: boolean;
  due_at: string;
  contacted_at: string | null;
  resolved_at: string | null;
  reason: string | null;
  notifications: ProNotifications;
}

export const searchSteps = kind<SearchStep>('search-step');

export const stepsOf = (store: Store, account: number, job: { id: number }): Stored<SearchStep>[] =>
  store.where(searchSteps, account, 'job_id', job.id);

const notAsked = 'was not asked because the search had ended.';

/** What becomes of an open step when its search ends. */
export const endedStep = ({ contacted_at }: SearchStep, resolved_at: string): Partial<SearchStep> => ({
  resolved_at,
  ...(!contacted_at && { type: 'not_contacted', reason: notAsked }),
});

/** Its search has ended before it had an answer. */
export const isEnded = ({ type, reason, resolved_at }: SearchStep): boolean =>
  !!resolved_at && (type === 'contacted' || reason === notAsked);
