/*
 * Lets users set up webhooks, switch them on and off, test them and look at recent attempts. A
 * webhook belongs either to one group or, with a null group, to the whole account, and `manages`
 * decides from this who may touch it. Routes for a single webhook reach it through `findWebhook`,
 * which applies that rule, and `view` shapes what is sent back.
 */
import { z } from 'zod';
import type {
  Webhook as ShownWebhook,
  WebhookAttempt,
  WebhookEventType,
  WebhookTestResult,
} from '../../src/integrations/shared/webhooks/webhook.ts';
import { now } from '../clock.ts';
import { body, fail, given, id, text, type App, type Call } from '../http.ts';
import { query } from '../query.ts';
import { groups } from '../records/group.ts';
import {
  eventKeys,
  eventTypes,
  removeWebhook,
  webhookAttempts,
  webhooks,
  type EventKey,
  type Webhook,
} from '../records/webhook.ts';
import { find, send, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Change, Stored } from '../store.ts';
import { attemptsKeptSince, deliver } from '../webhooks/deliver.ts';

const path = '/api/v1/customer/webhooks';
const one = `${path}/:id{[0-9]+}`;

const eventKey = z.enum(eventKeys, 'There is no such event.');
/**
 * The group isn't among these fields. Only creation adds it, so an update can't move a webhook to
 * another group.
 */
const fields = z.object({
  webhook_url: text.trim().min(1, 'Please input a URL.'),
  description: given(text),
  channel: z.enum(['webhook', 'slack'], 'Please choose a channel.'),
  events: z
    .array(eventKey)
    .min(1, 'Please select events to listen to.')
    .transform((keys) => [...new Set(keys)]),
});

export default function (app: App): void {
  app.get(path, (c) => {
    const session = signedIn(c);
    const managed = session.list(webhooks).filter((webhook) => manages(session, webhook));
    return sendList(c, session, managed, { view });
  });

  app.get(`${path}/event-types`, (c) => {
    signedIn(c);
    return c.json(eventKeys.map(showEventType));
  });

  app.post(path, async (c) => {
    const session = signedIn(c);
    const input = await body(c, fields.extend({ account_team_id: given(id) }));
    // Group managers can't choose a group, so their webhook is for their own group.
    const group =
      input.account_team_id ?? (session.user.role === 'member' ? session.list(groups)[0]?.id : null);
    // `user_id` is only set for members; spreading `false` adds no field for the others. Deleting
    // a user removes the webhooks that carry their id.
    const webhook: Webhook = {
      ...input,
      description: input.description ?? '',
      state: 'active',
      account_team_id: group ?? null,
      ...(session.user.role === 'member' && { user_id: session.user.id }),
    };
    if (group && !session.get(groups, group)) fail(422, 'This group does not exist any more.');
    // Checked on the finished record, because its group decides. A member without a group ends up
    // with null, which `manages` denies to members, so they get a 403 instead of a webhook for the
    // whole account.
    if (!manages(session, webhook)) fail(403, 'Your role does not allow this.');
    return send(c, session, session.store.create(webhooks, session.account.id, webhook), { view });
  });

  app.put(`${one}/update`, async (c) => change(c, signedIn(c), await body(c, fields.partial())));
  app.put(`${one}/activate`, (c) => change(c, signedIn(c), { state: 'active' }));
  app.put(`${one}/inactivate`, (c) => change(c, signedIn(c), { state: 'inactive' }));

  app.delete(one, (c) => {
    const session = signedIn(c);
    removeWebhook(session.store, session.account.id, findWebhook(session, c.req.param('id')).id);
    return c.body(null, 204);
  });

  app.post(`${one}/test`, async (c) => {
    const session = signedIn(c);
    const { event_type } = await body(c, z.object({ event_type: eventKey }));
    const webhook = findWebhook(session, c.req.param('id'));
    const event = { event_type, created_at: now(), data: { test: true } };
    const { request, response } = deliver(session.store, session.account.id, webhook, event);
    // A failed delivery answers 422 but still carries the request and the response, so the user
    // can see what was sent.
    if ('error' in response) fail(422, response.error, { request, response });
    return c.json({ request, response } satisfies WebhookTestResult);
  });

  app.get('/api/v1/customer/webhook-attempts', (c) => {
    const session = signedIn(c);
    const webhook = findWebhook(session, query(c, z.object({ customer_webhook_id: id })).customer_webhook_id);
    // Older attempts are left out of the answer even if they are still stored.
    const since = attemptsKeptSince();
    const recent = session
      .list(webhookAttempts)
      .filter((attempt) => attempt.customer_webhook_id === webhook.id && attempt.created_at >= since);
    return sendList(c, session, recent, {
      view: ({ id, created_at, status, request, response }): WebhookAttempt => ({
        id,
        created_at,
        status,
        request,
        response,
      }),
      // Newest first. Attempts with the same time are ordered by the higher id, which keeps the
      // order stable.
      order: (a, b) => b.created_at.localeCompare(a.created_at) || b.id - a.id,
    });
  });
}

/**
 * A webhook for the whole account is closed to members; one for a group is open to whoever sees
 * that group.
 */
const manages = (session: Session, { account_team_id }: Webhook): boolean =>
  account_team_id === null ? session.user.role !== 'member' : session.seesGroup(account_team_id);

/**
 * Someone who may not manage the webhook gets a 404, not a 403, as if it didn't exist.
 */
function findWebhook(session: Session, id: string | number = ''): Stored<Webhook> {
  const webhook = find(session, webhooks, id);
  return manages(session, webhook) ? webhook : fail(404, 'This record does not exist any more.');
}

/**
 * Shared by updating, activating and inactivating, so all three pass the same check in
 * `findWebhook` before anything is stored.
 */
function change(c: Call, session: Session, change: Change<Webhook>) {
  const webhook = findWebhook(session, c.req.param('id'));
  const changed = session.store.update(webhooks, session.account.id, webhook.id, change);
  return send(c, session, changed ?? webhook, { view });
}

function showEventType(key: EventKey): WebhookEventType {
  const [display_name, description] = eventTypes[key];
  return { key, display_name, description };
}

/**
 * Replaces stored ids with something readable: event keys become their full descriptions, and the
 * group becomes its id and name, or null if there is none or the session can't get it. `user_id`
 * is taken out so that it isn't sent.
 */
function view(
  { account_team_id, user_id: _user, events, ...webhook }: Stored<Webhook>,
  session: Session,
): ShownWebhook {
  const group = account_team_id && session.get(groups, account_team_id);
  return {
    ...webhook,
    events: events.map(showEventType),
    customer_account_team: group ? { id: group.id, name: group.name } : null,
  };
}
