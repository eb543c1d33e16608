import { z } from 'zod';
import { now } from '../clock.ts';
import { body, isLocal, type App } from '../http.ts';
import type { WebhookAttempt } from '../records/webhook.ts';
import { kind, platform, type Store } from '../store.ts';

// Plays the programs that receive webhooks. There is one under every name, and it accepts everything.

interface Post {
  name: string;
  received_at: string;
  body: unknown;
}

const posts = kind<Post>('webhook-post');

/** Replaces a POST request to this address: nothing leaves the machine. */
export function postTo(store: Store, address: string, body: object): WebhookAttempt['response'] {
  const url = URL.parse(address, 'http://localhost');
  const name = url && isLocal(url.hostname) && /^\/local\/hooks\/([\w-]+)\/?$/.exec(url.pathname)?.[1];
  if (!name)
    return { error: 'The local back end calls no other host. Use an address like /local/hooks/NAME.' };
  return { status_code: 200, body: receive(store, name, body) };
}

function receive(store: Store, name: string, body: unknown): object {
  store.create(posts, platform, { name, received_at: now(), body });
  return { ok: true };
}

export function webhookReceivers(app: App): void {
  app.post('/local/hooks/:name', async (c) =>
    c.json(receive(c.var.store, c.req.param('name'), await body(c, z.json()))),
  );
  app.get('/local/hooks/:name', (c) =>
    c.json(
      c.var.store
        .list(posts, platform)
        .filter(({ name }) => name === c.req.param('name'))
        .reverse(),
    ),
  );
}
