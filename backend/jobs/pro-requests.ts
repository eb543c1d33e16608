import { fail, type BackEnd } from '../http.ts';
import { bookingNotes } from '../records/booking-note.ts';
import { bookings } from '../records/booking.ts';
import { isCancelled, jobOfBooking, refusePast, type Job } from '../records/job.ts';
import { isForSameTurnover, isUnanswered, proRequests, type ProRequest } from '../records/pro-request.ts';
import type { Store, Stored } from '../store.ts';
import { existingPro } from './assignment.ts';
import { withdrawJob } from './cancelling.ts';
import { handOverWithNotes, handOverWork, planKept } from './handing-over.ts';
import type { Work } from './new-jobs.ts';
import { createPlan } from './new-plans.ts';
import { chargeAhead, type Occasion } from './payment.ts';

type Needed = 'address_id' | 'homekeeper_id' | 'service_type_key' | 'request_times';

/** Asks one pro to come at one of several times. */
export function requestPro(
  { store }: BackEnd,
  account: number,
  request: Pick<ProRequest, Needed> & Partial<Omit<ProRequest, 'status'>>,
): Stored<ProRequest> {
  existingPro(store, account, request.homekeeper_id);
  if (!request.request_times.some(({ times }) => times.length)) fail(422, 'Please choose a time.');
  return store.create(proRequests, account, {
    frequency: 'once',
    price: null,
    same_day_price: null,
    answers: [],
    note: null,
    booked_by: null,
    ...request,
    status: 'pending',
  });
}

/** The request, while it is the given side's turn to answer; otherwise the call ends here. */
export function findProRequest(
  store: Store,
  account: number,
  id: number,
  status: 'pending' | 'countered',
): Stored<ProRequest> {
  const request = store.get(proRequests, account, id) ?? fail(404, 'This request does not exist any more.');
  if (!isUnanswered(request)) fail(422, 'This request has already been answered.');
  if (request.status !== status) {
    fail(
      422,
      status === 'countered' ? 'The pro has not proposed other times.' : 'The pro has already answered.',
    );
  }
  return request;
}

/** Books one of the request's times: one job, or a plan with its jobs. */
export function bookProRequest(
  backEnd: BackEnd,
  account: number,
  request: Stored<ProRequest>,
  { date, time }: { date: string; time: string },
  occasion: Occasion = {},
): [Work, ...Work[]] {
  const { store } = backEnd;
  const { address_id, service_type_key, price, same_day_price, answers, booked_by, homekeeper_id, note } =
    request;
  if (!request.request_times.some((day) => day.date === date && day.times.includes(time))) {
    fail(422, 'This time was not proposed.');
  }
  refusePast(store, account, { address_id, date, time });
  // One time is agreed on, so several times a week begin as one.
  const frequency = request.frequency.endsWith('_a_week') ? 'every_week' : request.frequency;
  return store.transaction(() => {
    store.update(proRequests, account, request.id, { status: 'accepted' });
    const work = createPlan(
      backEnd,
      account,
      {
        address_id,
        service_type_key,
        plan_id: planKept(store, account, request.replaces?.[0]),
        price,
        same_day_price,
        answers,
        booked_by,
      },
      { frequency, starts: [{ date, time, homekeeper_ids: [homekeeper_id] }] },
    );
    const booking_id = work[0].booking.id;
    takePlace(backEnd, account, request, work);
    if (note)
      store.create(bookingNotes, account, {
        address_id,
        booking_id,
        type: 'text',
        text: note,
        media_url: null,
      });
    chargeAhead(backEnd, account, work[0].job, occasion);
    return work;
  });
}

/** Of the work that is moved, and of auto-schedule's own request for the same work. */
function takePlace(
  backEnd: BackEnd,
  account: number,
  request: Stored<ProRequest>,
  to: [Work, ...Work[]],
): void {
  const { store } = backEnd;
  const open = openTurnover(store, account, request);
  if (request.replaces?.length) handOverWork(store, account, { from: request.replaces, to });
  else if (open) handOverWithNotes(store, account, { from: [open.booking_id], to });
  if (open) withdrawJob(backEnd, account, { job_id: open.id });
}

function openTurnover(store: Store, account: number, request: ProRequest): Stored<Job> | undefined {
  const open = store
    .where(bookings, account, 'address_id', request.address_id)
    .filter((booking) => isForSameTurnover(request, booking))
    .map(({ id }) => jobOfBooking(store, account, id))
    .filter((job) => job.requested_until && !isCancelled(job));
  return open.find((job) => job.service_type_key === request.service_type_key) ?? open[0];
}
