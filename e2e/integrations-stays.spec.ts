import type { Page } from '@playwright/test';
import { calendarText, publishFeed } from '../backend/outside/calendar-feeds.ts';
import { addFeed } from '../backend/stays/sources.ts';
import { expect, test } from './support/test.ts';
import { wheelTo } from './support/wheel-to.ts';

const API = 'api/v1/customer';
const HOUSE = { address1: '1 Elm Street', city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test.describe('in Tokyo', () => {
  test.use({ timezoneId: 'Asia/Tokyo' });

  test('a stay lies on the chosen days, and a refused one says why', async ({ page, signUp }) => {
    const account = await signUp();
    await account.post(`${API}/addresses`, HOUSE);
    const pick = async (field: string, day: string) => {
      await page.getByLabel(field, { exact: true }).click();
      await page.locator('mat-calendar').getByText(day, { exact: true }).click();
      await expect(page.locator('mat-calendar')).toBeHidden();
    };
    const add = page.locator('form').getByRole('button', { name: 'Add Reservation' });

    await page.goto('/more/reservations');
    await expect(page.getByText('No Results')).toBeVisible();
    await button(page, 'Add Reservation').click();
    await add.click();
    await expect(page.getByText('Please enter a valid date.')).toHaveCount(2);
    await pick('Check In Date', '14');
    await pick('Check Out Date', '12');
    await add.click();
    await expect(page.getByText('The check-out must be after the check-in.', { exact: true })).toBeVisible();

    await pick('Check Out Date', '17');
    await page.getByRole('combobox', { name: 'Check In Time' }).click();
    await page.getByRole('option', { name: '4:00pm', exact: true }).click();
    await page.getByLabel('Pets').fill('0');
    await add.click();
    await expect(page.getByRole('row').last()).toHaveText(/1 Elm Street, 78701.* 14 4:00pm.* 17 -\s*You/);
    expect(await account.get(`${API}/guest-reservations`)).toMatchObject([
      { total_pets: 0, total_guests: null },
    ]);
  });
});

test('the list asks again for a page that failed, and opens a stay and its schedule', async ({
  page,
  signIn,
}) => {
  await signIn();
  let isBroken = true;
  await page.route(/guest-reservations\?.*&page=2/, (route) =>
    isBroken
      ? route.fulfill({ status: 422, json: { error: { message: 'That did not work.' } } })
      : route.fallback(),
  );
  await page.goto('/more/reservations');
  await page.getByRole('row').nth(1).hover();
  await wheelTo(page.getByText('That did not work.'));
  isBroken = false;
  const again = page.waitForRequest(/guest-reservations\?.*&page=2/);
  await page.locator('vesk-load-more').getByRole('button').click();
  await again;

  await button(page, 'Active').click();
  await page.getByText('Inactive', { exact: true }).click();
  await expect(page.getByRole('row')).toHaveCount(2);
  await page.getByText('iCal', { exact: true }).click();
  await expect(
    page
      .locator('app-reservation-page')
      .getByText(/Status:/)
      .first(),
  ).toBeVisible();
  await page.keyboard.press('Escape');
  await page.getByRole('row').getByText('Hillcrest House, 92103').click();
  await expect(page).toHaveURL(/\/schedule$/);
});

test('the audit log of a cut-off feed says why, as plain text', async ({ page, signUp, backEnd }) => {
  const account = await signUp();
  const { id: address_id } = await account.post(`${API}/addresses`, { ...HOUSE, address_name: '<b>Elm</b>' });
  const source = addFeed(backEnd, account.accountId, {
    name: 'Vrbo',
    address_id,
    url: publishFeed(backEnd, 'elm', []),
  });
  const sync = () => account.send('POST', `${API}/guest-reservation-sources/${source.id}/start-sync`, {});
  for (let count = 0; count < 10; count++) await sync();
  publishFeed(backEnd, 'elm', calendarText([]).slice(0, -9));
  await sync();

  await page.goto('/audit-log');
  await expect(page).toHaveURL(/\/audit-logs$/);
  const runs = button(page, /^Vrbo/);
  await button(page, 'Next page').click();
  await expect(runs).toHaveCount(2);
  const search = page.getByRole('searchbox', { name: 'Search...' });
  await search.fill('Oak');
  await expect(page.getByText('No Results')).toBeVisible();
  await search.fill('<b>elm');
  await expect(runs).toHaveCount(2);
  await button(page, 'All').click();
  await page.getByText('Failure', { exact: true }).click();
  await expect(runs).toHaveText([/Failure/]);
  await runs.click();

  await expect(page.getByText('Addresses <b>Elm</b>')).toBeVisible();
  await expect(page.getByRole('region', { name: 'Failure Data' })).toContainText('The feed is cut off.');
  const card = page.locator('app-json-card').first();
  await card.getByRole('button', { name: 'Search', exact: true }).click();
  await card.getByRole('searchbox').fill('<B>elm');
  await expect(card.locator('mark')).toHaveText(['<b>Elm']);

  await card.getByRole('button', { name: 'Full Screen' }).click();
  const whole = page.getByRole('dialog', { name: 'Sync Data' });
  await expect(whole.getByRole('searchbox')).toHaveValue('<B>elm');
  await whole.getByRole('searchbox').fill('elm street');
  const download = page.waitForEvent('download');
  await whole.getByRole('button', { name: 'Download' }).click();
  expect((await download).suggestedFilename()).toMatch(/^audit-log-sync-\d+-\d{4}-\d\d-\d\d\.json$/);
  await whole.getByRole('button', { name: 'Close' }).click();
  await expect(card.getByRole('searchbox')).toHaveValue('elm street');
  await card.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(card.locator('mark')).toHaveCount(0);
});
