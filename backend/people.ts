import { isDeepStrictEqual } from 'node:util';
import { now } from './clock.ts';
import { fail, type BackEnd } from './http.ts';
import { sendMail } from './outside/mails.ts';
import { accounts, checkFree, users, type User } from './records/account.ts';
import { conciergeItems } from './records/concierge-item.ts';
import { workflows, workflowVersions, type Step } from './records/workflow.ts';
import { platform, type Change, type Store, type Stored } from './store.ts';
import { issueToken } from './tokens.ts';
import { actions } from './workflows/actions.ts';

/** If the e-mail address changes, the account's mails to this person go to the new one. */
export function changePerson(store: Store, user: Stored<User>, change: Change<User>): Stored<User> {
  return store.transaction(() => {
    if (change.email) checkFree(store, change.email, user);
    const changed = store.update(users, user.account_id, user.id, change) ?? user;
    if (changed.email !== user.email) readdress(store, user, changed.email);
    return changed;
  });
}

/** Whether a step does nothing: it is a mail to nobody, or a condition. */
const doesNothing = ({ type_id, input_values: { to } }: Step): boolean =>
  to === '' || type_id === actions.condition.id;

/**
 * Replaces a person's e-mail address wherever the account sends mails: bills, workflows, and copies of the concierge's
 * answers. With an empty `to` these mails end, and workflows that did nothing else are switched off.
 */
export function readdress(store: Store, { account_id: account, email }: User, to = ''): void {
  const readdressed = (address: string) => (address.toLowerCase() === email.toLowerCase() ? to : address);
  store.update(accounts, platform, account, ({ alt_email }) => ({
    alt_email: alt_email && (readdressed(alt_email) || null),
  }));

  for (const { id, workflow_id, actions: steps } of store.list(workflowVersions, account)) {
    const changed = steps.map((action) => {
      const { to: receivers } = action.input_values;
      if (typeof receivers !== 'string') return action;
      const list = receivers.split(/([\s,;]+)/).map(readdressed);
      const left = list.join('').replace(/^[\s,;]+|[\s,;]+$/g, '');
      return { ...action, input_values: { ...action.input_values, to: left } };
    });
    if (isDeepStrictEqual(changed, steps)) continue;
    store.update(workflowVersions, account, id, { actions: changed });
    const isPublished = store.get(workflows, account, workflow_id)?.published_version_id === id;
    if (isPublished && changed.every(doesNothing))
      store.update(workflows, account, workflow_id, { paused_at: now() });
  }

  for (const { id, metadata } of store.list(conciergeItems, account)) {
    const { request_data } = metadata;
    if (!request_data?.emails.some((address) => readdressed(address) !== address)) continue;
    const emails = request_data.emails.map(readdressed).filter(Boolean);
    store.update(conciergeItems, account, id, {
      metadata: { ...metadata, request_data: { ...request_data, emails } },
    });
  }
}

type WithAddress = BackEnd & { address: string };

/**
 * Refuses to sign up with an invited employee's e-mail address, because anybody can type it. Their account only opens
 * through the link in a mail.
 */
export function refuseInvited(vars: WithAddress, email: string): void {
  const user = vars.store.find(users, email.toLowerCase());
  if (!user?.is_invited) return;
  mailWayIn(vars, user);
  fail(422, 'An account has been opened for you. We have sent its link to your email.');
}

export function mailWayIn({ store, address }: WithAddress, user: Stored<User>): void {
  sendMail(
    store,
    user.email,
    'Choose a new password',
    `Hello ${user.first_name},\n\n` +
      `Choose a new password: ${address}/password-recovery/${issueToken(store, 'password', user)}\n` +
      `Or sign in without one: ${address}/login/${issueToken(store, 'login', user)}\n\n` +
      `Each link works once, within a day. If you did not ask for this, nothing needs to be done.`,
  );
}
