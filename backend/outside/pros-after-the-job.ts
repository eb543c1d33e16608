import { advance } from '../feedback/disputes.ts';
import { fail, type BackEnd } from '../http.ts';
import { notifyOfJob } from '../jobs/notifying.ts';
import { letterPicture } from '../pictures.ts';
import { disputes, type Dispute } from '../records/dispute.ts';
import { sharesOf, type JobPro } from '../records/job-pro.ts';
import { findJob } from '../records/job.ts';
import { parkingRequests, type ParkingRequest } from '../records/parking-request.ts';
import { dollars } from '../records/price.ts';
import type { Store, Stored } from '../store.ts';

interface Asker {
  job_id: number;
  /** By default the first of the job's pros. */
  homekeeper_id?: number;
}

/** Asks the customer to pay a pro's parking fee back. `amount` is in cents. */
export function askForParking(
  backEnd: BackEnd,
  account: number,
  { amount, ...asker }: Asker & { amount: number },
): Stored<ParkingRequest> {
  const { store } = backEnd;
  const { id, address_id, job_id, homekeeper_id } = shareOf(store, account, asker);
  const request = store.create(parkingRequests, account, {
    address_id,
    job_id,
    homekeeper_job_id: id,
    homekeeper_id,
    amount,
    photo_url: letterPicture('Parking'),
    status: 'pending',
  });
  notifyOfJob(backEnd, account, findJob(store, account, job_id), {
    template_key: 'customers.cleanings.parking_reimbursement_initiated',
    title: (property) => `Your pro asks for ${dollars(amount)} for parking at ${property}.`,
  });
  return request;
}

/** Answers the customer's dispute with another share of the job's cost. */
export function counterDispute(
  backEnd: BackEnd,
  account: number,
  { percentage, message = '', ...asker }: Asker & { percentage: number; message?: string },
): Stored<Dispute> {
  const { store } = backEnd;
  const share = shareOf(store, account, asker);
  const dispute =
    store
      .where(disputes, account, 'job_id', share.job_id)
      .find(({ homekeeper_job_id, state }) => homekeeper_job_id === share.id && state === 'opened') ??
    fail(422, 'No dispute waits for this pro.');
  const headline = `The pro proposes ${percentage}% as a ${dispute.cashback_type}.`;
  const countered = advance(
    store,
    account,
    dispute,
    { state: 'countered', percentage },
    { headline, message },
  );
  notifyOfJob(backEnd, account, findJob(store, account, share.job_id), {
    template_key: 'dispute.cleaning.customer.counter_proposal',
    title: (property) => `Your dispute about the job at ${property} has an answer.\n${headline}`,
  });
  return countered;
}

const shareOf = (store: Store, account: number, { job_id, homekeeper_id }: Asker): Stored<JobPro> =>
  sharesOf(store, account, { id: job_id }).find(
    (share) => homekeeper_id === undefined || share.homekeeper_id === homekeeper_id,
  ) ?? fail(422, 'This pro is not on this job.');
