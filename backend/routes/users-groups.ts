/*
 * Manages an account's groups, the people who manage them and the properties in them. Groups form
 * a tree through `parent_team_id`, memberships are records of their own, and properties are a list
 * of ids inside the group. Changes go through an admin check and reads through what the session
 * lists, so the same group can look smaller to one user than to another. The handlers keep two
 * rules: the tree has no loops, and a property doesn't enter or leave a group while it has an
 * unpaid invoice.
 */
import { z } from 'zod';
import type { AccountTeam, AccountTeamMember, TeamAddress } from '../../src/models/account-team.ts';
import { body, fail, id, type App, type Call, requiredName } from '../http.ts';
import { setGroupCard } from '../money/methods.ts';
import { query } from '../query.ts';
import { fullName, users } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { groupMembers, groups, type Group, type GroupMember } from '../records/group.ts';
import { invoices } from '../records/invoice.ts';
import { removeWebhook, webhooks } from '../records/webhook.ts';
import { find, send, sendList, type Shown } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

const groupsPath = '/api/v1/customer/account-teams';
const oneGroup = `${groupsPath}/:id{[0-9]+}`;
const membersPath = '/api/v1/customer/account-team-members';
const oneMember = `${membersPath}/:id{[0-9]+}`;
const propertiesPath = '/api/v1/customer/account-team-addresses';

/**
 * A missing or null `parent_team_id` is accepted: a new group then stands at the top of the tree.
 */
const groupFields = z.object({
  name: requiredName('Please enter the name of the group.'),
  parent_team_id: id.nullish(),
});
/**
 * The only role that a membership can have, so any other value is refused with the rest of the
 * body.
 */
const role = z.literal('manage');
const memberFields = z.object({ customer_member_id: id, customer_account_team_id: id, role });
// `address_ids` is one property, despite its name.
const propertyFields = z.object({ account_team_id: id, address_ids: id });

