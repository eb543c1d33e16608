import { isLocal, type App } from '../http.ts';
import { kind, platform, type Store } from '../store.ts';

// The programs at the other end of webhooks. There is one under every name, and it takes whatever comes.

interface Post {
  name: string;
  received_at: string;
  body: unknown;
}

const posts = kind<Post>('webhook-post');

export type Answer = { status_code: number; body: object } | { error: string };

/** Stands in for a POST to this address: nothing leaves the machine. */
export function postTo(store: Store, address: string, body: object): Answer {
  const url = URL.parse(address, 'http://localhost');
  const name = url && isLocal(url.hostname) && /^\/local\/hooks\/([\w-]+)\/?$/.exec(url.pathname)?.[1];
  if (!name)
    return { error: 'The local back end calls no other host. Use an address like /local/hooks/NAME.' };
  store.create(posts, platform, { name, received_at: new Date().toISOString(), body });
  return { status_code: 200, body: { ok: true } };
}

export function webhookReceivers(app: App): void {
  app.get('/local/hooks/:name', (c) =>
    c.json(
      c.var.store
        .list(posts, platform)
        .filter(({ name }) => name === c.req.param('name'))
        .reverse(),
    ),
  );
}
