import type { Page } from '@playwright/test';
import type { Client } from '../backend/tests/client.ts';
import { expect, test } from './support/test.ts';

const onMap = (page: Page) => page.getByRole('group', { name: 'Properties on the map' });
const panel = (page: Page, name: string) => page.getByRole('region', { name, exact: true });

const cities = [
  { city: 'Austin', add_state: 'TX', latitude: 30.2672, longitude: -97.7431 },
  { city: 'Boston', add_state: 'MA', latitude: 42.3601, longitude: -71.0589 },
];

async function addProperties(client: Client, places: typeof cities, count: number, spread: number) {
  const addresses = Array.from({ length: count }, (_, index) => {
    const { latitude, longitude, ...city } = places[index % places.length]!;
    return {
      ...city,
      address1: `${index + 1} Elm Street`,
      address_name: `Elm Court ${index + 1}`,
      zip: '78701',
      country_code: 'US',
      latitude: latitude + Math.sin(index) * spread,
      longitude: longitude + Math.cos(index * 1.7) * spread,
    };
  });
  await client.post('api/v1/customer/addresses/create-many', { addresses });
}

test('1,000 properties are gathered into groups, which open', async ({ page, signUp }) => {
  await addProperties(await signUp(), cities, 1000, 0.2);
  await page.goto('/');
  const austin = onMap(page).getByRole('button', { name: '500 Austin' });
  await expect(onMap(page).getByRole('button')).toHaveCount(2);
  // The list draws the rows in sight, and its search leaves the map alone.
  const list = panel(page, 'Properties');
  expect(await list.getByRole('listitem').count()).toBeLessThan(50);
  await list.getByRole('searchbox').fill('Elm Court 1000');
  await expect(list.getByRole('listitem')).toHaveCount(1);
  await austin.click();
  await expect(austin).toBeHidden();
  await expect(onMap(page).getByRole('button', { name: /^\d+ Austin/ })).not.toHaveCount(0);
});

test('the homes of one building are shown as a list, even at the closest zoom', async ({ page, signUp }) => {
  await addProperties(await signUp(), cities.slice(0, 1), 3, 0);
  await page.goto('/');
  await onMap(page).getByRole('button', { name: '3 Elm Court' }).click();
  await onMap(page).getByRole('button', { name: 'Elm Court 2' }).click();
  await expect(panel(page, 'Elm Court 2')).toBeVisible();
});

test('without WebGL the map says so and everything else works', async ({ page, signIn }) => {
  await page.addInitScript(() => (HTMLCanvasElement.prototype.getContext = () => null));
  await signIn();
  await page.goto('/');
  await expect(page.getByText('This browser can’t draw the map.')).toBeVisible();
  await panel(page, 'Properties').getByRole('button', { name: 'Hillcrest House' }).click();
  await expect(panel(page, 'Hillcrest House')).toBeVisible();
});
