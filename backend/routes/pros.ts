import type { App } from '../http.ts';
import { jobPros } from '../records/job-pro.ts';
import { jobs, lastJob, nextJob, timeJobs, type TimedJob } from '../records/job.ts';
import { proPriorities, pros } from '../records/pro.ts';
import { serviceCategories } from '../records/service.ts';
import { resource } from '../resource.ts';
import type { Session } from '../session.ts';

export default function (app: App): void {
  resource(app, '/api/v1/customer/homekeepers', {
    kind: pros,
    includes: {
      next_job: ({ id }, session) => showTime(nextJob(jobsOf(session, id))),
      last_job: ({ id }, session) => showTime(lastJob(jobsOf(session, id))),
      address_homekeeper_priorities: ({ id }, session) => placesOf(session, id),
    },
    filters: {
      exclude_homeekepers_on_address_id: ({ id }, [property], session) =>
        !placesOf(session, id).some((place) => place.address_id === Number(property)),
    },
    parameters: ['exclude_homeekepers_on_address_id'],
  });

  app.get('/api/v1/customer/service-types', (c) => c.json(serviceCategories));
}

const placesOf = (session: Session, pro: number) =>
  session.list(proPriorities).filter((place) => place.homekeeper_id === pro);

function jobsOf(session: Session, pro: number): TimedJob[] {
  const parts = new Set(
    session.list(jobPros).flatMap((part) => (part.homekeeper_id === pro && !part.left ? [part.job_id] : [])),
  );
  return timeJobs(
    session,
    session.list(jobs).filter((job) => parts.has(job.id)),
  );
}

const showTime = (job: TimedJob | undefined) => (job ? { date: job.date, start_time: job.start_time } : null);
