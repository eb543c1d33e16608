import type { BrowserContext, Page, Request } from '@playwright/test';
import { categoryNamed } from '../backend/inventory/catalogue.ts';
import { addItem } from '../backend/inventory/stock.ts';
import { addTask } from '../backend/maintenance/tasks.ts';
import { addReservation } from '../backend/outside/guests.ts';
import { proWrites, sendBill } from '../backend/outside/pros.ts';
import { addresses, type Address } from '../backend/records/address.ts';
import { Place } from '../backend/samples/place.ts';
import type { RunningServer } from '../backend/server.ts';
import type { Stored } from '../backend/store.ts';
import { INTRODUCED_PAGES } from '../src/onboarding/introduced-page.ts';
import { choose } from './support/choose.ts';
import { findPage } from './support/menu.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';
const CLEANING = 'regular_cleaning.two_and_a_half_hours';
const PERSON = { first_name: 'Iris', last_name: 'Cole', email: 'iris@example.com', password: 'first words' };

/** In every text that belongs to the manager's property, and in every one that belongs to another. */
const OWN = 'Juniper';
const FOREIGN = 'Zanzibar';
/** In cents. No sum with the bills of the other property reads as one without them. */
const BILL = { own: 4500, foreign: 7_310_000 };
const TRACE = /zanzibar|(?<![\w.-])73[1-9]\d{4}(?![\w.-])/i;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const press = (page: Page, name: string | RegExp) => button(page, name).last().click();
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true }).last();

const addProperty = (owner: Account, word: string): Promise<Stored<Address>> =>
  owner.post(`${api}/addresses`, {
    address_name: `${word} House`,
    address1: `7 ${word} Road`,
    city: 'Austin',
    add_state: 'TX',
    zip: '78701',
    country_code: 'US',
    latitude: 30.27,
    longitude: -97.74,
  });

/** A pro, a stay, jobs, a bill, a task, stock and a message, with the word in each of their names and texts. */
async function fill(
  backEnd: RunningServer,
  owner: Account,
  { id: address_id }: { id: number },
  word: string,
  amount: number,
) {
  const { accountId } = owner;
  const pro = await owner.post(`${api}/homekeepers`, {
    name: `Nell ${word}`,
    email: `nell@${word}.example.com`,
    add_to_address_homekeeper_list: { address_id, service_type_ids: [1] },
  });
  const place = new Place(backEnd, accountId, backEnd.store.get(addresses, accountId, address_id)!);
  place.book(CLEANING, 2, '10:00', [pro]);
  sendBill(backEnd, accountId, { homekeeper_id: pro.id, address_id, amount });
  addReservation(backEnd, accountId, {
    address_id,
    check_in_date: place.day(-1),
    check_out_date: place.day(2),
    source_data: { summary: `${word} Family` },
  });
  addTask(backEnd, accountId, { address_id, title: `${word} door sticks` }, { by: pro.name });
  addItem(backEnd, accountId, {
    address_id,
    category_id: categoryNamed('Toilet Paper').id,
    name: `${word} Rolls`,
    current_quantity: 2,
    min_quantity: 4,
    max_quantity: 9,
  });
  proWrites(backEnd, accountId, { homekeeper_id: pro.id, text: `The ${word} key is gone` });
}

/** Notes every answer of the back end that tells of the other property, and how many tell of the manager's own. */
function listen(context: BrowserContext) {
  const answers: Promise<{ request: string; text: string }>[] = [];
  const open = new Set<Request>();
  context.on('request', (request) => request.resourceType() === 'eventsource' || open.add(request));
  context.on('requestfailed', (request) => open.delete(request));
  context.on('requestfinished', (request) => {
    open.delete(request);
    if (!['fetch', 'xhr'].includes(request.resourceType())) return;
    const read = request.response().then((response) => response?.text() ?? '');
    const named = (text: string) => ({ request: `${request.method()} ${request.url()}`, text });
    answers.push(read.catch(() => '').then(named));
  });
  return {
    /** Until the page has what it asks for. The end of a request that a page gave up may never be told. */
    async rest(page: Page) {
      for (let quiet = 0, turns = 0; quiet < 3 && turns < 50; turns++) {
        await page.waitForTimeout(40);
        quiet = open.size ? 0 : quiet + 1;
      }
      open.clear();
    },
    async told() {
      const all = await Promise.all(answers);
      const traces = all.map(({ request, text }) => `${request}: ${TRACE.exec(text)?.[0] ?? ''}`);
      return {
        foreign: traces.filter((trace) => !trace.endsWith(': ')),
        own: new Set(all.flatMap(({ request, text }) => (text.includes(OWN) ? [request.split('?')[0]] : [])))
          .size,
      };
    },
  };
}

