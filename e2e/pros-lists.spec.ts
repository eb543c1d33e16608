/*
 * Drives the pages on which a customer ranks, merges, blocks, rates and limits the pros of a
 * property, and compares what the page says with what was stored. Tests that need a list of known
 * shape sign up a new account and let withPoolPros fill it over the API; the others sign in to an
 * account that already has pros. Results are read back from the page, the API, an exported file or
 * the back end's store. Some tests delay or abort requests with page.route, which has to be in
 * place before the click that sends them.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { createJob, requestJob } from '../backend/jobs/new-jobs.ts';
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { prosToAsk } from '../backend/pros/pros-to-ask.ts';
import { sharesOf } from '../backend/records/job-pro.ts';
import { addManyProperties } from './support/big-account.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
/**
 * The service type id of the lists built here; the pages show it as Pool Cleaning, and jobs book
 * it by the key pool_cleaning.one_hour.
 */
const POOL = 12;
/**
 * A fixed day far ahead, used for the requested job and for asking whose turn it is, so neither
 * depends on the day of the run.
 */
const DAY = '2040-05-07';

/**
 * The part of a stored list entry that listAt prints. Entries with the same priority form one
 * merged step, and the entry without a first_name is the place of the new pros.
 */
interface Entry {
  priority: number;
  object: { first_name?: string };
  ignore_homekeeper_availability: boolean;
}

/** "Elm Court 1" and so on, with these pool pros at all of them. */
async function withPoolPros(account: Account, names: string[], propertyCount = 2) {
  await addManyProperties(account, propertyCount);
  // Read after the properties exist. The page size is far above the 65 that the largest test
  // creates, so one answer holds them all. Its order gives the index for properties and listAt,
  // and the tests take index 0 to be Elm Court 1.
  const address_ids: number[] = (await account.get(`${API}/addresses?per_page=500`)).map(
    ({ id }: { id: number }) => id,
  );
  const pros: number[] = [];
  // One request at a time, because the order of creation becomes the order of the list: Ann, Bob,
  // Cy end up at 1, 2, 3 and the new pros at 4.
  for (const name of names) {
    const add_to_address_homekeeper_list = { address_ids, service_type_ids: [POOL] };
    const email = `${name}@example.com`;
    pros.push(
      (
        await account.post(`${API}/homekeepers`, {
          name: `${name} Pool`,
          email,
          add_to_address_homekeeper_list,
        })
      ).id,
    );
  }
  /** "1 Ann!" is Ann, first and auto-assigned. */
  const listAt = async (index: number) => {
    const list = await account.get(
      `${API}/addresses/${address_ids[index]}/homekeeper-list?service_type_id=${POOL}`,
    );
    // Numbers are printed as stored, not counted here, so a merged pair shows as one number twice:
    // "2 Bob, 2 new".
    return (list.favorited as Entry[])
      .map(
        (entry) =>
          `${entry.priority} ${entry.object.first_name ?? 'new'}${entry.ignore_homekeeper_availability ? '!' : ''}`,
      )
      .join(', ');
  };
  return { account, properties: address_ids, pros, listAt };
}

/**
 * Without the exact match, "Merge" would find "Unmerge" too, and the counts and positions below
 * would be wrong.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * Both names must match exactly, or "Pro" would also find "Property" and "Elm Court 1" would also
 * find "Elm Court 10".
 */
