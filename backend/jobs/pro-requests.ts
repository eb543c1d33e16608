import { isBusyAt, refuseBusy } from '../booking/marketplace.ts';
import { markReplaced } from '../booking/replacing.ts';
import { course } from '../course.ts';
import { fail, type BackEnd } from '../http.ts';
import { endRequest } from '../pros/lists.ts';
import { localTime } from '../records/address.ts';
import { updateAutoSchedule } from '../records/auto-schedule.ts';
import { jobs, refusePast } from '../records/job.ts';
import { isUnanswered, proRequests, type ProRequest } from '../records/pro-request.ts';
import type { Store, Stored } from '../store.ts';
import { existingPro, releasePros } from './assignment.ts';
import { planKept, takePlace } from './handing-over.ts';
import type { Work } from './new-jobs.ts';
import { createPlan } from './new-plans.ts';
import { chargeAhead, type Occasion } from './payment.ts';
import { startSearch } from './search.ts';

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
    replaces: [],
    booked_by: null,
    ...request,
    status: 'pending',
  });
}

/** A request whose times have gone by without a yes is over, and nobody should wait for it. */
export const requestsEnd = course({
  kind: proRequests,
  due({ store }, account, request) {
    if (!isUnanswered(request)) return undefined;
    const times = request.request_times.flatMap(({ date, times }) => times.map((time) => `${date}T${time}`));
    const last = localTime(store, account, request.address_id, times.sort().at(-1));
    return last.plus({ minutes: 1 }).toMillis();
  },
  happen(backEnd, account, request) {
    endRequest(backEnd, account, request, 'because its time has passed');
  },
});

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

/** The customer takes one of the times that the pro has proposed. */
export function acceptProposedTime(
  backEnd: BackEnd,
  account: number,
  { id, date, time }: { id: number; date: string; time: string },
): Work {
  const { store } = backEnd;
  const proposal = findProRequest(store, account, id, 'countered');
  const moving = proposal.replaces.flatMap((booking) =>
    store.where(jobs, account, 'booking_id', booking).map((job) => job.id),
  );
  refuseBusy(store, account, proposal.homekeeper_id, { ...proposal, date, start_time: time }, moving);
  return bookProRequest(backEnd, account, proposal, { date, time })[0];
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
  const { address_id, service_type_key, price, same_day_price, answers, keeps, booked_by, homekeeper_id } =
    request;
  if (!request.request_times.some((day) => day.date === date && day.times.includes(time))) {
    fail(422, 'This time was not proposed.');
  }
  refusePast(store, account, { address_id, date, time });
  // One time is agreed on, so several times a week begin as one.
  const frequency = request.frequency.endsWith('_a_week') ? 'every_week' : request.frequency;
  return store.transaction(() => {
    store.update(proRequests, account, request.id, { status: 'accepted' });
    const { replaces, replaced_plan_id } = request;
    const [booking_id] = replaced_plan_id ? [] : replaces;
    markReplaced(store, account, { from: replaces, plan_id: replaced_plan_id });
    const work = createPlan(
      backEnd,
      account,
      {
        address_id,
        service_type_key,
        plan_id: planKept(store, account, { booking_id, address_id, service_type_key, keeps }),
        price,
        same_day_price,
        answers,
        keeps,
        booked_by,
      },
      { frequency, starts: [{ date, time, homekeeper_ids: [homekeeper_id] }] },
    );
    const asked = request.request_times.map((day) => day.date);
    takePlace(backEnd, account, { from: replaces, to: work, plan_id: replaced_plan_id, asked });
    // The guests may have changed since the pro was asked.
    updateAutoSchedule(store, account, address_id, { has_lost_job: true });
    // The pro has looked at the first day. Where they have other work on a later one, somebody else is sought for it.
    for (const { job } of work.slice(1)) {
      if (!isBusyAt(store, account, homekeeper_id, job, [job.id])) continue;
      releasePros(store, account, job);
      startSearch(backEnd, account, { job_id: job.id });
    }
    chargeAhead(backEnd, account, work[0].job, occasion);
    return work;
  });
}
