import { kind, type Store, type Stored } from '../store.ts';

/** The messages that a pro was sent, by channel. */
export interface ProNotifications {
  app?: { status: 'sent' | 'not_set_up'; content: { title: string; message: string } };
  sms?: { status: 'queued'; content: { message: string } };
  email?: { status: 'OK'; content: { subject: string; body: string } };
}

/** A pro's turn in the search for a job's pro. A job's steps, the oldest first, are its search history. */
export interface SearchStep {
  address_id: number;
  job_id: number;
  /** Null if it is the turn of new pros. */
  homekeeper_id: number | null;
  /** A step that waits for its turn is "contacted" too, but has no `contacted_at`. */
  type: 'contacted' | 'declined' | 'accepted' | 'canceled' | 'not_contacted';
  /** Whether the pro gets the job without being asked. */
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

/** The changes to an open step when its search ends. */
export const endedStep = ({ contacted_at }: SearchStep, resolved_at: string): Partial<SearchStep> => ({
  resolved_at,
  ...(!contacted_at && { type: 'not_contacted', reason: notAsked }),
});

/** Whether the search ended before the pro answered. */
export const isEnded = ({ type, reason, resolved_at }: SearchStep): boolean =>
  !!resolved_at && (type === 'contacted' || reason === notAsked);
