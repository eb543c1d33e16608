/*
 * Tells how the search for a job's pro is going, as a list of short texts with data.
 * `showSearchHistory` chooses the steps of a job, corrects their ends and due times, and passes
 * each to `showStep` for its words. `showNotifications` is separate and gives the messages of a
 * single step.
 */
import type { WaterfallHistoryEntry } from '../../../src/models/waterfall-history-entry.ts';
import type { WaterfallNotificationHistory } from '../../../src/models/waterfall-notification-history.ts';
import { nowInMs } from '../../clock.ts';
import { awaitedQuote } from '../../records/bid.ts';
import { lastCall, type TimedJob } from '../../records/job.ts';
import { findPro } from '../../records/pro.ts';
import { endedStep, isEnded, stepsOf, type SearchStep } from '../../records/search-step.ts';
import type { Session } from '../../session.ts';
import type { Stored } from '../../store.ts';

/** The steps of the search for a job's pro. The application interprets these texts, so don't change their words. */
export function showSearchHistory(session: Session, job: TimedJob): WaterfallHistoryEntry[] {
  const hasFailed = job.search === 'failed';
  const awaited_until = awaitedQuote(session.store, session.account.id, job)?.chosen?.awaited_until ?? '';
  // The corrections are made on copies, so the stored steps keep their own times. The due time
  // comes last: a step due at 10:00 while a quote is awaited until 12:00 is shown as due at 12:00,
  // and one due at 14:00 stays. The times are compared as text and must share one format.
  const steps = stepsOf(session.store, session.account.id, job)
    // Until a pro is found, hides pros who never answered an earlier search: they are not asked now.
    .filter((step) => !job.search || !isEnded(step))
    // In a failed search, steps without an answer ended at the moment from which a pro's yes came too late.
    .map((step) =>
      hasFailed && !step.resolved_at
        ? {
            ...step,
            ...endedStep(step, new Date(lastCall(session.store, session.account.id, job)).toISOString()),
          }
        : step,
    )
    .map((step) =>
      showStep(session, step.due_at < awaited_until ? { ...step, due_at: awaited_until } : step),
    );
  const allDeclined = {
    type: 'info',
    text: 'All pros on your priority list have declined.',
    data: { type: 'info', happened: true },
  };
  // The general notice goes first and is added only in a failed search; it stands for no stored
  // step and so has no id.
  return hasFailed ? [allDeclined, ...steps] : steps;
}

function showStep({ store, account }: Session, step: Stored<SearchStep>): WaterfallHistoryEntry {
  const { id, job_id, homekeeper_id, type, due_at, contacted_at, resolved_at, reason } = step;
  // Null means that the step isn't about one particular pro. A pro who is set but can't be found
  // is called "Pro", which keeps the two cases apart below.
  const name = homekeeper_id === null ? null : (findPro(store, account.id, homekeeper_id)?.name ?? 'Pro');
  const happened = contacted_at !== null || resolved_at !== null;
  // Types without an entry here show the bare name. A decline with a reason reads like "Pro
  // declined: too far".
  const endings: Partial<Record<typeof type, string>> = {
    contacted: ' contacted',
    accepted: ' accepted',
    declined: reason ? ` declined: ${reason}` : ' declined',
  };
  // Several types share `resolved_at` and `reason`; this puts each value only in the field that
  // belongs to the step's type and null in the others.
  const onlyFor = (wanted: typeof type, value: string | null) => (type === wanted ? value : null);
  // "history" needs both a pro and a contact, so a step that ended without contact is a "step"
  // although `happened` is true. The hours exist only for steps still to come: due in 90 minutes
  // gives 1.5, and an overdue step gives 0, not a negative number.
  return {
    type: name !== null && contacted_at ? 'history' : 'step',
    text: name === null ? 'Contacting new pros' : name + (endings[type] ?? ''),
    data: {
      id,
      unassigned_job_id: job_id,
      type,
      homekeeper_id,
      happened,
      show_at: resolved_at ?? contacted_at ?? due_at,
      hours_until_next_contact: happened
        ? undefined
        : Math.max(0, Date.parse(due_at) - nowInMs()) / 3_600_000,
      contacted_at,
      resolved_at,
      accepted_at: onlyFor('accepted', resolved_at),
      declined_at: onlyFor('declined', resolved_at),
      canceled_at: onlyFor('canceled', resolved_at),
      cancellation_reason: onlyFor('canceled', reason),
      not_contacted_reason: onlyFor('not_contacted', reason),
    },
  };
}

export function showNotifications(
  { store, account }: Session,
  step: Stored<SearchStep>,
): WaterfallNotificationHistory {
  const pro = step.homekeeper_id === null ? undefined : findPro(store, account.id, step.homekeeper_id);
  // The reason is passed on only for a decline, since steps of other types use the same field for
  // theirs.
  return {
    homekeeper: pro ? { first_name: pro.first_name } : null,
    decline_reason: step.type === 'declined' ? step.reason : null,
    notifications: step.notifications,
  };
}