async function choose(page: Page, field: string, option: string) {
  await page.getByRole('combobox', { name: field, exact: true }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

/** A new account sees an example first. */
async function openMyPros(page: Page) {
  await page.goto('/my-pros');
  // Waits for the example before pressing Ok. The assertion is strict, so it needs just one of the
  // two names on the page. An account that shows no example cannot use this helper.
  await expect(page.getByText('Grace Lindqvist').or(page.getByText('Ana Ribeiro'))).toBeVisible();
  await button(page, 'Ok').click();
}

async function openPoolList(page: Page) {
  await page.goto('/pro-search-agent');
  // The service behind the number keeps Elm Court 10 and its like from matching.
  await page
    .getByRole('row', { name: /Elm Court 1 Pool Cleaning/ })
    .getByText('Pool Cleaning')
    .click();
  await page.getByRole('switch', { name: 'Edit' }).click();
  // Merge buttons belong to the edit mode, so seeing one tells that the switch has taken effect.
  // Callers start from here with Edit on.
  await expect(button(page, 'Merge').first()).toBeVisible();
}

test('quick changes on a slow connection all reach their own list', async ({ page, signUp, backEnd }) => {
  const { account, properties, pros, listAt } = await withPoolPros(await signUp(), ['Ann', 'Bob', 'Cy']);
  await openPoolList(page);
  // The earlier a save starts, the longer it takes.
  let delay = 1200;
  await page.route(/homekeeper-list$|priorities\/\d+$/, async (route) => {
    // The delay is halved before it is used, so the saves wait 600, 300, 150 and then 75 ms. If
    // they were sent side by side, a later one would overtake an earlier one and an old list could
    // be stored last.
    await new Promise((resolve) => setTimeout(resolve, (delay /= 2)));
    await route.continue();
  });

  const cards = page.locator('#approved-dd > li');
  // Both places are measured before the mouse goes down, since cards may shift during a drag. The
  // 5 pixels put the pointer inside Cy's name and then inside the top edge of the first card.
  const [from, to] = [await cards.getByText('Cy P.').boundingBox(), await cards.first().boundingBox()];
  await page.mouse.move(from!.x + 5, from!.y + 5);
  await page.mouse.down();
  // Moves in ten steps, so that the page gets a run of move events as from a real drag and not a
  // single jump.
  await page.mouse.move(from!.x + 5, to!.y + 5, { steps: 10 });
  await page.mouse.up();
  await expect(page.getByText('job requests to Cy, then Ann, then Bob')).toBeVisible();
  // The order is now Cy, Ann, Bob, new pros. The second Merge joins Ann and Bob, and each of them
  // gets an Unmerge button, hence 2. The next second Merge adds the new pros to that group, hence
  // 3.
  await button(page, 'Merge').nth(1).click();
  await expect(button(page, 'Unmerge')).toHaveCount(2);
  await button(page, 'Merge').nth(1).click();
  await expect(button(page, 'Unmerge')).toHaveCount(3);
  // The first Unmerge is Ann's. She leaves the group and goes behind it, so Bob and the new pros
  // share step 2 and Ann gets 3.
  await button(page, 'Unmerge').first().click();
  await page.getByRole('checkbox', { name: 'Auto Assign' }).first().check();
  // The property changes while saves for Elm Court 1 may still be waiting. A save that looked up
  // its property only when sent would hit Elm Court 2, whose list must stay as it was created.
  await choose(page, 'Property', 'Elm Court 2');
  await expect(page.getByText('For Elm Court 2, VESK will send job requests to Ann, then Bob')).toBeVisible();

  // Polled because the delayed saves may still be on their way. Once the first list is complete,
  // the second is read a single time.
  await expect.poll(() => listAt(0)).toBe('1 Cy!, 2 Bob, 2 new, 3 Ann');
  expect(await listAt(1)).toBe('1 Ann, 2 Bob, 3 Cy, 4 new');
  await page.goto('/job-request-workflows');
  await button(page, 'Elm Court 2').click();
  await button(page, 'Elm Court 1').click();
  await expect(page.getByText('job requests to Cy, then Bob and new pros, then Ann.')).toBeVisible();

  const { job } = requestJob(
    backEnd,
    account.accountId,
    { address_id: properties[0]!, service_type_key: 'pool_cleaning.one_hour' },
    {
      start_date_no_earlier_than: DAY,
      start_time_no_earlier_than: '09:00',
      end_date_no_later_than: DAY,
      end_time_no_later_than: '17:00',
    },
  );
  // Matching an array also compares its length, so Cy alone has a share in the job. Bob and Ann
  // stand in later steps and have none yet.
  expect(sharesOf(backEnd.store, account.accountId, job)).toMatchObject([{ homekeeper_id: pros[2] }]);
});

test('a save that fails says so and shows the stored list', async ({ page, signUp }) => {
  await withPoolPros(await signUp(), ['Ann', 'Bob']);
  await openPoolList(page);
  await page.route(/homekeeper-list$|priorities\/\d+$/, (route) => route.abort());
  await button(page, 'Merge').first().click();
  // A plain click, because check() throws when the box does not end up ticked, and here the failed
  // save may already have reset it.
  await page.getByRole('checkbox', { name: 'Auto Assign' }).first().click();
  // Two saves fail, so the message can be there twice; first() keeps the strict assertion from
  // failing on that.
  await expect(page.getByText('No connection.').first()).toBeVisible();
  await expect(page.getByText('job requests to Ann, then Bob, then new pros.')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Auto Assign' }).first()).not.toBeChecked();
});

test('criteria belong to their property, whatever a free text holds', async ({ page, signUp }) => {
  await withPoolPros(await signUp(), ['Ann']);
  await openPoolList(page);
  // openPoolList has left Edit on, so this click turns it off again.
  await page.getByRole('switch', { name: 'Edit' }).click();
  const openSettings = () => page.getByRole('dialog').getByRole('button', { name: 'Find New Pro' }).click();
  const box = (name: string) => page.getByRole('checkbox', { name, exact: true });
  await openSettings();
  await box('Licenses').check();
  // The comma and both brackets come back as spaces, which gives "pool Other spa " at the end of
  // the test. If they were kept, the word Other could be read back as a criterion of its own, so
  // its box is checked too.
  await page.getByLabel('Specify Licenses requirements').fill('pool,Other(spa)');
  await page.getByRole('radio', { name: /^Premium/ }).check();
  await button(page, 'Save Settings').click();
  // Waits for the list to return, since going to another page at once could cut off the save.
  await expect(page.getByRole('heading', { name: 'Priority List' })).toBeVisible();

  await page.goto('/vesk-find-new-pro');
  await expect(box('Licenses')).toBeChecked();
  // This tick is not saved. It makes the change of property ask first, and after Discard it must
  // show up at neither property.
  await box('Insurance').check();
  await choose(page, 'Property', 'Elm Court 2');
  await button(page, 'Discard').click();
  await expect(page.getByRole('radio', { name: /^Market Rate/ })).toBeChecked();
  await expect(box('Licenses')).not.toBeChecked();
  await expect(box('Insurance')).not.toBeChecked();
  await choose(page, 'Property', 'Elm Court 1');
  await expect(page.getByLabel('Specify Licenses requirements')).toHaveValue('pool Other spa ');
  await expect(page.getByRole('radio', { name: /^Premium/ })).toBeChecked();
  await expect(box('Other')).not.toBeChecked();
});

test('a blocked pro is asked nowhere until they are approved again', async ({ page, signUp, backEnd }) => {
  const { account, properties, pros } = await withPoolPros(await signUp(), ['Ann', 'Bob']);
  // Gives one boolean per property: whether Ann, pros[0], has a turn in any step there on DAY. It
  // asks the back end directly, so it tells who would get a request, whatever the page shows.
  const isAsked = () =>
    properties.map((address_id) =>
      prosToAsk(backEnd.store, account.accountId, { address_id, service_type_id: POOL, date: DAY })
        .flat()
        .some((turn) => turn.homekeeper_id === pros[0]),
    );
  // Books Ann herself, five days from today, so that the job still lies ahead and counts among
  // those that stay with her.
  const bookAt = (address_id: number) =>
    createJob(
      backEnd,
      account.accountId,
      { address_id, service_type_key: 'pool_cleaning.one_hour' },
      {
        date: addDays(todayAt({ timezone: 'America/Chicago' }), 5),
        time: '10:00',
        homekeeper_ids: [pros[0]!],
      },
    );
  bookAt(properties[0]!);
  await openPoolList(page);
  await button(page, 'Remove Ann').click();
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('1 booked job stays with Ann.');
  // With a single job at the property of this list, the total would add nothing, so the question
  // leaves it out.
  await expect(question).not.toContainText('At all properties');
  await button(page, 'Go Back').click();
  // Booked in the back end while the page stays open. The reopened question has to count again:
  // still one job here, but two at all properties.
  bookAt(properties[1]!);
  await button(page, 'Remove Ann').click();
  await expect(question).toContainText('At all properties, 2 booked jobs stay with Ann.');
  await button(page, 'Block Pro From All Properties').click();
  await expect(page.getByText('Pro removed from list')).toBeVisible();
  await expect(page.getByText('job requests to Bob, then new pros.')).toBeVisible();
  // The pro was removed in the list of Elm Court 1, yet the block must hold at Elm Court 2 as
  // well. Approving below has to bring back both.
  expect(isAsked()).toEqual([false, false]);

  await page.goto(`/my-pro/${pros[0]}`);
  await button(page, 'Approve & Unblock').click();
  await button(page, 'Approve & Unblock Ann').click();
  await expect(page.getByText('Pro unblocked successfully')).toBeVisible();
  expect(isAsked()).toEqual([true, true]);
});

test('a rate reaches the ticked rows only, or all that match', async ({ page, signUp }) => {
  // 65 properties with two pros each make 130 rows, which also fit into the 200 that rows() asks
  // for.
  const { account } = await withPoolPros(await signUp(), ['Ann', 'Bob'], 65);
  const rows = (): Promise<{ price: number | null; auto_pay_limit: number | null }[]> =>
    account.get(`${API}/team-address-services?per_page=200`);
  const tick = (row: number) =>
    page.getByRole('checkbox', { name: `Select row ${row}`, exact: true }).check();
  await page.goto('/pro-settings');
  // Hidden by the filter, this row is not chosen any more.
  await tick(1);
  await choose(page, 'Pro', 'Bob P.');
  await page.keyboard.press('Escape');
  await expect(button(page, 'Ann P.')).toHaveCount(0);
  await expect(button(page, 'Bob P.').first()).toBeVisible();
  // The wait starts before the click, or a quick download could be missed.
  const download = page.waitForEvent('download');
  await button(page, 'Export CSV').click();
  const file = readFileSync(await (await download).path(), 'utf8');
  // Takes the start of each line with an empty first column and one of the two pros. The result
  // must be 65 times Bob, so the export follows the filter and holds no row of Ann.
  expect(file.match(/^,(Ann|Bob) P\./gm)).toEqual(Array(65).fill(',Bob P.'));
  await tick(1);
  await tick(3);
  await page.getByLabel('Edit Default Rate').fill('45.50');
  // Two rows are updated and not three, because the row ticked before the filter was set has
  // dropped out.
  await button(page, 'Update Selected').click();
  await expect(page.getByText('Success! 2 services updated.')).toBeVisible();
  await expect(page.getByRole('cell', { name: '$45.5' })).toHaveCount(2);
  // Prices are stored in cents, so 45.50 becomes 4550. A null price turns into an empty array,
  // which flatMap drops; two values are left, so no other row was touched.
  expect((await rows()).flatMap(({ price }) => price ?? [])).toEqual([4550, 4550]);

  await page.reload();
  await page.getByLabel('Edit Service Name for Pro').fill('Pool care');
  await page.getByLabel('Edit Autopay Limit').fill('80');
  await expect(button(page, 'Ann P.').first()).toBeVisible();
  // The reload has cleared the filter and the ticks. With no row chosen, the button asks before it
  // updates all 130.
  await button(page, 'Update Selected').click();
  await expect(page.getByText('This will update 130 rows.')).toBeVisible();
  await button(page, 'Update All That Match Filters').click();
  await expect(page.getByText('Success! 130 services updated.')).toBeVisible();
  expect((await rows()).filter((row) => row.auto_pay_limit === 8000)).toHaveLength(130);
});

test('after a failure, a second press adds a pro to the remaining properties only', async ({
  page,
  signUp,
}) => {
  const { properties } = await withPoolPros(await signUp(), ['Ann'], 6);
  await openMyPros(page);
  await page.getByText('Ann Pool').click();
  await button(page, 'Assigned to 6 Properties').click();
  const laundry = page.getByRole('region', { name: 'Laundry' });
  await laundry.getByRole('button', { name: 'Add' }).click();
  // Fails one request for the fifth property and then lets the same address through, so the second
  // press can succeed.
  await page.route(`**/${properties[4]}/homekeeper-list/add-homekeepers`, (route) => route.abort(), {
    times: 1,
  });
  await button(page, 'Add to 6 Properties').click();
  await expect(page.getByText('Failed to add to properties.')).toBeVisible();
  await expect(laundry.getByRole('button', { name: 'Remove' })).toHaveCount(5);
  // The button counts what is left, 1 of 6, while the message afterwards counts all 6 that now
  // have the pro.
  await button(page, 'Add to 1 Properties').click();
  await expect(page.getByText('Added Ann Pool to 6 properties for Laundry')).toBeVisible();
  await expect(laundry.getByRole('button', { name: 'Remove' })).toHaveCount(6);
});

test('a job limit is saved when its page closes, and lifted at once', async ({ page, signUp }) => {
  await withPoolPros(await signUp(), ['Ann']);
  const sent: unknown[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('team-settings')) sent.push(request.postDataJSON().value);
  });
  const openSettings = async () => {
    await page.getByRole('dialog').getByRole('button', { name: 'More' }).click();
    await page.getByRole('menuitem', { name: 'Settings' }).click();
  };
  await openMyPros(page);
  await page.getByText('Ann Pool').click();
  await openSettings();
  await page.getByLabel('Limit Max Jobs Per Day').check();
  await page.getByRole('textbox', { name: 'Max Jobs Per Day' }).fill('3');
  // Filling in the number is not what saves it; leaving the settings does.
  await page.getByRole('dialog').getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page.getByText('Max jobs settings updated successfully')).toBeVisible();
  await openSettings();
  await expect(page.getByRole('textbox', { name: 'Max Jobs Per Day' })).toHaveValue('3');
  await page.getByLabel('Limit Max Jobs Per Day').uncheck();
  // The last two values sent are the limit of 3 from closing the page and -1, which stands for no
  // limit. Unticking sends at once but the test waits for no message, hence the poll.
  await expect.poll(() => sent.slice(-2)).toEqual([3, -1]);
});

