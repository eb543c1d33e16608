import { DateTime } from 'luxon';
import { continuePlans } from './booking/continuing-plans.ts';
import { present } from './clock.ts';
import type { App, BackEnd } from './http.ts';
import { finishByTheClock } from './jobs/finishing.ts';
import { endOverdueRequests } from './jobs/pro-requests.ts';
import { endOverdueSearches } from './jobs/search.ts';
import { addresses } from './records/address.ts';
import { holderOf } from './session.ts';
import { bookNearStays } from './stays/auto-schedule.ts';
import { kind, platform } from './store.ts';

/** What a new day brings to an account. No timer runs: it happens before the account's first call of the day. */
const news: ((backEnd: BackEnd, account: number, last: number) => void)[] = [
  continuePlans,
  // After the plans: some of their jobs may have ended by now.
  finishByTheClock,
  bookNearStays,
  endOverdueRequests,
  endOverdueSearches,
];

/** Until when an account has all that its day brings. */
const days = kind<{ account_id: number; ends_at: number }>('day', ({ account_id }) => String(account_id));

export function beginDays(app: App): void {
  app.use('/api/*', (c, next) => {
    const account = holderOf(c)?.account_id ?? platform;
    if (account !== platform) beginDay(c.var, account);
    return next();
  });
}

function beginDay(backEnd: BackEnd, account: number): void {
  const { store } = backEnd;
  const last = store.find(days, String(account))?.ends_at ?? 0;
  if (present() < last) return;
  store.put(days, account, { account_id: account, ends_at: endOfDay(backEnd, account) });
  for (const bring of news) {
    // Whatever fails keeps neither the person from their account nor the rest from being done.
    try {
      store.transaction(() => bring(backEnd, account, last));
    } catch (error) {
      console.error(error);
    }
  }
}

/** At the account's properties; where they lie in several zones, the first midnight counts. */
function endOfDay({ store }: BackEnd, account: number): number {
  const zones = new Set(store.list(addresses, account).map(({ timezone }) => timezone));
  const midnights = [...zones].map((zone) => DateTime.now().setZone(zone).endOf('day').toMillis());
  return Math.min(DateTime.now().plus({ days: 1 }).toMillis(), ...midnights);
}
