import type { Next } from 'hono';
import { now } from './clock.ts';
import { fail, type Call } from './http.ts';
import { apiKeys, apiRequestLogs } from './records/api-key.ts';
import { bearer } from './session.ts';

// Limits and logs the requests that use an API key. A key is a bearer token that acts as the account's owner:
// curl -H "Authorization: Bearer KEY" http://localhost:4200/api/v1/customer/addresses

const keptLogs = 200;
const longestBody = 50_000;
const hidden = '[hidden]';

/**
 * API keys may not manage keys and users, read logs, sign in, close the account or follow live events. Add the path of
 * each new endpoint of this kind.
 */
const closedPaths =
  /^\/api\/v1\/(token|customers|customer\/(api-keys|api|cancel-account|customer-members|account-team-members|recover-email|sse))(\/|$)/;

/** Fields that give access. The address of a feed or a webhook is its only protection. */
const secretName = /password|secret|token|credential|api_?key|account_number|^(code|login|url|webhook_url)$/i;

const keyOf = (c: Call) => c.var.store.find(apiKeys, bearer(c) ?? '');

export async function limitKeys(c: Call, next: Next): Promise<void> {
  const { method, path } = c.req;
  const isClosed =
    closedPaths.test(path) ||
    // An API key could change the e-mail address of the owner's sign-in.
    (path === '/api/v1/customer/settings' && method !== 'GET') ||
    (path.startsWith('/api/v1/customer/account-teams') &&
      new URL(c.req.url).searchParams.getAll('includes').some((names) => names.includes('members')));
  if (isClosed && keyOf(c)) fail(403, 'An API key does not allow this.');
  await next();
}

export async function logKeyRequests(c: Call, next: Next): Promise<void> {
  const key = keyOf(c);
  if (!key) return next();
  const created_at = now();
  const sent = await c.req.text();
  await next();

  const isJson = c.res.headers.get('Content-Type')?.includes('json');
  const answered = isJson ? await c.res.clone().text() : '';
  const withoutKey = (text: string) => text.replaceAll(key.token, hidden);
  const { pathname, search } = new URL(c.req.url);
  const headers = ['Host', 'User-Agent', 'Content-Type'].map((name) => [
    name,
    withoutKey(c.req.header(name) ?? ''),
  ]);
  const { store } = c.var;
  store.transaction(() => {
    store.create(apiRequestLogs, key.account_id, {
      created_at,
      request: {
        method: c.req.method,
        path: withoutKey(pathname + queryForLog(search)),
        headers: Object.fromEntries(headers) as Record<string, string>,
        body: bodyForLog(withoutKey(sent)),
      },
      response: { status_code: c.res.status, body: bodyForLog(withoutKey(answered)) },
    });
    const ids = store.ids(apiRequestLogs, key.account_id).sort((a, b) => b - a);
    for (const id of ids.slice(keptLogs)) store.remove(apiRequestLogs, key.account_id, id);
  });
}

const queryForLog = (search: string): string =>
  search.replace(/([^?&=]+)=[^&]*/g, (pair, name: string) =>
    secretName.test(name) ? `${name}=${hidden}` : pair,
  );

/**
 * The body without secrets. If it isn't JSON, nobody can tell where the secrets are, so nothing is kept. A very long
 * body is kept as shortened text.
 */
function bodyForLog(text: string): unknown {
  try {
    const body: unknown = JSON.parse(text, (name, value: unknown) => {
      const isSecret =
        secretName.test(name) && value !== null && !(name === 'code' && typeof value === 'number');
      return isSecret ? hidden : value;
    });
    const written = JSON.stringify(body);
    return written.length > longestBody ? `${written.slice(0, longestBody)} …` : body;
  } catch {
    return null;
  }
}