test('a gender preference that is unticked and ticked again has not changed', async ({ page, signIn }) => {
  const account = await signIn();
  await account.put(`${API}/settings`, { homekeeper_preferences: { gender: 'female' } });
  await page.goto('/vesk-find-new-pro');
  // Ticking the box again must bring back the stored choice, not an empty or a default one.
  await page.getByRole('checkbox', { name: 'Gender Preference' }).uncheck();
  await page.getByRole('checkbox', { name: 'Gender Preference' }).check();
  await expect(page.getByRole('combobox', { name: 'Preferred Gender' })).toContainText('Female Only');
});

test("a pro's page hands its pro to a booking and to the billing history", async ({ page, signIn }) => {
  await signIn();
  await page.goto('/my-pros');
  await page.getByText('Tom Brandt').click();
  await button(page, 'Add Job').click();
  await expect(page.getByRole('combobox', { name: 'Pro', exact: true })).toContainText('Tom Brandt');
  await expect(page.getByRole('combobox', { name: 'Service Type' })).toContainText('Handyman');
  // Back has to lead to the pro's page again, because the Billing History button is pressed there.
  await button(page, 'Back').click();
  await button(page, 'Billing History').click();
  await expect(page.getByText("This is Tom Brandt's billing history with you.")).toBeVisible();
});

