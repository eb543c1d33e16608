import { type BrowserContext, type Page, test as base, devices, expect } from '@playwright/test';
import { addSamples, signIns } from '../../backend/samples/samples.ts';
import { startServer, type RunningServer } from '../../backend/server.ts';
import { Store } from '../../backend/store.ts';
import * as backEndTests from '../../backend/tests/client.ts';
import { clientsOf, readSettings } from '../../scripts/settings.ts';

/** The way to an account's data past the screen. */
export type Account = backEndTests.Client & { accountId: number };

interface Fixtures {
  /**
   * The application with a back end and sample data of the test's own. It runs in the test's process, so a test
   * plays whoever is outside by a plain call: `sendMail(backEnd.store, …)`.
   */
  backEnd: RunningServer;
  /**
   * Signs the browser in to a sample account (the rental one). All its people have the same password. Before a second
   * sign-in, go to "about:blank": an open page would notice the new account and load itself again.
   */
  signIn: (email?: string) => Promise<Account>;
  /** Signs the browser in to a new, empty account. */
  signUp: (customer?: object) => Promise<Account>;
  /** The application fetches no page's code before it is asked for: that work would slow every test down. */
  savesData: boolean;
  /** What went wrong in the browser. It fails the test at its end, unless the test has taken it out. */
  faults: string[];
}

interface WorkerFixtures {
  samples: Store;
}

/** A phone, for `test.use(phone)`. */
export const phone = {
  viewport: { width: 390, height: 844 },
  hasTouch: true,
  isMobile: true,
  userAgent: devices['Pixel 7']!.userAgent,
};

/** A link that leads nowhere, and a script that the policy has stopped. */
const LOGGED_FAULT = /No page has the path|Content Security Policy/;

export const test = base.extend<Fixtures, WorkerFixtures>({
  samples: [
    async ({}, use) => {
      const store = new Store(':memory:');
      await addSamples(store);
      await use(store);
      store.close();
    },
    { scope: 'worker' },
  ],

  backEnd: async ({ samples }, use, { retry, titlePath }) => {
    // `npm test` shows lines with an arrow even if all is well.
    if (retry) console.log(`➜ Needed a second try: ${titlePath.join(' › ')}`);
    const server = await startServer({
      template: samples,
      static: 'dist',
      clients: clientsOf(readSettings()),
    });
    await use(server);
    await server.close();
  },

  baseURL: ({ backEnd }, use) => use(backEnd.address),

  savesData: [true, { option: true }],

  context: async ({ context, savesData }, use) => {
    if (savesData) {
      await context.addInitScript(() =>
        // A window that the page opens may run this twice.
        Object.defineProperty(navigator, 'connection', { value: { saveData: true }, configurable: true }),
      );
    }
    await use(context);
  },

  faults: async ({ context }, use) => {
    const faults: string[] = [];
    context.on('weberror', (thrown) => faults.push(thrown.error().stack || thrown.error().message));
    context.on('console', (message) => {
      if (message.type() === 'error' && LOGGED_FAULT.test(message.text())) faults.push(message.text());
    });
    await use(faults);
    expect(faults).toEqual([]);
  },

  page: async ({ page, faults: _watched }, use) => {
    keepWatching(page);
    await use(page);
    // A request that is still under way when a test ends is no fault of the test.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  },

  signIn: ({ backEnd, context }, use) =>
    use(async (email = signIns[0]!.email) => {
      const { password } = signIns[0]!;
      return enter(context, await backEndTests.signIn(backEnd, email, password));
    }),

  signUp: ({ backEnd, context }, use) =>
    use(async (customer) => enter(context, await backEndTests.signUp(backEnd, customer))),
});

/**
 * With its last route, used up or taken back, Playwright no longer stands between page and back end, and a request that
 * is under way at that moment never ends: a page whose code was on its way does not open. So one route stays.
 */
function keepWatching(page: Page): void {
  const context = page.context();
  const addRoute = context.route.bind(context);
  let watch: Promise<unknown> | undefined;
  for (const target of [page, context]) {
    const route = target.route.bind(target);
    target.route = async (...values) => {
      await (watch ??= addRoute(/^nowhere:/, (request) => request.fallback()));
      return route(...values);
    };
  }
}

async function enter(context: BrowserContext, client: backEndTests.Client): Promise<Account> {
  const localStorage = [
    { name: 'vesk_token', value: client.token ?? '' },
    { name: 'vesk_token_type', value: 'Bearer' },
  ];
  await context.setStorageState({ cookies: [], origins: [{ origin: client.address, localStorage }] });
  const { customer_account: account } = await client.get('api/v1/customer/me');
  return Object.assign(client, { accountId: Number(account.id) });
}

export { expect };
