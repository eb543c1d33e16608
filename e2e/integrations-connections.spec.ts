/*
 * Connects calendars, rental systems and locks through the pages of the application and checks
 * what the account holds afterwards. The tests reach past the browser: they publish feeds, issue
 * sign-in codes and place records in the back end's store directly, then read the result through
 * the account's API or from that store. Failures are staged by answering chosen requests with one
 * fixed refusal. A route or a wait has to be set up before the press that causes the request, and
 * the routes are lifted again where a second try has to succeed.
 */
import type { Page } from '@playwright/test';
import { addDays, todayAt } from '../backend/jobs/times.ts';
import { calendarText, publishFeed } from '../backend/outside/calendar-feeds.ts';
import { issueCode } from '../backend/outside/partner-sign-in.ts';
import { saveAutoSchedule } from '../backend/records/auto-schedule.ts';
import { isCancelled, jobs } from '../backend/records/job.ts';
import { addRentalSystem } from '../backend/stays/sources.ts';
import { choose } from './support/choose.ts';
import { press } from './support/paying.ts';
import { pressUntil } from './support/press-until.ts';
import { expect, phone, test } from './support/test.ts';

const API = 'api/v1/customer';
const SOURCES = `${API}/guest-reservation-sources`;
const HOUSE = { address1: '1 Elm Street', city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };
const REFUSAL = { status: 422, json: { error: { message: 'That did not work.' } } };

/**
 * Matches buttons whose name begins with the given one, since a card carries more text after its
 * title. The name becomes part of a pattern, so it must hold no characters with a special meaning
 * there.
 */
