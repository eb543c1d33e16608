import { z } from 'zod';
import { text, type App } from '../http.ts';
import { listOf, query } from '../query.ts';
import { Session, signedIn } from '../session.ts';
import { findToken } from '../tokens.ts';

/** How often both ends learn that the connection works, and whether the session is still valid. */
const heartbeat = 20_000;

const subscription = z.object({
  access_token: text.default(''),
  last_event_id: text.optional(),
  events: listOf(text).optional(),
});

export default function (app: App): void {
  // The token is in the address, because the browser's event client can't send headers. When this client reconnects by
  // itself, it uses the old address, and names its last event in a header.
  app.get('/api/v1/customer/sse', (c) => {
    const { access_token, last_event_id, events: wanted } = query(c, subscription);
    const session = new Session(c.var.store, access_token);
    const since = Number(c.req.header('Last-Event-ID') ?? last_event_id ?? NaN);
    const encoder = new TextEncoder();
    let stop: () => void;

    const stream = new ReadableStream<Uint8Array>({
      start(controller) {
        const send = (text: string) => controller.enqueue(encoder.encode(`${text}\n\n`));
        const end = () => {
          stop();
          controller.close();
        };
        send(': connected');
        const silence = c.var.events.listen(session.account.id, isNaN(since) ? undefined : since, (event) => {
          if (wanted && !wanted.includes(event.type)) return;
          // Checks the user again: they may have been deleted or moved to other groups.
          if (!findToken(c.var.store, session.token)) return end();
          if (!new Session(c.var.store, session.token).sees(event)) return;
          send(`id: ${event.id}\nevent: ${event.type}\ndata: ${JSON.stringify(event.data)}`);
        });
        stop = () => {
          silence();
          clearInterval(timer);
        };
        const timer = setInterval(
          () => (findToken(c.var.store, session.token) ? send(':') : end()),
          heartbeat,
        );
      },
      cancel: () => stop(),
    });
    return c.body(stream, 200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-cache' });
  });

  // Reports of what visitors and accounts were shown, and where they came from. Nothing reads them.
  app.post('/api/v1/feature_experiments', (c) => c.json({}));
  for (const path of ['feature_experiments', 'utm-trackings']) {
    app.post(`/api/v1/customer/${path}`, (c) => {
      signedIn(c);
      return c.json({});
    });
  }
}
