import { DateTime } from 'luxon';
import type { Session } from '../session.ts';
import { kind, type Stored } from '../store.ts';
import { addresses, type Address } from './address.ts';
import { pros } from './pro.ts';
import { findService } from './service.ts';

/** Work that is done again and again. */
export interface Plan {
  address_id: number;
  plan_frequency: string;
  formatted_plan_with_weekdays_and_times: string;
  service_type: string;
  team: { id: number; name: string } | null;
  is_private: boolean;
}

export const plans = kind<Plan>('plan');

/** What the customer asked for; the job is when it is done and by whom. */
export interface Booking {
  address_id: number;
  service_type_key: string;
  plan_id: number | null;
  /** In cents; nothing for private pros, who send bills. */
  price: number | null;
  start_date_no_earlier_than: string;
  start_time_no_earlier_than: string;
  end_date_no_later_than: string;
  end_time_no_later_than: string;
}

export const bookings = kind<Booking>('booking');

export interface Job {
  address_id: number;
  booking_id: number;
  service_type_key: string;
  /** Date and time at the property. */
  date: string;
  start_time: string;
  is_private: boolean;
  job_progress: string;
}

export const jobs = kind<Job>('job');

/** A pro's part in a job. */
export interface JobPro {
  address_id: number;
  job_id: number;
  homekeeper_id: number;
}

export const jobPros = kind<JobPro>('job-pro');

/** A job with the moments when it begins and ends, and how far it is by now. */
export type TimedJob = Stored<Job> & { start: DateTime; end: DateTime };

function timeJob(job: Stored<Job>, { timezone }: Address): TimedJob {
  const start = DateTime.fromISO(`${job.date}T${job.start_time}`, { zone: timezone });
  const end = start.plus({ minutes: findService(job.service_type_key).duration_in_minutes });
  const now = DateTime.now();
  // No pros report here how it goes, so booked work begins and ends on time.
  const job_progress =
    job.job_progress !== 'scheduled' || now < start
      ? job.job_progress
      : now < end
        ? 'in_progress'
        : 'completed';
  return { ...job, job_progress, start, end };
}

/** The jobs in the order of time. */
export function timeJobs(session: Session, jobs: readonly Stored<Job>[]): TimedJob[] {
  return jobs
    .flatMap((job) => {
      const address = session.get(addresses, job.address_id);
      return address ? [timeJob(job, address)] : [];
    })
    .sort((a, b) => a.start.toMillis() - b.start.toMillis());
}

export const jobsAt = (session: Session, property: number): TimedJob[] =>
  timeJobs(session, session.at(property, jobs));

/** Who does the job: the id of each pro's part in it, and the pro. */
export const prosOf = (session: Session, job: Stored<Job>) =>
  session
    .at(job.address_id, jobPros)
    .filter((part) => part.job_id === job.id)
    .flatMap(({ id, homekeeper_id }) => {
      const pro = session.get(pros, homekeeper_id);
      return pro ? [{ id, homekeeper: { id: pro.id, name: pro.name } }] : [];
    });

export const hasPassed = (job: TimedJob): boolean => job.end < DateTime.now();

const isCancelled = (job: Job): boolean => job.job_progress.endsWith('cancelled');

export const nextJob = (jobs: TimedJob[]): TimedJob | undefined =>
  jobs.find((job) => !hasPassed(job) && !isCancelled(job));

export const lastJob = (jobs: TimedJob[]): TimedJob | undefined =>
  jobs.findLast((job) => hasPassed(job) && !isCancelled(job));