test('the file of pros names their properties and services', async ({ page, signUp }) => {
  await withPoolPros(await signUp(), ['Ann']);
  await openMyPros(page);
  await expect(page.getByText('Ann Pool')).toBeVisible();
  const download = page.waitForEvent('download');
  await button(page, 'Export CSV').click();
  // The property names share one field, which is quoted because of the comma between them.
  expect(readFileSync(await (await download).path(), 'utf8')).toContain(
    'Ann Pool,"Elm Court 1, Elm Court 2",Pool Cleaning',
  );
});

test('vendor compliance is asked for once', async ({ page, signIn }) => {
  await signIn();
  // The order matters: the first round makes the request and the second finds it made. Both begin
  // by pressing without a choice, which must send nothing.
  for (const result of ['Feature Requested', 'Feature Already Requested']) {
    await page.goto('/vendor-compliance');
    await button(page, 'Request Access').click();
    await expect(page.getByText('Please select an option')).toBeVisible();
    await page.getByLabel('Licenses').check();
    await button(page, 'Request Access').click();
    await expect(page.getByRole('heading', { name: result })).toBeVisible();
  }
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the filter of the pros outlives a look at one of them', async ({ page, signIn }) => {
    await signIn();
    await page.goto('/my-pros');
    await button(page, 'Filter').click();
    await button(page, 'Toggle Services').click();
    await page.getByRole('checkbox', { name: 'Laundry' }).check();
    await page.keyboard.press('Escape');
    await expect(button(page, 'Rosa Delgado')).toBeHidden();
    await button(page, 'Jamal Carter').click();
    await expect(button(page, 'Add Job')).toBeVisible();
    await button(page, 'Back').click();
    // This button exists only while the filter is set, so pressing it shows that the filter
    // survived the visit to Jamal Carter. Rosa Delgado then comes back.
    await button(page, 'Remove filter Laundry').click();
    await expect(button(page, 'Rosa Delgado')).toBeVisible();
  });
});
