/*
 * Lets an account's admins list, create and delete API keys, and read the log of API requests.
 * Every handler asks for an admin session before it touches the store.
 */
import { randomBytes } from 'node:crypto';
import type { ApiRequestLog, ApiKey as ShownKey } from '../../src/models/api-key.ts';
import type { App } from '../http.ts';
import { apiKeys, apiRequestLogs, type ApiKey } from '../records/api-key.ts';
import { find, send, sendList } from '../resource.ts';
import { signedInAsAdmin } from '../session.ts';
import type { Stored } from '../store.ts';

const keys = '/api/v1/customer/api-keys';
/**
 * Leaves out the account and user ids that are stored with the key.
 */
const view = ({ id, token }: Stored<ApiKey>): ShownKey => ({ id, token });

// A key opens every property. So group managers see neither keys nor their logs.
export default function (app: App): void {
  app.get(keys, (c) => {
    const session = signedInAsAdmin(c);
    return sendList(c, session, session.list(apiKeys), { view });
  });

  app.post(keys, (c) => {
    const session = signedInAsAdmin(c);
    // 32 random bytes, written as 64 hexadecimal characters.
    const token = randomBytes(32).toString('hex');
    const key = { account_id: session.account.id, user_id: session.user.id, token };
    return send(c, session, session.store.create(apiKeys, key.account_id, key), { view });
  });

  app.delete(`${keys}/:id{[0-9]+}`, (c) => {
    const session = signedInAsAdmin(c);
    // `find` comes first, so an id that this session can't find removes nothing.
    session.store.remove(apiKeys, session.account.id, find(session, apiKeys, c.req.param('id')).id);
    return c.body(null, 204);
  });

  app.get('/api/v1/customer/api/request-histories', (c) => {
    const session = signedInAsAdmin(c);
    // `toReversed` makes a copy, so the array from `session.list` keeps its order.
    return sendList(c, session, session.list(apiRequestLogs).toReversed() satisfies ApiRequestLog[]);
  });
}