const card = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}\\b`) });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

async function openForm(page: Page, vendor: string): Promise<void> {
  await page.goto('/integrations/all');
  await page.locator('app-catalogue-entry').getByText(vendor, { exact: true }).click();
  await expect(heading(page, 'How do you want to integrate?')).toBeVisible();
}

test('a feed brings stays and cleanings, and syncs leave each of them once', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  const { id: address_id } = await account.post(`${API}/addresses`, HOUSE);
  // Switched on directly in the store, so that a stay leads to a cleaning without a detour through
  // the settings.
  saveAutoSchedule(backEnd.store, account.accountId, { address_id, automatic_booking_enabled: true });
  // Counts days from today in the time zone of the house, not in that of the machine running the
  // test.
  const day = (days: number) => addDays(todayAt({ timezone: 'America/Chicago' }), days);
  const stay = (uid: string, from: number, to: number) => ({
    uid,
    check_in_date: day(from),
    check_out_date: day(to),
  });
  // Leaves out cancelled jobs, so a cleaning that was called off counts as gone.
  const cleanings = () =>
    backEnd.store
      .list(jobs, account.accountId)
      .filter((job) => !isCancelled(job))
      .map(({ date }) => date);
  const sync = async () => {
    // The wait starts before the press, or a quick answer could be missed. It is awaited so that
    // the next feed is not published while a sync is still reading the old one.
    const answer = page.waitForResponse(/start-sync/);
    await press(page, 'Sync Reservation Data');
    await answer;
  };

  await openForm(page, 'Airbnb');
  await press(page, 'Add Integration');
  await expect(page.getByText('Please enter a valid url')).toBeVisible();
  // The link is valid but what it leads to is no calendar, so the refusal now comes from the sync
  // and not from the check of the field.
  await page.getByLabel('iCal link').fill(publishFeed(backEnd, 'elm', 'No calendar'));
  await press(page, 'Add Integration');
  await expect(page.locator('form').getByText('There was an issue syncing')).toBeVisible();
  // Published under the same name, so the link already in the form now leads to a proper calendar.
  publishFeed(backEnd, 'elm', [stay('a', 3, 5), stay('b', 8, 10)]);
  await press(page, 'Add Integration');
  await expect(heading(page, 'Integration Added')).toBeVisible();
  await expect(page.getByText('Sync Success!')).toBeVisible();
  // Cleanings fall on the days of check-out: the stays from 3 to 5 and from 8 to 10 give days 5
  // and 10.
  expect(cleanings()).toEqual([day(5), day(10)]);
  await page.goto('/active-integrations');

  // Stay "a" now ends a day later and "b" is missing. The cleaning of day 5 moves to day 6, that
  // of day 10 goes, and the second sync must not add anything.
  publishFeed(backEnd, 'elm', [stay('a', 3, 6)]);
  await sync();
  await sync();
  // A calendar without stays that lacks its last nine characters. Taken for a complete one, it
  // would cancel the stay that is left, so the sync has to report it and change nothing.
  publishFeed(backEnd, 'elm', calendarText([]).slice(0, -9));
  await sync();
  await expect(page.getByText('The feed is cut off.')).toBeVisible();
  expect(cleanings()).toEqual([day(6)]);
  expect(await account.get(`${API}/guest-reservations?state=active`)).toHaveLength(1);

  await page.goto('/schedule-list');
  await expect(page.getByRole('button', { name: /Reservation$/ })).toHaveCount(1);
  await expect(card(page, '4 Hour Cleaning')).toHaveCount(1);
});

test("a rental system is connected on the vendor's page, once, and a stranger's link asks first", async ({
  page,
  context,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  await openForm(page, 'Hospitable');
  // The vendor's page opens in a tab of its own. Waiting for it begins before the press that opens
  // it.
  const opened = context.waitForEvent('page');
  await press(page, 'Add Integration');
  await expect(heading(page, 'Adding Hospitable Integration')).toBeVisible();

  const tab = await opened;
  // Keeps the request with which the vendor sends people back, so that its address with the code
  // can be opened a second time below.
  const returned = tab.waitForRequest(/integrationType=hospitable.*&code=/);
  await press(tab, 'Allow');
  await expect(heading(tab, 'Hospitable Integration Syncing')).toBeVisible();
  // The address may still carry the code. Loading it again must neither fail nor add a second
  // source.
  await tab.reload();
  await expect(heading(tab, 'Hospitable Integration Syncing')).toBeVisible();
  // Without a property before, there is more to set up.
  await press(tab, 'Ok');
  await expect(tab).toHaveURL(/getting-started$/);
  // The first page looks for the new connection when its window gets the focus back. The event is
  // sent by hand, as nobody switches tabs here.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await expect(page.getByText('syncing reservations from 3 properties')).toBeVisible();
  await press(page, 'Ok');
  await expect(page).toHaveURL(/getting-started$/);

  // Opened once more, the used address no longer connects by itself. It asks first, and agreeing
  // leads to the message that the integration is there already.
  await tab.goto((await returned).url());
  await press(tab, 'Add Integration');
  await expect(tab.getByText(/already .*\. Please contact the concierge/)).toBeVisible();

  // The code is valid, but the state does not come from a sign-in begun here, as with a link sent
  // by somebody else. The page has to ask before it connects anything.
  await tab.goto(`/authorization/ownerrez?state=foreign&code=${issueCode(backEnd.store, 'OwnerRez')}`);
  await expect(heading(tab, 'Add OwnerRez Integration?')).toBeVisible();
  await press(tab, 'Cancel');
  await expect(tab).toHaveURL(/integrations\/all$/);
  // One source in spite of the reload, the second use and the cancelled link, and the three
  // properties came in only once.
  expect(await account.get(SOURCES)).toHaveLength(1);
  expect(await account.get(`${API}/addresses`)).toHaveLength(3);
});

test('people who come back from a vendor without a sign-in, a code or a known vendor read what is wrong, and nothing is sent', async ({
  page,
  signUp,
}) => {
  const writes: string[] = [];
  // Listens to both tries, with and without a sign-in, and notes only the requests that would
  // create something.
  page.on(
    'request',
    (request) =>
      request.method() === 'POST' && /sources|integrations/.test(request.url()) && writes.push(request.url()),
  );
  await page.goto('/authorization/smoobu?code=abc');
  await expect(page.getByText('unable to complete adding the integration with Smoobu.')).toBeVisible();
  // An open page would notice the sign-in and reload itself.
  await page.goto('about:blank');
  await signUp();
  // The vendor sends an error in place of a code when people decline there.
  await page.goto('/?integrationType=remotelock&error=access_denied');
  await expect(page.getByText('The sign-in at RemoteLock was not completed.')).toBeVisible();
  // Plain objects inherit a property called "constructor", so looking the vendor up by name
  // without care would find something. It has to count as unknown.
  await page.goto('/authorization/constructor?code=abc');
  await expect(page.getByText('This integration is not known.')).toBeVisible();
  expect(writes).toEqual([]);
});

test('if a step after adding the source fails, the next press adds no second source', async ({
  page,
  signUp,
}) => {
  const account = await signUp();
  // The refusal stands below the button, and so below the edge.
  await page.setViewportSize({ width: 1280, height: 480 });
  await page.goto('/direct-integration-options');
  // The search ignores case and also looks inside words: "AWAY" finds Hostaway.
  await page.getByRole('searchbox').fill('AWAY');
  await expect(page.locator('app-catalogue-entry')).toHaveCount(1);
  await card(page, 'Hostaway').click();
  await page.getByLabel('Account ID').fill('77');
  await page.getByLabel('API Key', { exact: true }).fill('secret');
  await page.getByLabel('Phone', { exact: true }).fill('6195550142');

  const added = page.waitForRequest(
    (request) => request.method() === 'POST' && request.url().endsWith(SOURCES),
  );
  // Adding the source goes through, and the request for the addresses that comes with it is
  // refused. The form thus stops halfway, with the source already stored.
  await page.route(`**/${API}/addresses?*`, (route) => route.fulfill(REFUSAL));
  await press(page, 'Add Integration');
  await expect(page.locator('form').getByText('That did not work.')).toBeInViewport();
  // The phone number does not go along with the credentials. It is saved in the settings, as
  // checked further down.
  expect((await added).postDataJSON().data).toEqual({ client_id: '77', client_secret: 'secret' });
  await page.unrouteAll();
  // The second press has to carry on after the step that worked. Starting over would leave two
  // sources.
  await press(page, 'Add Integration');

  await expect(page.getByText(/in the "Schedule" section\.\s*$/)).toBeVisible();
  expect(await account.get(SOURCES)).toHaveLength(1);
  expect((await account.get(`${API}/settings`)).profile.phone).toBe('+16195550142');
  await press(page, 'Ok');
  await expect(page).toHaveURL(/getting-started$/);
});

test('the catalogue narrows down, and the form follows the chosen way', async ({ page, signUp }) => {
  const account = await signUp();
  await page.goto('/integrations/all');
  const featured = page.getByRole('region', { name: 'Featured' });
  const others = page.getByRole('region', { name: 'All Integrations' }).getByRole('button');
  await page.getByLabel('Show Discounts').check();
  await press(page, 'Upsells');
  // The category and the discounts apply together and leave one entry here, and none among the
  // featured ones.
  await expect(others).toHaveText([/Welcome Crate/]);
  await expect(featured).toContainText('No results');
  await page.getByRole('searchbox').fill('owner');
  // The search brings up a featured entry although the choices made before had left none there.
  await expect(featured.getByRole('button')).toHaveText([/OwnerRez/]);
  await expect(featured).not.toContainText('No results');

  await page.getByRole('searchbox').fill('');
  await openForm(page, 'Hostaway');
  await page.getByRole('radio', { name: 'iCal' }).check();
  await expect(page.getByRole('button', { name: 'Add Integration', exact: true })).toBeDisabled();
  await page.getByRole('radio', { name: 'Concierge' }).check();
  await page.getByLabel('Username').fill('ada');
  await page.getByLabel('Password', { exact: true }).fill('secret');
  await press(page, 'Add Integration');
  await expect(heading(page, 'Concierge Integration Syncing')).toBeVisible();
  // Matching against a list also compares its length, so there is exactly this one source.
  expect(await account.get(SOURCES)).toMatchObject([
    { guest_reservation_source_type: { format: 'concierge_integration' } },
  ]);
});

test('a mapping changed just before leaving is saved and fills the stay', async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  addRentalSystem(backEnd, account.accountId, 'Harborkeep', {});
  await account.post(`${API}/custom-fields`, {
    field_name: 'Lead Guest',
    field_type: 'string',
    is_visible_to_homekeeper: false,
    model_type: 'GuestReservation',
  });
  await page.goto('/integrations/all');
  await press(page, 'Sync Settings');

  const isVisible = page.getByRole('group', { name: 'Lead Guest' }).getByRole('checkbox');
  // Refuses the changes to the custom field alone. The box has to go back to unticked, as nothing
  // was stored.
  await page.route('**/custom-fields/*', (route) => route.fulfill(REFUSAL));
  await isVisible.click();
  await expect(page.getByText('That did not work.')).toBeVisible();
  await expect(isVisible).not.toBeChecked();
  await expect(page.getByText('Saved & Synced Successfully')).toBeVisible();

  await choose(page, 'Lead Guest', 'guest_name (e.g. Ines Duarte)');
  // Leaves right after the choice without waiting for a sign of saving, so a save that is still
  // due must not be lost.
  await page.goBack();
  // The save and the filling of the stays go on after the page is left, so the API is asked
  // repeatedly until the name arrives.
  await expect
    .poll(async () => JSON.stringify(await account.get(`${API}/guest-reservations`)))
    .toContain('Ines Duarte');
});

test('a paused feed is mended at its own property, and a template becomes a workflow', async ({
  page,
  signIn,
  backEnd,
}) => {
  await signIn();
  await page.goto('/integrations/all');
  await page.getByRole('button', { name: /^Vrbo.*issue syncing/ }).click();
  // The form opens with the property of the paused feed already chosen. It has to be so again
  // after the refusal, or the second press would lack it.
  await expect(page.getByRole('combobox', { name: 'Property' })).toContainText('Rainey Street Condo');
  await page.getByLabel('iCal link', { exact: true }).fill(publishFeed(backEnd, 'condo', []));
  await page.route(`**/${API}/addresses?*`, (route) => route.fulfill(REFUSAL));
  await press(page, 'Update Integration');
  await expect(heading(page, 'Active Vrbo Integrations')).toBeVisible();
  await expect(page.locator('form').getByText('That did not work.')).toBeVisible();
  await expect(page.getByRole('combobox', { name: 'Property' })).toContainText('Rainey Street Condo');
  await page.unrouteAll();
  await press(page, 'Update Integration');
  await expect(heading(page, 'Rainey Street Condo')).toBeVisible();
  await page.goto('/integrations/all');
  // Shows that the catalogue is drawn. Before that, the entry with the issue would be hidden in
  // any case.
  await expect(card(page, 'Active Integrations')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Vrbo.*issue syncing/ })).toBeHidden();

  await card(page, 'Active Integrations').click();
  await press(page, 'Airbnb: Welcome the Guest');
  await press(page, 'Add Workflow');
  const isRunning = page.getByRole('switch', { name: 'Airbnb: Welcome the Guest' });
  // Adding the template leaves one entry of this name, and the new workflow does not run until it
  // is switched on.
  await expect(page.getByRole('button', { name: 'Airbnb: Welcome the Guest' })).toHaveCount(1);
  await expect(isRunning).not.toBeChecked();
  await isRunning.click();
  // The switch is busy until the start is stored. Only then is pausing refused, so the two
  // requests cannot get mixed up.
  await expect(isRunning).not.toHaveAttribute('aria-busy');
  await page.route('**/workflows/*/pause', (route) => route.fulfill(REFUSAL));
  await pressUntil(page.getByText('That did not work.'), isRunning);
  // As the pause was refused, the workflow still runs, and the switch has to say so.
  await expect(isRunning).toBeChecked();

  await page.getByRole('region', { name: 'Airbnb' }).getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Disable Integration' }).click();
  await press(page, 'Disable');
  await expect(page.getByRole('region', { name: 'Airbnb' })).toBeHidden();
});

test('a lock whose linking fails is connected all the same', async ({ page, signUp, backEnd }) => {
  const account = await signUp();
  await account.post(`${API}/addresses`, { ...HOUSE, address1: '4452 Cass Street' });
  // The lock system is connected first and its locations are linked to properties afterwards. Only
  // the linking is refused, so the message gives the reason and Ok still leads on to the page of
  // the locks.
  await page.route('**/remote-access-addresses/update-all', (route) => route.fulfill(REFUSAL));
  await page.goto(`/authorization/remotelock?code=${issueCode(backEnd.store, 'RemoteLock')}`);
  await press(page, 'Add Integration');
  await expect(page.getByText(/could not be associated .*: That did not work\./)).toBeVisible();
  await press(page, 'Ok');
  await expect(page).toHaveURL(/\/remotelock$/);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a lock finds its property, and saving its devices does not unlink it', async ({
    page,
    signUp,
    backEnd,
  }) => {
    const account = await signUp();
    await account.post(`${API}/addresses`, { ...HOUSE, address1: '4452 Cass Street' });
    await page.goto(`/?integrationType=remotelock&code=${issueCode(backEnd.store, 'RemoteLock')}`);
    await press(page, 'Add Integration');
    // The system knows two locations, and the address of one is that of the house added above.
    await expect(page.getByText(/found 2 locations .* with 1 of your/)).toBeVisible();
    await press(page, 'Ok');

    // A change of the link between property and location would be refused here. Saving only the
    // devices has to work without one.
    await page.route('**/remote-access-addresses/*', (route) => route.fulfill(REFUSAL));
    await card(page, '4452 Cass Street').click();
    await page.getByLabel('Garden Gate').check();
    await press(page, 'Save Changes');
    await expect(card(page, '4452 Cass Street')).toContainText('Garden Gate');

    // Choosing "None" does change the link, so the refusal has to be lifted first.
    await page.unrouteAll();
    await card(page, '4452 Cass Street').click();
    await choose(page, 'Select Location', 'None');
    await press(page, 'Save Changes');
    await expect(card(page, '4452 Cass Street')).toContainText('No Devices Integrated');
    // Unlinking also frees the devices: not one may still be marked as in use.
    expect(await account.get(`${API}/remote-access-devices`)).not.toContainEqual(
      expect.objectContaining({ in_use: true }),
    );
  });
});