for (const [width, device] of [
  ['wide', {}],
  ['narrow', phone],
] as const) {
  test.describe(width, () => {
    test.use(device);

    /** The manager's own browser. They have been shown around. */
    const managersPage = test.extend<{ iris: Page }>({
      iris: async ({ browser, backEnd }, use) => {
        const context = await browser.newContext({
          ...device,
          baseURL: backEnd.address,
          reducedMotion: 'reduce',
        });
        await context.addInitScript(
          (pages) => localStorage.setItem('aboutThisPageData', pages.map((page) => `${page}:false`).join()),
          INTRODUCED_PAGES,
        );
        await use(await context.newPage());
        await context.close();
      },
    });
    const signIn = async (iris: Page) => {
      await iris.goto('/login');
      await field(iris, 'Email').fill(PERSON.email);
      await field(iris, 'Password').fill(PERSON.password);
      await field(iris, 'Password').press('Enter');
      await expect(iris.getByRole('heading', { name: `${OWN} House` })).toBeVisible();
      // Below it, the search can't be opened.
      await expect(iris.getByRole('dialog')).toBeHidden();
    };

    managersPage(
      'an owner gives a manager one group, and the manager does a day of work there',
      async ({ page, iris, signUp, backEnd }) => {
        test.slow();
        const owner = await signUp();
        const foreign = await addProperty(owner, FOREIGN);
        const own = await addProperty(owner, OWN);
        await page.goto('/users');
        await press(page, 'Add User');
        await field(page, 'First Name').fill(PERSON.first_name);
        await field(page, 'Last Name').fill(PERSON.last_name);
        await field(page, 'Email').fill(PERSON.email);
        await field(page, 'Password').fill(PERSON.password);
        await choose(page, 'User Type', 'Group Manager');
        await field(page, 'Group Name').fill('Lakeside');
        await press(page, 'Add User');
        await press(page, 'Ok');
        await press(page, /^Iris Cole/);
        await press(page, 'Lakeside');
        await press(page, 'Add Property');
        await choose(page, 'Add to Property', `${OWN} House`);
        await press(page, 'Add Property to Group');
        await expect(button(page, `Remove ${OWN} House`)).toBeVisible();
        await fill(backEnd, owner, foreign, FOREIGN, BILL.foreign);
        await fill(backEnd, owner, own, OWN, BILL.own);

        const ear = listen(iris.context());
        await signIn(iris);
        await findPage(iris, 'Schedule');
        await press(iris, new RegExp(`^Nell ${OWN}, .*, 10:00am, Scheduled$`));
        await press(iris, 'More');
        await iris.getByRole('menuitem', { name: 'Reschedule / Skip' }).click();
        await press(iris, 'Reschedule Job');
        await choose(iris, 'Job time', '2:00pm');
        await press(iris, 'Reschedule Job');
        await expect(button(iris, new RegExp(`^Nell ${OWN}, .*, 2:00pm, Scheduled$`))).toBeVisible();

        await findPage(iris, 'Messages');
        await iris
          .getByRole('list', { name: 'Conversations' })
          .getByRole('button', { name: `Nell ${OWN}` })
          .click();
        await iris.getByRole('textbox', { name: 'Send Message' }).fill('It hangs by the door.');
        await iris.keyboard.press('Enter');
        await expect(iris.getByRole('log').getByText('It hangs by the door.')).toBeVisible();

        await findPage(iris, 'Maintenance');
        await press(iris, 'Add Maintenance');
        await field(iris, 'Title').fill('Gate squeaks');
        await press(iris, 'Save');
        await expect(iris.getByRole('article', { name: 'Gate squeaks' })).toBeVisible();

        await findPage(iris, 'Checklists');
        await press(iris, 'Add Checklist');
        await press(iris, /^Standard Clean/);
        await expect(button(iris, /^Make the beds/)).toBeVisible();

        await findPage(iris, 'Restocking');
        await press(iris, 'Current #: 2');
        await field(iris, 'Current #').fill('7');
        await iris.keyboard.press('Enter');
        await expect(button(iris, 'Current #: 7')).toBeVisible();

        await findPage(iris, 'Reports');
        await expect(iris.locator('tbody').getByRole('row')).toHaveText([new RegExp(`2:00pm.*${OWN} House`)]);
        expect((await ear.told()).foreign).toEqual([]);

        const at = `filters[address_ids]=${own.id}`;
        const tasks: { title: string }[] = await owner.get(`${api}/issue-reports?${at}`);
        expect(tasks.filter(({ title }) => title === 'Gate squeaks')).toHaveLength(1);
        expect(await owner.get(`${api}/room-objects?${at}`)).toMatchObject([{ current_quantity: 7 }]);
        expect(await owner.get(`${api}/task-lists`)).toMatchObject([{ title: 'Standard Clean' }]);
      },
    );

    for (const half of [0, 1])
      managersPage(
        `no page that the search leads to tells a manager of another property, half ${half + 1}`,
        async ({ iris, signUp, backEnd }) => {
          test.slow();
          const owner = await signUp();
          const own = await addProperty(owner, OWN);
          const { id: customer_member_id } = await owner.post(`${api}/customer-members`, PERSON);
          const { id: group } = await owner.post(`${api}/account-teams`, { name: 'Lakeside' });
          const place = { customer_member_id, customer_account_team_id: group, role: 'manage' };
          await owner.post(`${api}/account-team-members`, place);
          await owner.post(`${api}/account-team-addresses/add`, {
            account_team_id: group,
            address_ids: own.id,
          });
          await fill(backEnd, owner, await addProperty(owner, FOREIGN), FOREIGN, BILL.foreign);
          await fill(backEnd, owner, own, OWN, BILL.own);

          const ear = listen(iris.context());
          await signIn(iris);
          await iris.keyboard.press('Control+k');
          const search = iris.getByRole('combobox', { name: 'Search' });
          const titles = new Set<string>();
          // Together they find every page, although a list ends after twenty.
          const pages = iris.getByRole('group', { name: 'Pages' }).getByRole('option');
          for (const letter of ['a', 'l', 'n', 'r']) {
            await search.fill(letter);
            await expect(pages).not.toHaveCount(0);
            for (const title of await pages.allInnerTexts()) titles.add(title.trim());
            await search.clear();
            await expect(pages).toHaveCount(0);
          }
          expect(titles.size).toBeGreaterThan(35);
          await search.fill(FOREIGN);
          await expect(iris.getByText('No results found')).toBeVisible();
          await iris.keyboard.press('Escape');

          for (const title of [...titles].filter((_, index) => index % 2 === half)) {
            await findPage(iris, title);
            await ear.rest(iris);
          }
          const { foreign, own: known } = await ear.told();
          expect(foreign).toEqual([]);
          expect(known).toBeGreaterThan(8);
        },
      );
  });
}
