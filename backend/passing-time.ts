import { plansGoOn } from './booking/continuing-plans.ts';
import { at, nowInMs } from './clock.ts';
import { disputesEnd } from './feedback/disputes.ts';
import type { BackEnd } from './http.ts';
import { guestsLeave } from './inventory/check-outs.ts';
import { jobsEnd } from './jobs/finishing.ts';
import { requestsEnd } from './jobs/pro-requests.ts';
import { quotesWait, searchesGoOn } from './jobs/search.ts';
import { maintenanceFallsDue } from './maintenance/plans.ts';
import { invitationsPayOff } from './money/invitations.ts';
import { subscriptionsRenew } from './money/subscribing.ts';
import { staysComeNear } from './stays/near-stays.ts';
import { sourcesAreRead } from './stays/sync.ts';
import type { TimedChange } from './timed-change.ts';
import { workflowsRunDaily } from './workflows/daily.ts';

const timedChanges = new Map(
  [
    disputesEnd,
    guestsLeave,
    invitationsPayOff,
    jobsEnd,
    maintenanceFallsDue,
    plansGoOn,
    quotesWait,
    requestsEnd,
    searchesGoOn,
    sourcesAreRead,
    staysComeNear,
    subscriptionsRenew,
    workflowsRunDaily,
  ].map((change) => [change.kind.name, change as unknown as TimedChange<object>]),
);

const day = 86_400_000;
/** More changes than this to one record at one moment mean an endless loop. */
const mostRepeats = 10;

/** Runs everything that has come due in an account by now, the earliest first. */
export function passTime(backEnd: BackEnd, account: number): void {
  const { store } = backEnd;
  const repeats = new Map<string, number>();
  for (let next = store.nextDue(account); next; next = store.nextDue(account)) {
    const { id, kind, due, changed_at } = next;
    const change = timedChanges.get(kind);
    const record = change && store.get(change.kind, account, id);
    try {
      if (!record) store.setDue(id, null);
      else if (changed_at !== null) {
        // If the due time has already passed when a record is written, the change runs at the time of writing.
        const moment = at(changed_at, () => change.due(backEnd, account, record));
        store.setDue(id, moment === undefined ? null : Math.max(moment, changed_at));
      } else if (change.isForNow && due < nowInMs()) store.setDue(id, nowInMs());
      else {
        const time = `${id} ${due}`;
        repeats.set(time, (repeats.get(time) ?? 0) + 1);
        if (Number(repeats.get(time)) > mostRepeats) throw new Error(`The ${kind} ${id} comes to no end.`);
        store.transaction(() => {
          store.setDue(id, null);
          at(due, () => change.run(backEnd, account, record));
        });
      }
    } catch (error) {
      // A failed change must neither lock people out nor hold up the others. It is retried in a day.
      console.error(error);
      store.setDue(id, nowInMs() + day);
    }
  }
}
