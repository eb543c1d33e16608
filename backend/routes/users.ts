/*
 * Manages the people of an account: listing, adding, editing, changing roles and deleting. What
 * comes back always passes through `shownTo`, which decides by the viewer's role and groups how
 * much of each person is visible. Hashing a password and reading a body both take time, so the
 * handlers that change people check the rights before and again after these waits. Deleting a
 * person also clears or hands over the records that belong to them.
 */
import { z } from 'zod';
import type { CustomerMember } from '../../src/models/customer-member.ts';
import { body, fail, given, optionalText, type App, type BackEnd, type Call, nameText } from '../http.ts';
import { leaveEmployers } from '../employer/credit.ts';
import { hashPassword } from '../passwords.ts';
import { changePerson, readdress } from '../people.ts';
import { checkFree, email, newPassword, ownerOf, users, type User } from '../records/account.ts';
import { apiKeys } from '../records/api-key.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import { groupMembers, groups } from '../records/group.ts';
import { issueReportAttachments, linksTo } from '../records/issue-report.ts';
import { paymentMethods } from '../records/payment-method.ts';
import { removeWebhook, webhooks } from '../records/webhook.ts';
import { find, send, sendList, type Shown } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { revokeTokens } from '../tokens.ts';
import { propertiesOfGroups } from './users-groups.ts';

const path = '/api/v1/customer/customer-members';
const one = `${path}/:id{[0-9]+}`;

const newUser = z.object({ first_name: nameText, last_name: nameText, email, password: newPassword });
const userChange = z.object({
  first_name: given(nameText),
  last_name: given(nameText),
  email: given(email),
  password: given(newPassword),
  phone: optionalText,
});

export default function (app: App): void {
  app.get(path, (c) => {
    const session = signedIn(c);
    // Filters only apply to what the user sees. Otherwise they would reveal e-mail addresses or passwords to group
    // managers.
    const { view, includes } = shownTo(session);
    // Each user is reduced by `view` before the list reaches `sendList`, instead of passing `view`
    // as an option as other routes do.
    return sendList(c, session, session.list(users).map(view), { includes });
  });

  app.post(path, async (c) => {
    // Refuses others early, before a body is read and a costly hash is computed.
    signedInAsAdmin(c);
    // The plain password is split off here, so spreading `person` into the record can't store it.
    const { password, ...person } = await body(c, newUser);
    const hash = await hashPassword(password);
    // Checks the role again: it may have changed while the password was hashed.
    const session = signedInAsAdmin(c);
    const { store, account } = session;
    // Must come after the hashing. Nothing is awaited between this check and `create`, so no other
    // request can take the address in between.
    checkFree(store, person.email);
    const user = store.create(users, account.id, {
      ...person,
      account_id: account.id,
      phone: null,
      password: hash,
      // New users see nothing until they join a group or become admins. Home accounts only have admins.
      role: account.account_type === 'regular' ? 'admin' : 'member',
      language: session.user.language,
      // Without a variant, each device of the new user would draw its first look by lot.
      app_theme_variant: session.user.app_theme_variant,
    });
    return sendUser(c, session, user);
  });

  app.put(one, async (c) => {
    // Called for its refusal only. The user is fetched again below, because the record or the
    // rights may have changed during the two waits.
    editable(c);
    const { password, ...person } = await body(c, userChange);
    // Without a new password nothing is hashed, and `hash` stays empty.
    const hash = password && (await hashPassword(password));
    const { session, user } = editable(c);
    const { store } = session;
    // Revoking the tokens and changing the person belong together: if the change fails, for
    // instance, the sign-ins shouldn't be lost for nothing.
    return store.transaction(() => {
      if (password) revokeTokens(store, user, session.token);
      return sendUser(c, session, changePerson(store, user, { ...person, password: hash }));
    });
  });

  app.post(`${one}/change-role`, async (c) => {
    signedInAsAdmin(c);
    const { role } = await body(c, z.object({ role: z.enum(['owner', 'admin', 'member']) }));
    const session = signedInAsAdmin(c);
    const user = find(session, users, c.req.param('id'));
    // Comes before the refusals, so sending a role that the user already has succeeds, even for
    // the owner or for oneself.
    if (role === user.role) return sendUser(c, session, user);
    // These two checks keep the number of owners at one: the role can neither be taken from the
    // owner nor given to someone else.
    if (user.role === 'owner') fail(403, "The owner's user type cannot be changed.");
    if (role === 'owner') fail(403, 'An account has only one owner.');
    if (user.id === session.user.id) fail(403, 'You cannot change your own user type.');
    return sendUser(c, session, session.store.update(users, session.account.id, user.id, { role }) ?? user);
  });

  app.delete(one, (c) => {
    const session = signedInAsAdmin(c);
    const user = find(session, users, c.req.param('id'));
    if (user.role === 'owner') fail(403, 'The owner of the account cannot be deleted.');
    if (user.id === session.user.id) fail(403, 'You cannot delete yourself.');
    deleteUser(c.var, session, user);
    return c.body(null, 204);
  });
}

