import { mkdirSync, readdirSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { dirname } from 'node:path';
import { createAdaptorServer } from '@hono/node-server';
import { Hono } from 'hono';
import { compress } from 'hono/compress';
import { WebSocketServer } from 'ws';
import { keepBegunChecklists } from './checklists/begun-jobs.ts';
import { Events } from './events.ts';
import {
  errorBody,
  fail,
  Failure,
  isLocal,
  limitBody,
  refuseTwinRoutes,
  type App,
  type Clients,
} from './http.ts';
import { calendarFeeds } from './outside/calendar-feeds.ts';
import { limitKeys, logKeyRequests } from './key-requests.ts';
import { liveModel } from './outside/live-model.ts';
import { outbox } from './outside/mails.ts';
import { objectStorage } from './outside/object-storage.ts';
import { partnerMarketplace } from './outside/partner-marketplace.ts';
import { partnerSignIn } from './outside/partner-sign-in.ts';
import { webhookReceivers } from './outside/webhook-receivers.ts';
import { passTime } from './passing-time.ts';
import { watchFilters } from './query.ts';
import { addSamples, hasCurrentSamples } from './samples/samples.ts';
import { application } from './static.ts';
import { Store } from './store.ts';
import { forgetExpiredTokens } from './tokens.ts';
import { listen } from './webhooks/announce.ts';
import { startWorkflows } from './workflows/listening.ts';

export interface ServerOptions {
  /** 0 means any free port. */
  port?: number;
  host?: string;
  /** The data file. Without it, all data are in memory only. */
  data?: string;
  /** Fills an empty store with sample data. */
  samples?: boolean;
  /** Starts with a copy of these data, in memory. This is much faster than making the samples again. */
  template?: Store;
  /** The folder of the built application. */
  static?: string;
  /** Without these keys, any application may ask for tokens, and none may upload files. */
  clients?: Partial<Clients>;
  /** Where people reach the application, if not at this server's own address. Links in mails lead there. */
  publicAddress?: string;
}

export interface RunningServer {
  address: string;
  store: Store;
  events: Events;
  clients: Partial<Clients> | undefined;
  close(): Promise<void>;
}

export async function startServer(options: ServerOptions = {}): Promise<RunningServer> {
  const { port = 0, host = '127.0.0.1', data } = options;
  const store = openStore(data);
  if (options.template) store.copyFrom(options.template);
  const events = new Events(store);
  forgetExpiredTokens(store);
  if (options.samples && store.isEmpty()) await addSamples(store);
  else if (options.samples && data && !hasCurrentSamples(store)) {
    console.warn(`${data} holds older sample data, or none. Delete it to begin anew with the present ones.`);
  }
  // Listens only now: adding samples must not start workflows or let time pass.
  const publicAddress = () => options.publicAddress ?? address;
  listen(store, (...news) => startWorkflows({ store, events, address: publicAddress() }, ...news));
  store.live((account) => passTime({ store, events }, account));

  const app: App = new Hono();
  app.onError((error, c) => {
    if (error instanceof Failure) return c.json(errorBody(error), error.code);
    console.error(error);
    return c.json(errorBody(new Failure(500, 'Something went wrong. Please try again.')), 500);
  });
  app.notFound((c) => c.json(errorBody(new Failure(404, `There is nothing at ${c.req.path}.`)), 404));
  app.use(async (c, next) => {
    c.set('store', store);
    c.set('events', events);
    c.set('takenParameters', new Set());
    c.set('clients', options.clients);
    c.set('address', publicAddress());
    await next();
  });

  app.use(
    '/api/*',
    compress(),
    limitBody(1, 'This request is too large.'),
    logKeyRequests,
    limitKeys,
    watchFilters,
  );
  keepBegunChecklists(app);
  for (const file of readdirSync(new URL('routes/', import.meta.url))) {
    const { default: addRoutes } = (await import(`./routes/${file}`)) as { default: (app: App) => void };
    addRoutes(app);
  }

  // Only a person at this machine may see these pages. The host name is checked, too: otherwise a web page could reach
  // them by pointing its own name at this machine.
  app.use('/local/*', async (c, next) => {
    if (!isLocal(host) || !isLocal(new URL(c.req.url).hostname)) fail(404, 'There is nothing here.');
    await next();
  });
  outbox(app);
  webhookReceivers(app);
  objectStorage(app);
  partnerMarketplace(app);
  calendarFeeds(app);
  partnerSignIn(app);
  liveModel(app);
  app.all('/api/*', (c) => fail(404, `There is no ${c.req.method} ${c.req.path}.`));
  if (options.static) application(app, options.static);
  refuseTwinRoutes(app);

  const sockets = new WebSocketServer({ noServer: true, maxPayload: 8 * 1024 * 1024 });
  const server = createAdaptorServer({ fetch: app.fetch, websocket: { server: sockets } });
  try {
    await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, resolve));
  } catch (error) {
    store.close();
    const taken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
    throw taken ? new Error(`Port ${port} is taken. Please choose another one.`) : error;
  }
  const name = ['0.0.0.0', '::'].includes(host) ? 'localhost' : host.replace(/^.*:.*$/, '[$&]');
  const address = `http://${name}:${(server.address() as AddressInfo).port}`;
  return {
    address,
    store,
    events,
    clients: options.clients,
    async close() {
      const closed = new Promise((resolve) => server.close(resolve));
      // Ends connections for live events, which stay open.
      if ('closeAllConnections' in server) server.closeAllConnections();
      for (const socket of sockets.clients) socket.terminate();
      await closed;
      store.close();
    },
  };
}

function openStore(data: string | undefined): Store {
  if (!data) return new Store(':memory:');
  try {
    mkdirSync(dirname(data), { recursive: true });
    return new Store(data);
  } catch (error) {
    throw new Error(`The data file ${data} cannot be used: ${(error as Error).message}`, { cause: error });
  }
}
