import type { App } from '../http.ts';
import { addresses } from '../records/address.ts';
import { hasPassed, jobs, prosOf, timeJobs, type TimedJob } from '../records/job.ts';
import { findService } from '../records/service.ts';
import { sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

export default function (app: App): void {
  app.get('/api/v1/customer/cleanings/history', (c) => {
    const session = signedIn(c);
    const past = timeJobs(session, session.list(jobs)).filter(hasPassed).reverse();
    return sendList(c, session, past, {
      view: showPastJob,
      filters: {
        from_date: (job, [date = '']) => job.date >= date,
        until_date: (job, [date = '']) => job.date <= date,
        homekeeper_id: (job, [pro], session) =>
          prosOf(session, job).some(({ homekeeper }) => homekeeper.id === Number(pro)),
      },
      parameters: ['homekeeper_id'],
    });
  });
}

function showPastJob(job: TimedJob, session: Session): object {
  const address = session.get(addresses, job.address_id);
  const people = prosOf(session, job);
  return {
    cleaning_id: job.id,
    service: findService(job.service_type_key).name,
    start_datetime_local: job.start.toFormat("yyyy-MM-dd'T'HH:mm"),
    address_id: job.address_id,
    display_address: address?.address_name ?? address?.address1,
    is_private: job.is_private,
    job_progress: job.job_progress,
    status: job.job_progress === 'completed' ? 'Completed' : 'Cancelled by you',
    homekeeper: people.map(({ homekeeper }) => homekeeper.name).join(', '),
    homekeeper_jobs: people,
  };
}