export default function (app: App): void {
  app.get(groupsPath, (c) => {
    const session = signedIn(c);
    const seen = session.list(groups);
    // A group whose parent isn't in the user's own list is shown as a top-level group. If the user
    // sees group 5 but not its parent 2, group 5 is sent with a null parent, so no id points
    // outside the list. The stored record isn't touched.
    const ids = new Set<number | null>(seen.map((group) => group.id));
    const list = seen.map((group) =>
      ids.has(group.parent_team_id) ? group : { ...group, parent_team_id: null },
    );
    return sendList(c, session, list, shownGroups(session, list));
  });

  app.post(groupsPath, async (c) => {
    const { session, input } = await adminSends(c, groupFields);
    // Looks the parent up in the session instead of trusting the id. No loop check is needed here,
    // because a new group has no sub-groups yet.
    const parent_team_id = input.parent_team_id ? find(session, groups, input.parent_team_id).id : null;
    const group = { name: input.name, parent_team_id, address_ids: [] };
    return sendGroup(c, session, session.store.create(groups, session.account.id, group));
  });

  app.put(oneGroup, async (c) => {
    const { session, input } = await adminSends(c, groupFields);
    const group = find(session, groups, c.req.param('id'));
    // A null or missing parent can't close a loop, so only a real id is checked.
    if (input.parent_team_id) checkParent(session, group, input.parent_team_id);
    return sendGroup(c, session, session.store.update(groups, session.account.id, group.id, input) ?? group);
  });

  app.delete(oneGroup, (c) => {
    const session = signedInAsAdmin(c);
    const group = find(session, groups, c.req.param('id'));
    // Deleting a group takes all its properties out of it at once, so the unpaid invoices of each
    // one count. An empty group passes.
    if (hasPendingBills(session, group.address_ids)) {
      fail(
        422,
        'This group has properties with pending invoices. Please complete the invoices before deleting the group.',
      );
    }
    deleteGroup(session, group);
    return c.body(null, 204);
  });

  app.get(membersPath, (c) => {
    const session = signedIn(c);
    const { account_team_id } = query(c, z.object({ account_team_id: id }));
    const group = find(session, groups, account_team_id);
    // Filters by the id of the group that was found, so members are only listed for a group that
    // the session can find.
    const members = session.list(groupMembers).filter((each) => each.customer_account_team_id === group.id);
    return sendList(c, session, members, { view: showMember });
  });

  app.post(membersPath, async (c) => {
    const { session, input } = await adminSends(c, memberFields);
    const group = find(session, groups, input.customer_account_team_id);
    const user = find(session, users, input.customer_member_id);
    if (user.role === 'owner') fail(422, 'The owner cannot be added to a group.');
    // Adding the same person twice returns the membership that exists instead of making a second
    // one. Nothing in it would need an update, since the role can only have one value.
    const member =
      session
        .list(groupMembers)
        .find((each) => each.customer_member_id === user.id && each.customer_account_team_id === group.id) ??
      session.store.create(groupMembers, session.account.id, input);
    return c.json(showMember(member, session));
  });

  app.put(oneMember, async (c) => {
    const { session, input } = await adminSends(c, z.object({ role }));
    const member = find(session, groupMembers, c.req.param('id'));
    const changed = session.store.update(groupMembers, session.account.id, member.id, input);
    return c.json(showMember(changed ?? member, session));
  });

  app.delete(oneMember, (c) => {
    const session = signedInAsAdmin(c);
    session.store.remove(groupMembers, session.account.id, find(session, groupMembers, c.req.param('id')).id);
    return c.body(null, 204);
  });

  app.post(`${propertiesPath}/add`, async (c) => {
    const { session, group, property } = await namedProperty(c);
    // This comes before the invoice check: adding a property that is already in the group changes
    // nothing, so it succeeds even with an unpaid invoice.
    if (group.address_ids.includes(property)) return c.body(null, 204);
    if (hasPendingBills(session, [property])) {
      fail(
        422,
        'This property has pending invoices associated with it. Please complete the invoices before adding it to a group.',
      );
    }
    // The stored list is replaced as a whole, so the new one has to repeat the old ids: [4, 9]
    // plus 12 is written as [4, 9, 12].
    session.store.update(groups, session.account.id, group.id, {
      address_ids: [...group.address_ids, property],
    });
    return c.body(null, 204);
  });

  app.post(`${propertiesPath}/remove`, async (c) => {
    const { session, group, property } = await namedProperty(c);
    // Removing a property that isn't in the group is also a success without a change, whatever its
    // invoices.
    if (!group.address_ids.includes(property)) return c.body(null, 204);
    if (hasPendingBills(session, [property])) {
      fail(
        422,
        'This property has pending invoices. Please complete the invoices before removing it from a group.',
      );
    }
    session.store.update(groups, session.account.id, group.id, {
      address_ids: group.address_ids.filter((other) => other !== property),
    });
    return c.body(null, 204);
  });
}

/** The session is read after the whole body has arrived, because the role may have changed meanwhile. */
async function adminSends<Schema extends z.ZodType>(c: Call, schema: Schema) {
  // Turns away people who aren't admins before their body is read and validated. The result is
  // dropped on purpose; handlers get the later session.
  signedInAsAdmin(c);
  const input = await body(c, schema);
  return { session: signedInAsAdmin(c), input };
}

/**
 * Shared by adding and removing. Both ids are looked up in the session after the admin check, so
 * handlers work with an existing group and an existing property.
 */
async function namedProperty(c: Call) {
  const { session, input } = await adminSends(c, propertyFields);
  return {
    session,
    group: find(session, groups, input.account_team_id),
    property: find(session, addresses, input.address_ids).id,
  };
}

/** A group can have its own card, so a property must keep its group while a bill is open. */
const hasPendingBills = (session: Session, properties: number[]): boolean =>
  properties.some((property) => session.at(property, invoices).some(({ full_paid }) => !full_paid));

