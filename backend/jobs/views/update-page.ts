import { DateTime } from 'luxon';
import type { CleaningUpdatePageData, MessagePart } from '../../../src/models/cleaning-update-page-data.ts';
import { lostSharesOf, sharesOf } from '../../records/job-pro.ts';
import { hasBegun, isClosed, type TimedJob } from '../../records/job.ts';
import { findPro } from '../../records/pro.ts';
import type { Session } from '../../session.ts';

interface Scenario {
  scenario_name?: string;
  /** If set, the job has an update page. */
  scenario_type?: 'unassigned' | 'manual_request';
}

/**
 * What is unusual about a booked job. A running search that the customer asked for is a "manual_request". Any other
 * search is "unassigned".
 */
export function scenarioOf(job: TimedJob): Scenario {
  if (job.issue) return { scenario_name: job.issue };
  if (!job.search || job.requested_until || isClosed(job)) return {};
  if (job.search !== 'asked_for') return { scenario_name: 'hk_called_out', scenario_type: 'unassigned' };
  const isToday = job.start.hasSame(DateTime.now().setZone(job.start.zone), 'day');
  return {
    scenario_name: isToday ? 'same_day_cleaning_substitute_requested' : 'substitute_requested',
    scenario_type: 'manual_request',
  };
}

const line = (value: string): MessagePart => ({ type: 'string', value });
const lineBreak = { type: 'br' };

/** What the customer reads about a job that lacks a pro, and what they can do. */
export function showUpdatePage(session: Session, job: TimedJob): CleaningUpdatePageData | undefined {
  const { store, account } = session;
  const { scenario_type } = scenarioOf(job);
  if (!scenario_type) return undefined;
  const loss = lostSharesOf(store, account.id, job).at(-1);
  const pro = loss && findPro(store, account.id, loss.homekeeper_id);
  const isHalfStaffed = sharesOf(store, account.id, job).length > 0;
  const isSearching = job.search !== 'failed';

  const buttons = [
    isHalfStaffed && { text: 'Keep One Pro', action: 'keep_one_homekeeper' },
    // Offers other times only if no pro is left: a second pro must come at the same time as the first.
    scenario_type === 'unassigned' &&
      !isHalfStaffed && { text: 'Request Substitute', action: 'request_substitute' },
    !isSearching && !isHalfStaffed && { text: 'Request Job', action: 'same_day_cleaning_page_v1' },
    !hasBegun(job) && { text: 'Reschedule Job', action: 'reschedule_cleaning' },
    // If the customer asked for the search and no pro is on the job, there is only the request to cancel.
    scenario_type === 'unassigned' || isHalfStaffed
      ? { text: 'Skip Job', action: 'skip_cleaning' }
      : { text: 'Cancel Request', action: 'cancel_substitute' },
  ].filter((button) => !!button);
  const news = isSearching
    ? 'We are looking for a substitute and will message you as soon as we have one.'
    : 'We could not find a substitute for this time.';
  const half = { type: 'list', value: [lineBreak, line('Your other pro is still coming.')] };

  return {
    call_to_action: !isSearching
      ? 'Choose an Option'
      : scenario_type === 'unassigned'
        ? 'Other Actions (No Action Needed)'
        : 'Optional Actions (No Action Needed)',
    homekeeper:
      pro && loss.left?.reason
        ? { first_name: pro.first_name, text: [line(`I have to cancel because ${loss.left.reason}`)] }
        : null,
    concierge: { text: [line(news), ...(isHalfStaffed ? [half] : [])] },
    buttons: buttons.map((button, position) => ({
      ...button,
      color: position === 0 && (isHalfStaffed || !isSearching) ? 'green' : 'grey',
    })),
  };
}
