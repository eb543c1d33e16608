/*
 * Lets a customer cancel all work that is still to come and, as a separate step, delete the
 * account. The deletion refuses while isSettled finds open money or while a paid job is still
 * ahead, so cancel-all is the way to clear those jobs first. The check route asks the same
 * isSettled question without changing anything. Both deletions do their work in a store
 * transaction and answer 204.
 */
import { z } from 'zod';
import { leaveEmployers } from '../employer/credit.ts';
import { fail, type App } from '../http.ts';
import { cancelJob, cancelPlan } from '../jobs/cancelling.ts';
import { debtsOf, paidFor } from '../money/ledger.ts';
import { flag, query } from '../query.ts';
import { accounts } from '../records/account.ts';
import { charges } from '../records/credit.ts';
import { isToCome, jobs, timeJobs, type TimedJob } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { proRequests, withdrawProRequests } from '../records/pro-request.ts';
import { signedIn, type Session } from '../session.ts';
import { platform } from '../store.ts';

export default function (app: App): void {
  app.delete('/api/v1/customer/plans/cancel-all', (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { must_pay_fees } = query(c, z.object({ must_pay_fees: flag.optional() }));
    store.transaction(() => {
      withdrawProRequests(store, account.id, session.list(proRequests));
      for (const job of timeJobs(session, session.list(jobs))) {
        // Without must_pay_fees in the query, the negation turns undefined into unattended: true.
        // Only a true flag makes it false.
        if (isToCome(job)) cancelJob(c.var, account.id, { job_id: job.id, unattended: !must_pay_fees });
      }
      for (const plan of session.list(plans)) {
        if (plan.state === 'active') cancelPlan(c.var, account.id, plan);
      }
    });
    return c.body(null, 204);
  });

  app.get('/api/v1/customer/cancel-account-check', (c) => c.json({ valid: isSettled(signedIn(c)) }));

  app.delete('/api/v1/customer/cancel-account', (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    session.only('owner');
    store.transaction(() => {
      if (!isSettled(session)) {
        fail(422, 'You can only do this after all pending charges or credits have been resolved.');
      }
      // Unpaid jobs to come do not stop the deletion; only those with a payment above 0 do.
      if (timeJobs(session, session.list(jobs)).some((job) => isToCome(job) && isPaid(session, job))) {
        fail(422, 'Please cancel your jobs first. What you paid for them would be lost.');
      }
      leaveEmployers(c.var, account.id);
      // Uploads and sent mails stay: no account owns them.
      store.removeAllOf(account.id);
      // The account is kept under platform and not under its own id, so removing what belongs to
      // the account does not cover it. It needs this call of its own, which comes last.
      store.remove(accounts, platform, account.id);
    });
    return c.body(null, 204);
  });
}

const isPaid = ({ store, account }: Session, { id: job_id }: TimedJob): boolean =>
  paidFor(store, account.id, { purpose: 'job', job_id }) > 0;

/** Whether no money is on its way, and none is owed. */
function isSettled({ store, account }: Session): boolean {
  const isOnItsWay = store
    .list(charges, account.id)
    .some(({ status }) => status === 'pending' || status === 'processing');
  return !isOnItsWay && !debtsOf(store, account.id).length;
}