/**
 * Walks from the new parent up to the top and fails on meeting the group itself. With 1 above 2
 * above 3, moving 1 below 3 visits 3, 2 and then 1, and is refused; moving 3 below 1 visits only 1
 * and passes. The walk ends because the stored tree has no loops, which is the very thing that
 * this check preserves, so each change of a parent needs it.
 */
function checkParent(session: Session, group: Stored<Group>, parent: number): void {
  for (let above: number | null = parent; above; above = find(session, groups, above).parent_team_id) {
    if (above === group.id) fail(422, 'A group cannot be moved below itself or one of its sub-groups.');
  }
}

function deleteGroup(session: Session, group: Stored<Group>): void {
  const { store } = session;
  const account = session.account.id;
  // Everything that refers to the group is handled before the group's own record goes, in one
  // transaction, so no membership, webhook or sub-group is left pointing at a missing id.
  store.transaction(() => {
    for (const member of session.list(groupMembers)) {
      if (member.customer_account_team_id === group.id) store.remove(groupMembers, account, member.id);
    }
    for (const webhook of store.list(webhooks, account)) {
      if (webhook.account_team_id === group.id) removeWebhook(store, account, webhook.id);
    }
    // Sub-groups survive and move up one level. With 1 above 2 above 3, deleting 2 puts 3 directly
    // below 1; deleting a top-level group makes its sub-groups top-level. This can't form a loop,
    // since they only move closer to the top.
    for (const below of session.list(groups)) {
      if (below.parent_team_id !== group.id) continue;
      store.update(groups, account, below.id, { parent_team_id: group.parent_team_id });
    }
    setGroupCard(store, account, group.id, null);
    store.remove(groups, account, group.id);
  });
}

/** The properties by the group's id, with the fields that are needed to name them. */
export function propertiesOfGroups(
  session: Session,
  list: readonly Stored<Group>[],
): Map<number, TeamAddress[]> {
  // Indexes the properties that the session lists once, so each group only needs lookups by id. An
  // id that isn't among them yields an empty array, which `flatMap` drops, so the result has no
  // gaps.
  const properties = new Map(
    session
      .list(addresses)
      .map(({ id, address_name, address1, address2, add_state }) => [
        id,
        { id, address_name, address1, address2, add_state },
      ]),
  );
  return new Map(
    list.map((group) => [group.id, group.address_ids.flatMap((each) => properties.get(each) ?? [])]),
  );
}

/**
 * The name isn't stored in the membership but read from the user each time, so it follows a change
 * of name.
 */
function showMember(member: Stored<GroupMember>, session: Session): AccountTeamMember {
  return { ...member, customer_member_name: fullName(find(session, users, member.customer_member_id)) };
}

/**
 * Builds what is needed to show the given groups: properties and members are collected once up
 * front, and the returned functions only look them up by group id. Lists and single groups both
 * use it, so they have the same shape.
 */
function shownGroups(session: Session, list: readonly Stored<Group>[]): Shown<Group> {
  const propertiesOf = propertiesOfGroups(session, list);
  const membersOf = Map.groupBy(
    session.list(groupMembers).map((member) => showMember(member, session)),
    (member) => member.customer_account_team_id,
  );
  // One function serves two include names below, so both give the same members. A group without
  // members gets an empty list.
  const members = (group: Stored<Group>): AccountTeam['team_members'] => membersOf.get(group.id) ?? [];
  return {
    // `address_ids` is cut down to the properties of the session: a stored [4, 9] is sent as [4]
    // to someone who only has property 4. Handlers that change the list must therefore start from
    // the stored group, not from this view.
    view: ({ id, name, parent_team_id, address_ids }): Omit<AccountTeam, 'addresses' | 'team_members'> => ({
      id,
      name,
      parent_team_id,
      address_ids: address_ids.filter((property) => session.properties.has(property)),
    }),
    includes: {
      addresses: (group): AccountTeam['addresses'] => propertiesOf.get(group.id) ?? [],
      team_members: members,
      account_team_members: members,
    },
  };
}

const sendGroup = (c: Call, session: Session, group: Stored<Group>) =>
  send(c, session, group, shownGroups(session, [group]));
