import { addDays } from '~/core/format/days';
import type { JobCard, PotentialPro } from '~/models/job-card';
import { isRecurring, type Plan } from '~/models/plan';
import { readDay } from '../calendar/calendar-dates';

export const MULTIPLE_JOBS_ALERT = 'address_alerts-multiple_cleanings_on_same_day_alert';

/** The parts of the page that a property's cards and plans need. */
export function listSections(cards: readonly JobCard[], plans: readonly Plan[]) {
  const of = (template: JobCard['template']) => cards.filter((card) => card.template === template);
  const requests = of('pending_availability_request');
  const hasReservations = of('guest_reservations').length > 0;
  const hasJobs = cards.some(({ template }) => template !== 'guest_reservations');
  const hasOnlyReservations = hasReservations && !hasJobs;
  const hasOnlyCrafRequests = requests.length > 0 && requests.length === cards.length;
  const nothingRepeats = !plans[0] || !isRecurring(plans[0]);
  return {
    requests,
    hasReservations,
    hasOnlyReservations,
    hasOnlyCrafRequests,
    twoCoops: of('job_request').length > 1,
    saysNoJobs: nothingRepeats && !hasJobs,
    promotes: nothingRepeats && !cards.length,
    saysPlanGoesOn: !hasJobs && plans.some(isRecurring),
    offersAddJob: hasJobs && !hasOnlyCrafRequests,
  };
}

/** The first stay that ends four weeks or more after `today`: no job is requested for it yet. */
export function fourWeekAlertCard(cards: readonly JobCard[], today: string): JobCard | undefined {
  const first = addDays(today, 28);
  return cards.find(
    ({ template, template_data }) =>
      template === 'guest_reservations' && readDay(template_data.check_out_date) >= first,
  );
}

/** The state of the search for a pro: "failed" also if its latest news says that all pros declined. */
export function jobRequestStatus({ template_data: data }: JobCard): string | undefined {
  // Not translated: the back end's words.
  const allDeclined =
    data.notification_history?.[0]?.text === 'All pros on your priority list have declined.';
  return data.job_request_status && allDeclined ? 'failed' : data.job_request_status;
}

export function hasQuotes({ template_data }: JobCard): boolean {
  return template_data.booking?.has_homekeeper_bids === true;
}

function isAccepted({ status }: PotentialPro): boolean {
  return status === 'accepted_by_both' || status === 'accepted_by_customer';
}

export function shouldShowHistoryInsteadOfBids({ template_data }: JobCard): boolean {
  return template_data.potential_homekeepers?.some(isAccepted) ?? false;
}

export function getNonAcceptedPros({ template_data }: JobCard): PotentialPro[] {
  return template_data.potential_homekeepers?.filter((pro) => !isAccepted(pro)) ?? [];
}

/** The id of the update whose page says what can be done for a job without a pro. */
export function unassignedUpdateId({ template_data: data }: JobCard): number | undefined {
  if (data.scenario_type !== 'unassigned' && data.scenario_type !== 'manual_request') return undefined;
  return data.updates?.findLast(({ text }) => text?.at(-1)?.action === 'cleaning_update_page')?.id;
}
