import { nowInMs } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { accounts, fullName, ownerOf, type Account } from '../records/account.ts';
import type { Credit } from '../records/credit.ts';
import { isCancelled, jobs, timeJob } from '../records/job.ts';
import { kind, platform, type Store, type Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { addCredit } from './ledger.ts';

/** The gift for the inviter and for the newcomer, in cents each. */
const gift = 1000;

/** An inviter's invitations that have not brought their gift yet. */
const invitations = kind<{ newcomer: number }>('invitation');

const day = 86_400_000;

/** Looks into the newcomer's account once a day, because no time passes there if the newcomer never comes back. */
export const invitationsPayOff = timedChange({
  kind: invitations,
  isForNow: true,
  due: () => nowInMs() + day,
  run(backEnd, account, { id, newcomer }) {
    const { store } = backEnd;
    const isDone = store
      .list(jobs, newcomer)
      .some((job) => !job.is_private && timeJob(store, newcomer, job).job_progress === 'completed');
    if (isDone) thankInviter(backEnd, newcomer);
    const isOpen = store.get(accounts, platform, newcomer)?.invited_by === account;
    if (isOpen) store.update(invitations, account, id, { newcomer });
    else store.remove(invitations, account, id);
  },
});

/** The account with this code. Undefined if `account` was invited before, or has booked platform pros. */
export function inviterOf(store: Store, account: Stored<Account>, code: string): Stored<Account> | undefined {
  const isNew =
    account.invited_by === undefined &&
    !store.list(jobs, account.id).some((job) => !job.is_private && !isCancelled(job));
  const friend = isNew ? accountWithCode(store, code) : undefined;
  return friend?.id === account.id ? undefined : friend;
}

export function accountWithCode(store: Store, code: string): Stored<Account> | undefined {
  const wanted = code.trim().toUpperCase();
  return store.list(accounts, platform).find(({ referral_code }) => referral_code === wanted);
}

/** The newcomer gets the gift at once, so that it can pay for the first booking. */
export function acceptInvitation(backEnd: BackEnd, account: number, inviter: number): Stored<Credit> {
  const { store } = backEnd;
  store.update(accounts, platform, account, { invited_by: inviter });
  store.create(invitations, inviter, { newcomer: account });
  const label = `gift from ${fullName(ownerOf(store, inviter))}`;
  return addCredit(backEnd, account, { amount: gift, reason: 'new_client_marketing', label });
}

/** Gives the inviter their gift, because the invited account has had a job done. */
export function thankInviter(backEnd: BackEnd, account: number): void {
  const { store } = backEnd;
  const inviter = store.get(accounts, platform, account)?.invited_by;
  if (!inviter) return;
  store.update(accounts, platform, account, { invited_by: null });
  if (!store.get(accounts, platform, inviter)) return;
  const label = `gift for inviting ${fullName(ownerOf(store, account))}`;
  addCredit(backEnd, inviter, { amount: gift, reason: 'new_client_marketing', label });
}
