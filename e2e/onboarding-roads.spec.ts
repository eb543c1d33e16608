/*
 * Takes a new host through the getting-started goals in a browser, once in a wide window and once
 * with the phone settings. GOALS maps each goal and step to the heading its page must show and to
 * a function that finishes the step there. One test follows the adding of pros closely, with a
 * failed marking in between, and reads the result back through the account. The other runs the
 * whole table in its order on one account. A finishing function has to end where the goals are
 * shown, because the next step is opened from there.
 */
import type { Page } from '@playwright/test';
import { choose } from './support/choose.ts';
import { failOnce } from './support/failing-requests.ts';
import { importProperties, openGoals, openStep } from './support/getting-started.ts';
import { enterPro, proCard } from './support/new-pros.ts';
import { expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const NEW_HOST = 'new.host@example.com';
const POOL = 12;

/**
 * Playwright applies `exact` to strings and ignores it for regular expressions, so /^Start with
 * Template/ still finds a button whose name goes on after these words.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const press = (page: Page, name: string | RegExp) => button(page, name).click();

/** For pages of other areas, which do not wait until the step is marked. */
const finishElsewhere = (page: Page, finish: Promise<unknown>) =>
  Promise.all([page.waitForResponse(/mark-as-done$/), finish]);

/**
 * The name serves twice: as the heading that the step's page must show and as the accessible name
 * of the switch which finishes the step. An agent whose switch is labelled differently needs its
 * own entry in GOALS.
 */
const agent = (name: string): Step => [
  name,
  async (page) => {
    const answer = page.getByLabel('Send Message');
    await answer.fill('Ask me first.');
    await answer.press('Enter');
    await press(page, 'Generate Initial Configuration');
    await press(page, 'Apply Configuration');
    await expect(page.getByText('Turn it on to finish this step.')).toBeVisible();
    // The click starts before finishElsewhere begins to wait, but both happen in the same turn of
    // the event loop, so the response cannot slip past. Going back before it arrived could show
    // the step as still open.
    await finishElsewhere(page, page.getByRole('switch', { name }).click());
    await press(page, 'Back');
  },
];

/** The title of the page that it opens, and what finishes it there. */
type Step = [title: string | RegExp, finish: (page: Page) => Promise<unknown>];

/** By the titles of the goals and their steps. */
const GOALS: Record<string, Record<string, Step>> = {
  'Automate Scheduling': {
    'Add pros': [
      'Add Properties',
      async (page) => {
        // The step opens on the properties, hence its title. The form for the pros follows once
        // the file is imported, so this order is fixed.
        await importProperties(page, 'Home');
        await enterPro(page, 1, 'Dana Reyes', { phone: '5125550123' });
        await press(page, 'Add Pros');
      },
    ],
    Integrate: [
      'Integrate',
      async (page) => {
        await press(page, 'Skip and view all integrations');
        // Waiting for the new address lets the navigation end before openGoals starts another one.
        await expect(page).toHaveURL('/integrations/all');
        await openGoals(page);
      },
    ],
    'Automatic scheduling settings': [
      'Auto-Schedule',
      async (page) => {
        // The marking is awaited before the page is left, since leaving could cut off a request
        // that is still under way.
        await finishElsewhere(page, press(page, 'Save Settings'));
        await openGoals(page);
      },
    ],
    'Add access notes': [
      'Access Notes',
      async (page) => {
        await page.getByLabel('How do they access the property?').fill('Code 4711');
        await press(page, 'Save');
      },
    ],
    'Set up find new pros': [
      'Find New Pros',
      async (page) => {
        await page.getByRole('switch', { name: 'Find New Pros' }).check();
        await press(page, 'Save Settings');
      },
    ],
    'Set up scheduling agent': agent('Schedule Agent'),
  },
  'Automate Job Quality Checks': {
    'Create checklists': [
      'Checklists',
      async (page) => {
        await press(page, /^Start with Template/);
        await press(page, /^Rental Turnover/);
      },
    ],
    'Set up checklist agent': agent('Job Quality Agent'),
  },
  'Automate Pro Messaging': {
    'Add smart number (recommended)': [
      'Add Smart Number',
      async (page) => {
        await page.getByRole('switch', { name: 'Pro Smart Number' }).check();
        await press(page, 'Save');
      },
    ],
    'Set up messaging agent': agent('Messages Agent'),
    'Automate Messages': [
      'Message Automation',
      async (page) => {
        await page.getByRole('radio', { name: /^High/ }).check();
        await press(page, 'Save Settings');
      },
    ],
  },
  'Automate Restocking': {
    'Add inventory': [/^(Add Inventory|Restocking)$/, (page) => press(page, 'Save Items')],
    'Set up restocking agent': agent('Restocking Agent'),
  },
  'Automate Maintenance Triage': { 'Set up triage agent': agent('Triage Agent') },
  'Automate Regular Maintenance': {
    'Add assets': [
      'Add Assets',
      async (page) => {
        await press(page, /^Start With Popular Items/);
        await press(page, 'Save Items');
      },
    ],
    'Add recurring maintenance': [
      'Maintenance',
      async (page) => {
        // The form has another address than the page that the step opens. Saving it there must
        // still mark the step, which is what finishElsewhere waits for below.
        await page.goto('/recurring-task');
        await page.getByLabel('Title').fill('Descale');
        await page.getByLabel('Due Next', { exact: true }).click();
        await press(page, 'Next month');
        // The first day offered after paging on by a month is taken, so that no date is written
        // down that would be past one day.
        await page.getByRole('gridcell').getByRole('button').first().click();
        await choose(page, 'Recur every', '6');
        await choose(page, 'Timeframe', 'Month(s)');
        await finishElsewhere(page, press(page, 'Add Recurring Maintenance'));
        await openGoals(page);
      },
    ],
  },
  'Automate Bills': { 'Set up billing agent': agent('Bill Agent') },
  'Automate Upsells': { 'Set up upsell agent': agent('Upsells Agent') },
  'Notify Pros of Change': {
    'Notify pros of change': ['Notify Pros', (page) => press(page, 'Send SMS to Pros')],
  },
};

// Both tests are declared once per device. The empty object leaves the configured browser settings
// as they are.
for (const [width, device] of [
  ['a wide window', {}],
  ['a phone', phone],
] as const) {
  test.describe(`on ${width}`, () => {
    test.use(device);

    test('a new host adds pros by way of a file of properties, once, although the step is marked at the second press only', async ({
      page,
      signIn,
    }) => {
      const account = await signIn(NEW_HOST);
      await openGoals(page);
      await openStep(page, 'Automate Scheduling', 'Add pros');
      await importProperties(page, 'Home', 'Cabin', 'Loft');
      // Pressing with an untouched card must be refused with both messages. An untouched card
      // beside filled ones is treated differently further down.
      await press(page, 'Add Pros');
      await expect(page.getByText('Please add more information about your pros.')).toBeVisible();
      await expect(page.getByText('Please enter a name.')).toBeVisible();

      // Dana's choice of properties is left alone, which stands for all three of them in the
      // result below.
      await enterPro(page, 1, 'Dana Reyes', { email: 'dana@example.com' });
      await press(page, '+ Add Another Pro');
      await enterPro(page, 2, 'Bo Park', { phone: '5125550123' });
      const places = proCard(page, 2);
      await places.getByRole('radio', { name: 'Select Properties' }).check();
      // "Select Properties" without a selected property is refused, rather than taken as all or
      // none.
      await press(page, 'Add Pros');
      await expect(page.getByText('Please select at least one property.')).toBeVisible();
      await places.getByRole('combobox', { name: 'Select Properties' }).click();
      await page.getByRole('option', { name: 'Cabin' }).click();
      await page.keyboard.press('Escape');
      // This third card stays empty. The account holds exactly two pros at the end, so an empty
      // card is passed over when others are filled.
      await press(page, '+ Add Another Pro');

      // Only the marking fails, which comes after the pros are saved. The disabled name shows that
      // the card is already stored, and the second press has to mark the step without adding the
      // pros again.
      await failOnce(page, `${API}/user-goal-steps/*/mark-as-done`, 'POST');
      await press(page, 'Add Pros');
      await expect(page.getByText('Out of order.')).toBeVisible();
      await expect(proCard(page, 1).getByLabel('Pro Name')).toBeDisabled();
      await press(page, 'Add Pros');
      await expect(page.getByText('Pros added successfully')).toBeVisible();
      // GOALS has 19 steps and one is done: 1 / 19 is 5.3 %, which agrees with the 5 % shown.
      await expect(page.getByRole('heading', { name: '5% Automated', exact: true })).toBeVisible();

      const properties: { id: number }[] = await account.get(`${API}/addresses`);
      // For arrays toMatchObject compares length and order too, so a property imported twice would
      // fail here.
      expect(properties).toMatchObject(['Home', 'Cabin', 'Loft'].map((address_name) => ({ address_name })));
      const at = ({ id }: { id: number }) => ({ address_id: id, service_type_id: POOL });
      // Dana gets one entry for each of the three properties, Bo only that of Cabin, which is
      // properties[1]. His number was typed as 5125550123 and comes back with +1 in front. A pro
      // saved twice would make the list longer than two.
      expect(await account.get(`${API}/homekeepers?includes=address_homekeeper_priorities`)).toMatchObject([
        { name: 'Dana Reyes', address_homekeeper_priorities: properties.map(at) },
        { name: 'Bo Park', phone: '+15125550123', address_homekeeper_priorities: [at(properties[1]!)] },
      ]);
    });

    test('every step of the goals opens its page, and all of them together are 100 %', async ({
      page,
      signIn,
    }) => {
      // Triples the time limit, as 19 steps run one after the other in a single test.
      test.slow();
      await signIn(NEW_HOST);
      await openGoals(page);
      // Object.entries keeps the order in which the table is written. The steps share one account,
      // so later ones find what earlier ones left, such as the property imported under "Add pros".
      for (const [goal, steps] of Object.entries(GOALS)) {
        for (const [step, [title, finish]] of Object.entries(steps)) {
          await openStep(page, goal, step);
          await expect(page.getByRole('heading', { level: 1, name: title, exact: true })).toBeVisible();
          await finish(page);
          // The goal's button proves that the goals are shown again before the next openStep. Its
          // name must go on after the title, hence the space in the pattern.
          await expect(button(page, new RegExp(`^${goal} `))).toBeVisible();
        }
      }
      await expect(page.getByRole('heading', { name: '100% Automated' })).toBeVisible();
    });
  });
}
