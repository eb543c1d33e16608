import type { ActivityTimelineItem } from '~/models/activity-timeline';
import type { Invoice, PaymentPart } from '~/models/invoice';
import type { HomekeeperJob, JobDetail } from '~/models/job-detail';
import type { JobPro } from '~/models/job-pro';
import type { Tip } from '~/models/tip';
import { parseDurationIntoHoursAndMintes } from '~/pros/shared/duration-text';

/** The reports of a pro during a job. */
export interface ProActivity {
  pro: JobPro;
  updates: ActivityTimelineItem[];
}

/** A tip with the pro's name, such as "Ann L.", if the pro is among the job's. */
export type NamedTip = Tip & { proName?: string };

/** The job. If it has no pros any more, it gets those who were last on it. */
export function withLastPros(job: JobDetail): JobDetail {
  if (job.homekeepers.length || !job.last_inactive_homekeepers?.length) return job;
  const proJob = job.last_inactive_homekeeper_job;
  return { ...job, homekeepers: job.last_inactive_homekeepers, homekeeper_jobs: proJob ? [proJob] : [] };
}

export function serviceNameOf({ job, booking }: JobDetail): string {
  return job.service_type_details?.name || booking.bookable_service?.name || '';
}

export function displayAddressOf({ address_name, address1, address2 }: JobDetail['address']): string {
  return address_name || `${address1} ${address2 ?? ''}`.trim();
}

/** The reports of each pro, in the order of the job's pros. */
export function activitiesOf(job: JobDetail): ProActivity[] {
  return job.homekeeper_jobs.flatMap(({ id }) => {
    const pro = proWith(job, id);
    const timeline = job.activity_timelines.findLast(({ homekeeper_job_id }) => homekeeper_job_id === id);
    const updates = (timeline?.activity_timeline_items ?? [])
      .filter(({ type }) => type === 'cleaning_update')
      .map(withSentAt);
    return pro ? [{ pro, updates }] : [];
  });
}

export function withSentAt(item: ActivityTimelineItem): ActivityTimelineItem {
  return { ...item, sent_at: item.data.created_at };
}

/** How long a pro has worked: as they say, and by their updates. */
export function durationsOf(proJob: Partial<Pick<HomekeeperJob, 'job_durations'>> | null | undefined) {
  return {
    proReportedDuration: parseDurationIntoHoursAndMintes(proJob?.job_durations?.reported_by_homekeeper),
    fromStartDuration: parseDurationIntoHoursAndMintes(proJob?.job_durations?.from_start_to_end_moment),
  };
}

export function nameTips(tips: readonly Tip[], job: JobDetail): NamedTip[] {
  return tips.map((tip) => {
    const { first_name = '', last_name } = proWith(job, tip.homekeeper_job_id) ?? {};
    return { ...tip, proName: last_name ? `${first_name} ${[...last_name][0]}.` : first_name };
  });
}

export function splitTips(all: readonly NamedTip[]) {
  return {
    tips: all.filter(({ category }) => category === 'tip'),
    parkingReimbursements: all.filter(({ category }) => category === 'parking_reimbursement'),
    totalTipsValue: all.reduce((sum, { amount }) => sum + amount, 0),
  };
}

/** The bills for a job. There may be several. */
export const billsOfJob = (invoices: readonly Invoice[], jobId: number): Invoice[] =>
  invoices.filter(({ items }) => items.some(({ item_id }) => item_id === jobId));

/**
 * The payments for this bill. The job only lists those for all its bills together, so they count only if they add up to
 * this bill's amount, or are credit that covers a part of it.
 */
export function paymentsOf({ payment }: JobDetail, bill: Pick<Invoice, 'amount'>): PaymentPart[] {
  const payments = payment?.cleaning_detail?.payments ?? [];
  const paid = payments.reduce((sum, { amount }) => sum + amount, 0);
  const isPart = paid < bill.amount && payments.every(({ fee }) => !fee);
  return paid === bill.amount || isPart ? payments : [];
}

/** The processing fees that were paid on top of a bill for the job, in cents. */
export const totalFeesOf = (job: JobDetail, bill: Pick<Invoice, 'amount'>): number =>
  paymentsOf(job, bill).reduce((sum, { fee }) => sum - (fee?.amount ?? 0), 0);

function proWith(job: JobDetail, proJobId: number): JobPro | undefined {
  const proJob = job.homekeeper_jobs.find(({ id }) => id === proJobId);
  return job.homekeepers.find(({ id }) => id === proJob?.user_id);
}
