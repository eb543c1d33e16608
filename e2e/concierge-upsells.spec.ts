import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { guestAsksForUpsell } from '../backend/outside/guests.ts';
import { reservations } from '../backend/records/reservation.ts';
import { addManyUpsells } from './support/many-upsells.ts';
import { expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const cell = (page: Page, name: string) => page.getByRole('cell', { name });

test('in Spanish a late check-out stays one when it is saved, and the next upsell is a new one', async ({
  page,
  signIn,
}) => {
  const account = await signIn();
  await account.post(`${api}/metadata`, { key: 'language', value: 'es' });
  await page.addInitScript(() => localStorage.setItem('language', 'es'));
  await page.goto('/upsells');
  await cell(page, 'Salida tardía').click();
  await button(page, 'Actualizar venta adicional').click();
  await expect(page.getByText('Venta adicional actualizada')).toBeVisible();
  await expect(page.getByRole('combobox')).toHaveCount(0);

  await button(page, 'Añadir venta adicional').click();
  await page.getByRole('combobox').first().click();
  await page.getByRole('option', { name: 'Sunset Loft' }).click();
  await expect(page.getByRole('combobox').nth(1)).toContainText(' - ');
  await button(page, 'Añadir venta adicional').click();
  await expect(cell(page, 'Entrada anticipada')).toHaveCount(2);
  await expect(cell(page, 'Salida tardía')).toHaveCount(1);
});

test('a search applies to the rows that scrolling brings, and the export holds what is shown', async ({
  page,
  signIn,
  backEnd,
}) => {
  addManyUpsells(backEnd, (await signIn()).accountId, 60);
  await page.goto('/upsells');
  await expect(cell(page, 'Early Check-in').first()).toBeVisible();
  await page.getByRole('searchbox').fill('midstay');
  await expect(cell(page, 'Midstay Cleaning')).toBeVisible();
  await expect(cell(page, 'Early Check-in')).toHaveCount(0);

  const download = page.waitForEvent('download');
  await button(page, 'Export CSV').click();
  const lines = readFileSync(await (await download).path(), 'utf8')
    .trim()
    .split('\n');
  expect(lines).toEqual([
    expect.stringContaining('Reservation'),
    expect.stringMatching(/\d.* - .*Midstay Cleaning/),
  ]);
  await expect(page.getByText('Exporting 1 upsells to CSV')).toBeVisible();

  const box = page.getByRole('searchbox');
  await box.press('Escape');
  await expect(cell(page, 'Early Check-in').first()).toBeVisible();
  // Escape comes before the list has the text.
  await box.pressSequentially('midstay');
  await box.press('Escape');
  await box.press('l');
  await expect(box).toHaveValue('l');
});

test("settings that can't be read can't be overwritten", async ({ page, signIn }) => {
  const account = await signIn();
  await account.post(`${api}/metadata`, { key: 'upsell_late_checkout_instructions', value: 'Until noon.' });
  const reads = /metadata\?.*upsell_late/;
  await page.route(reads, (route) =>
    route.fulfill({ status: 500, json: { error: { message: 'Out of order.' } } }),
  );
  await page.goto('/upsell-settings');
  await expect(page.getByText('Out of order.')).toBeVisible();
  await expect(button(page, 'Save Settings')).toHaveCount(0);

  await page.unroute(reads);
  await button(page, 'Try Again').click();
  await expect(page.getByLabel('Late Check-Out Instructions')).toHaveValue('Until noon.');
  await button(page, 'Save Settings').click();
  await expect(page).toHaveURL(/upsells$/);
  const [{ value }] = await account.get(`${api}/metadata?keys[]=external.upsell_midstay_clean_instructions`);
  expect(value).toMatch(/^Please schedule the mid-stay clean/);
});

test.describe('on a phone', () => {
  test.use(phone);

  test("a guest's request appears on the open page", async ({ page, signIn, backEnd }) => {
    const { accountId } = await signIn();
    await page.goto('/upsells');
    await expect(cell(page, 'Late Check-out')).toHaveCount(1);
    const stay = backEnd.store.list(reservations, accountId)[0]!;
    guestAsksForUpsell(backEnd, accountId, { reservation_id: stay.id, kind: 'late_checkout' });
    await expect(cell(page, 'Late Check-out')).toHaveCount(2);
  });

  test('a failed read of reservations leaves no choices, and the upsell can still be marked as done', async ({
    page,
    signIn,
  }) => {
    await signIn();
    await page.goto('/upsells');
    await cell(page, 'Late Check-out').click();
    const reservation = page.getByRole('combobox', { name: 'Reservation' });
    await expect(reservation).toContainText(' - ');
    await page.route(/guest-reservations\?/, (route) =>
      route.fulfill({ status: 422, json: { error: { message: 'Out of order.' } } }),
    );
    await page.getByRole('combobox', { name: 'Property' }).click();
    await page.getByRole('option', { name: 'Sunset Loft' }).click();
    await expect(page.getByText('Out of order.')).toBeVisible();
    await button(page, 'Update Upsell').click();
    await expect(page.getByText('Please enter your reservation.')).toBeVisible();

    await button(page, 'Mark as done').click();
    await expect(cell(page, 'Midstay Cleaning')).toBeVisible();
    await expect(cell(page, 'Late Check-out')).toHaveCount(0);
  });
});
