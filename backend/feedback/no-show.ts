import { nowInMs } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { payWhoCame } from '../jobs/assignment.ts';
import { withdrawJob } from '../jobs/cancelling.ts';
import { losePro } from '../jobs/search.ts';
import { addCredit } from '../money/ledger.ts';
import { blockPro } from '../pros/blocking.ts';
import { addresses } from '../records/address.ts';
import { disputes } from '../records/dispute.ts';
import { noShowCredits } from '../records/feedback.ts';
import { jobPros, sharesOf } from '../records/job-pro.ts';
import { changeJob, findJob, isCancelled, timeJob } from '../records/job.ts';

const maxCredit = 1000;

interface NoShow {
  job_id: number;
  homekeeper_id: number;
  /** In cents. */
  credit: number;
  block: boolean;
}

/** If a pro never came, takes them off the job. The same report again succeeds, but gives no second credit. */
export function reportNoShow(backEnd: BackEnd, account: number, report: NoShow): void {
  const { store } = backEnd;
  const { job_id, homekeeper_id } = report;
  const job = timeJob(store, account, findJob(store, account, job_id));
  const isTheirs = (record: { homekeeper_id: number }) => record.homekeeper_id === homekeeper_id;
  const shares = store.where(jobPros, account, 'job_id', job_id).filter(isTheirs);
  const share = shares.at(-1);
  const isKnown = share?.left?.cause === 'no_show';
  const hasSettled = store
    .where(disputes, account, 'job_id', job_id)
    .some(({ homekeeper_job_id, state }) => homekeeper_job_id === share?.id && state === 'accepted');

  store.transaction(() => {
    if (!isKnown) {
      if (isCancelled(job)) fail(422, 'This job was cancelled.');
      if (job.start.toMillis() > nowInMs() && !job.issue?.startsWith('hk_'))
        fail(422, 'This job has not started yet.');
      // Refuses to return the same money twice.
      if (hasSettled) fail(422, 'You have already settled a dispute with this pro about this job.');
      losePro(backEnd, account, { job_id, homekeeper_id, cause: 'no_show' });
      const hasPro = sharesOf(store, account, job).length > 0;
      // Settles a job that the other pro has done alone: nothing is left to decide.
      if (job.job_progress === 'completed' && hasPro)
        payWhoCame(backEnd, account, changeJob(store, account, job_id, { issue: null }));
      // A deleted property gets no substitute, so the job ends.
      if (!hasPro && !store.get(addresses, account, job.address_id))
        withdrawJob(backEnd, account, { job_id });
    }
    if (report.credit && !store.where(noShowCredits, account, 'job_id', job_id).some(isTheirs)) {
      store.create(noShowCredits, account, { address_id: job.address_id, job_id, homekeeper_id });
      addCredit(backEnd, account, { amount: Math.min(report.credit, maxCredit), reason: 'no_show', job_id });
    }
    if (report.block) blockPro(backEnd, account, homekeeper_id);
  });
}
