import { z } from 'zod';
import { body, id, type App } from '../http.ts';
import { setTip, showTips } from '../money/tips.ts';
import { day, query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { prosOf } from '../records/job-pro.ts';
import { hasPassed, jobs, statusText, timeJobs, type TimedJob } from '../records/job.ts';
import { findService } from '../records/service.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const base = '/api/v1/customer';

const cents = z.int('Please enter a valid amount.').min(0, 'Please enter a valid amount.');

const historyQuery = z.object({
  'filters[from_date]': day.optional(),
  'filters[until_date]': day.optional(),
  homekeeper_id: id.optional(),
});

export default function (app: App): void {
  app.get(`${base}/cleanings/history`, (c) => {
    const session = signedIn(c);
    const {
      'filters[from_date]': from,
      'filters[until_date]': until,
      homekeeper_id,
    } = query(c, historyQuery);
    const inPeriod = session
      .list(jobs)
      .filter(({ date }) => (!from || date >= from) && (!until || date <= until));
    const past = timeJobs(session, inPeriod)
      .filter(hasPassed)
      .filter(
        (job) =>
          !homekeeper_id || prosOf(session, job).some(({ homekeeper }) => homekeeper.id === homekeeper_id),
      )
      .reverse();
    return sendList(c, session, past, { view: showPastJob });
  });

  app.get(`${base}/cleanings/:id{[0-9]+}/tips`, (c) => {
    const session = signedIn(c);
    return c.json(showTips(session.store, session.account.id, find(session, jobs, c.req.param('id'))));
  });

  app.put(`${base}/cleanings/:id{[0-9]+}/homekeeper_jobs/:share{[0-9]+}/tips`, async (c) => {
    const session = signedIn(c);
    const { amount } = await body(c, z.object({ amount: cents }));
    const job = find(session, jobs, c.req.param('id'));
    const homekeeper_job_id = Number(c.req.param('share'));
    setTip(c.var, session.account.id, { job_id: job.id, homekeeper_job_id, amount });
    return c.json(showTips(session.store, session.account.id, job));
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
    status: statusText(job),
    homekeeper: people.map(({ homekeeper }) => homekeeper.name).join(', '),
    homekeeper_jobs: people,
  };
}
