import type { AddressSummary } from '~/models/address';
import type { JobCard } from '~/models/job-card';
import { type ItemStock, isRunningLow } from '~/models/room-object';

export interface JobLine {
  id: number;
  date: string;
  isPrivate: boolean;
  /** Missing if the job's card lacks it. */
  service?: string;
}

/** How things stand at a property. */
export interface PropertyInfo {
  nextJob: JobLine | null;
  lastJob: JobLine | null;
  lowInventory: number;
  unpaidBills: number;
}

interface Records {
  summary?: AddressSummary;
  /** The cards of the next and the last job. */
  cards?: readonly JobCard[];
  items?: readonly ItemStock[];
}

/** As much of the info as the loaded records tell. */
export function propertyInfoOf({ summary, cards, items }: Records): Partial<PropertyInfo> {
  return {
    ...(summary && { unpaidBills: summary.unpaid_invoices_count || 0 }),
    ...(summary &&
      cards && { nextJob: lineOf(summary.next_job, cards), lastJob: lineOf(summary.last_job, cards) }),
    ...(items && { lowInventory: items.filter(isRunningLow).length }),
  };
}

function lineOf(job: AddressSummary['next_job'], cards: readonly JobCard[]): JobLine | null {
  if (!job) return null;
  const card = cards.find(({ id }) => id.endsWith(`-${job.id}`));
  return {
    id: job.id,
    date: job.date,
    isPrivate: job.is_private,
    service: card?.template_data.job?.type?.name,
  };
}
