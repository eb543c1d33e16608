import { type BrowserContext, test as base, expect } from '@playwright/test';
import { signIns } from '../../backend/samples/samples.ts';
import { startServer, type RunningServer } from '../../backend/server.ts';
import * as backEndTests from '../../backend/tests/client.ts';
import { clientsOf, readSettings } from '../../scripts/settings.ts';

type Client = backEndTests.Client;

interface Fixtures {
  /** Signs the browser in to a sample account (the rental one). Returns the way to its data past the screen. */
  signIn: (email?: string) => Promise<Client>;
  /** Signs the browser in to an account of the test's own, for what would get into the way of other tests. */
  signUp: (customer?: object) => Promise<Client>;
}

interface WorkerFixtures {
  /** The application with its back end and sample data, in memory. The tests of one worker share it. */
  backEnd: RunningServer;
}

/** A phone, for `test.use(phone)`. */
export const phone = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true };

export const test = base.extend<Fixtures, WorkerFixtures>({
  backEnd: [
    async ({}, use) => {
      const server = await startServer({
        samples: true,
        static: 'dist',
        clients: clientsOf(readSettings()),
      });
      await use(server);
      await server.close();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ backEnd }, use) => use(backEnd.address),

  /** An error that nobody caught fails the test, whatever else it looks at. */
  page: async ({ page }, use) => {
    const errors: Error[] = [];
    page.on('pageerror', (error) => errors.push(error));
    await use(page);
    // A request that is still under way when a test ends is no fault of the test.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    expect(errors).toEqual([]);
  },

  signIn: ({ backEnd, context }, use) =>
    use(async (email = signIns[0]!.email) => {
      const { password } = signIns.find((sample) => sample.email === email)!;
      return keepToken(context, await backEndTests.signIn(backEnd, email, password));
    }),

  signUp: ({ backEnd, context }, use) =>
    use(async (customer) => keepToken(context, await backEndTests.signUp(backEnd, customer))),
});

async function keepToken(context: BrowserContext, client: Client): Promise<Client> {
  const localStorage = [
    { name: 'vesk_token', value: client.token ?? '' },
    { name: 'vesk_token_type', value: 'Bearer' },
  ];
  await context.setStorageState({ cookies: [], origins: [{ origin: client.address, localStorage }] });
  return client;
}

export { expect };
