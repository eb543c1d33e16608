import { DateTime } from 'luxon';
import { at, present } from '../clock.ts';
import type { App, BackEnd } from '../http.ts';
import { renewWhenDue } from '../money/subscribing.ts';
import { changeJob, isSettled, jobs, startOf, timeJob } from '../records/job.ts';
import { holderOf } from '../session.ts';
import { payWhoCame } from './assignment.ts';
import { chargeJob } from './payment.ts';
import { addDays, isoDate } from './times.ts';

/** The addresses through which money, or what a job has cost, is read or moved. */
const concernsMoney =
  /\/(billing|charges|payment-methods|subscriptions?|invoices|send-payment(-preview)?|employer|cancel-account(-check)?|metadata|cards|booking-details|reports|cleaning-disputes|homekeeper-did-not-show-up)(\/|$)/;

/** Sees to it that what the clock has brought is paid before anybody looks at the account's money. */
export function finishBeforeMoney(app: App): void {
  app.use('/api/*', (c, next) => {
    const account = concernsMoney.test(c.req.path) && holderOf(c)?.account_id;
    if (account) {
      finishByTheClock(c.var, account);
      renewWhenDue(c.var, account);
    }
    return next();
  });
}

/** How many days before the last look a job may lie that was still open then. */
const overlap = 7;

const dayOf = (time: number): string => isoDate(DateTime.fromMillis(time, { zone: 'utc' }));

/**
 * Nothing happens at the moment when a job ends by the clock, so what is open of its price is charged on a new day, or
 * when it first matters. Only once: what the customer gets back later stays theirs, also when the pro still reports the
 * job. `last` is when the account's jobs were last looked through.
 */
export function finishByTheClock(backEnd: BackEnd, account: number, last = present()): void {
  const { store } = backEnd;
  const range: [string, string] = [addDays(dayOf(last), -overlap), addDays(dayOf(present()), 1)];
  for (const stored of store.between(jobs, account, 'date', range)) {
    if (stored.job_progress === 'completed' || isSettled(stored)) continue;
    const job = timeJob(store, account, stored);
    if (job.job_progress !== 'completed') continue;
    store.transaction(() => {
      at(job.end.toMillis(), () =>
        chargeJob(backEnd, account, payWhoCame(backEnd, account, stored), { unattended: true }),
      );
      changeJob(store, account, job.id, { settled_start: startOf(job) });
    });
  }
}
