import type { JobCard } from '~/models/job-card';
import type { JobPro } from '~/models/job-pro';
import { isRecurring, type Plan } from '~/models/plan';
import { proOf } from '../../shared/sending/card-checks';

const TEXTS = {
  recurring: {
    heading: null,
    reschedule: 'Reschedule Plan',
    add: 'Add One Time Job',
    cancel: 'Cancel Plan',
    question: 'Cancel Plan?',
    ending: 'This cancels all coming jobs of the plan.',
  },
  oneJob: {
    heading: 'One Time Job',
    reschedule: 'Reschedule Job',
    add: 'Add Job',
    cancel: 'Cancel Job',
    question: 'Cancel Job?',
    ending: 'This cancels the job.',
  },
  severalJobs: {
    heading: 'One Time Jobs',
    reschedule: 'Reschedule Jobs',
    add: 'Add Job',
    cancel: 'Cancel Jobs',
    question: 'Cancel Jobs?',
    ending: 'This cancels all these jobs.',
  },
};

export type PlanSummary = ReturnType<typeof summaryOf>;

/** A job or request of a plan. */
export interface PlannedJob {
  bookingId: number;
  service: string;
  start?: string;
}

/** A plan, with what the property's cards say about it. */
export function summaryOf(plan: Plan, cards: readonly JobCard[]) {
  const own = cards.filter(
    ({ template, template_data }) =>
      ['cleaning', 'job_request'].includes(template) && template_data.booking?.plan_id === plan.id,
  );
  const jobs = own.filter(({ template }) => template === 'cleaning');
  const oneTime = own.length > 1 ? TEXTS.severalJobs : TEXTS.oneJob;
  const service = own[0]?.template_data.job?.service_type_details;
  const planned = own.flatMap(({ template_data: { job, booking } }): PlannedJob | [] =>
    booking
      ? {
          bookingId: booking.id,
          service: job?.service_type_details?.name ?? '',
          start: job?.start_datetime_local,
        }
      : [],
  );
  return {
    plan,
    // Single jobs share a plan, which names no pro.
    ownPro: isRecurring(plan) ? plan.team && { id: plan.team.owner.id, name: plan.team.name } : ownProOf(own),
    starts: jobs.map(({ template_data }) => template_data.job?.start_datetime_local),
    pendingRequests: own.length - jobs.length,
    categoryId: service?.service_category.id,
    serviceKey: service?.key,
    planned,
    isRecurring: isRecurring(plan),
    texts: isRecurring(plan) ? TEXTS.recurring : oneTime,
  };
}

/** The account's own pro who does all these jobs. Undefined if anybody else does one of them. */
function ownProOf(cards: readonly JobCard[]): JobPro | undefined {
  const [first, ...others] = cards.map((card) =>
    card.template_data.job?.is_private ? proOf(card) : undefined,
  );
  return others.every((pro) => pro?.id === first?.id) ? first : undefined;
}