/** The user in the path, if the signed-in user may change them. */
function editable(c: Call) {
  const session = signedIn(c);
  const id = Number(c.req.param('id'));
  // Everyone may edit themselves, whatever their role. This must precede the role check, which
  // would stop members, and the owner check below, which would stop the owner.
  if (id === session.user.id) return { session, user: session.user };
  session.only('owner', 'admin');
  const user = find(session, users, id);
  // Only an admin who edits the owner gets here, since the owner's own request has already
  // returned.
  if (user.role === 'owner') fail(403, "Only the owner can change the owner's details.");
  return { session, user };
}

/**
 * Removes the person along with their memberships, issue report links, API keys, webhooks and
 * payment methods. It runs as one transaction, so a failure halfway doesn't leave someone who has
 * lost only part of their records. The caller must have ruled out the owner, because the owner
 * inherits what is kept.
 */
function deleteUser(backEnd: BackEnd, session: Session, user: Stored<User>): void {
  const { store, account } = session;
  store.transaction(() => {
    leaveEmployers(backEnd, account.id, user);
    revokeTokens(store, user);
    for (const { id, customer_member_id } of session.list(groupMembers)) {
      if (customer_member_id === user.id) store.remove(groupMembers, account.id, id);
    }
    for (const { id } of linksTo(store, account.id, 'CustomerMember', user.id)) {
      store.remove(issueReportAttachments, account.id, id);
    }
    for (const { id, user_id } of session.list(apiKeys)) {
      if (user_id === user.id) store.remove(apiKeys, account.id, id);
    }
    // Webhooks go through `removeWebhook` and not a plain `remove`, as they do when a group is
    // deleted.
    for (const { id, user_id } of session.list(webhooks)) {
      if (user_id === user.id) removeWebhook(store, account.id, id);
    }
    for (const { id, user_id } of store.list(paymentMethods, account.id)) {
      if (user_id === user.id) store.remove(paymentMethods, account.id, id);
    }
    readdress(store, user);
    // The owner takes over the requests of a deleted user.
    for (const { id, user_id } of store.list(conciergeItems, account.id)) {
      if (user_id === user.id)
        store.update(conciergeItems, account.id, id, { user_id: ownerOf(store, account.id).id });
    }
    // The user's record goes last, after the steps above that still work with it or with records
    // that carry its id.
    store.remove(users, account.id, user.id);
  });
}

/**
 * Answers with the same view as the list, so a change doesn't reveal more than reading would.
 */
function sendUser(c: Call, session: Session, user: Stored<User>) {
  const { view, includes } = shownTo(session);
  return send(c, session, view(user), { includes });
}

/** Group managers only see the names of people who are in none of their groups. */
function shownTo(session: Session) {
  // Both maps are built once per request, so showing a long list of users costs only lookups for
  // each of them.
  const membershipsOf = Map.groupBy(session.list(groupMembers), (member) => member.customer_member_id);
  const propertiesOf = propertiesOfGroups(session, session.list(groups));
  // Owners and admins know everybody. A member knows themselves and whoever appears in the
  // memberships that the session lists; for others, `view` leaves out the e-mail address, phone
  // and role.
  const isKnown = (id: number) =>
    session.user.role !== 'member' || id === session.user.id || membershipsOf.has(id);
  // Gives one entry for each group that the user is in, with that group's properties. A user
  // without groups gets an empty list.
  const includes: Shown<object>['includes'] = {
    team_addresses_permissions: ({ id }): CustomerMember['team_addresses_permissions'] =>
      (membershipsOf.get(id) ?? []).map(({ customer_account_team_id: group }) => ({
        addresses: propertiesOf.get(group) ?? [],
      })),
  };
  const view = ({ id, first_name, last_name, email, phone, role }: Stored<User>): CustomerMember =>
    isKnown(id) ? { id, first_name, last_name, email, phone, role } : { id, first_name, last_name };
  return { view, includes };
}
