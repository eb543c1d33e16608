/*
 * Zooms the overview's map into a property until its floor plan appears, and checks what is shown
 * there: the sample, the property's own scan or an error. The first test scans a property, uploads
 * the result with one refusal in between and finds it again after a reload. The second replaces
 * the stored file with plain text. Both rely on turnWheel, which keeps turning the wheel until the
 * expected state is reached.
 */
import type { Page } from '@playwright/test';
import { press } from './support/paying.ts';
import { type Account, expect, test } from './support/test.ts';

// Map and model are drawn in software.
test.use({ viewport: { width: 1000, height: 600 } });
test.slow();

const floorPlan = (page: Page) => page.getByRole('region', { name: 'Floor plan' });
/**
 * This label tells the sample from a real scan, so its absence is used as proof that the
 * property's own model is shown.
 */
const example = (page: Page) => floorPlan(page).getByText('Example', { exact: true });

async function idOf(account: Account, name: string): Promise<number> {
  const properties: { id: number; address_name: string }[] = await account.get('api/v1/customer/addresses');
  return properties.find(({ address_name }) => address_name === name)!.id;
}

/**
 * Turns the wheel, checks, and starts over after 100 ms until the check holds or a minute has
 * passed. A negative step zooms in. The check needs a short time limit of its own, such as 500 ms,
 * or each failed round would wait long before the next turn. The point lies inside the 1000 by 600
 * window.
 */
async function turnWheel(page: Page, step: number, until: () => Promise<void>) {
  await expect(async () => {
    await page.mouse.move(900, 120);
    await page.mouse.wheel(0, step);
    await until();
  }).toPass({ timeout: 60_000, intervals: [100] });
}

async function zoomIn(page: Page) {
  await expect(page.getByRole('group', { name: 'Properties on the map' })).toBeAttached();
  await turnWheel(page, -600, () => expect(floorPlan(page)).toBeVisible({ timeout: 500 }));
}

test('zooming into a property shows the sample, until it is scanned', async ({ page, signIn }) => {
  const account = await signIn();
  const id = await idOf(account, 'Hyde Park Craftsman');
  await page.goto(`/overview?propertyId=${id}`);
  await zoomIn(page);
  await expect(example(page)).toBeVisible();
  await press(page, 'Scan');
  await press(page, 'Start Scanning');
  await press(page, 'Done');
  await expect(page.getByText('Rooms captured: 7')).toBeVisible();
  await press(page, 'View 3D Scan');
  const preview = page.getByRole('dialog', { name: '3D Scan' });
  await expect(preview.locator('canvas')).toBeVisible();
  await preview.getByRole('button', { name: 'Close' }).click();

  const sent: string[] = [];
  await page.route('**/scans/*', (route) => {
    if (route.request().method() !== 'PUT') return route.fallback();
    // `push` returns the new length, so it is the second upload that gets the 403. The first and
    // the later ones go through.
    return sent.push(route.request().url()) === 2 ? route.fulfill({ status: 403 }) : route.fallback();
  });
  await press(page, 'Save to Cloud');
  await expect(page.getByText('Failed to upload scan: Upload failed to return cloud URLs')).toBeVisible();
  await press(page, 'Save to Cloud');
  await expect(page.getByRole('button', { name: 'Uploaded to Cloud' })).toBeDisabled();
  const [model = ''] = sent;
  expect(model).toMatch(new RegExp(`/addresses/${id}/scans/scan_\\d{33,}\\.usdz$`));
  // The model was stored at the first press, so the second press repeats only the refused json
  // file, under the same name.
  expect(sent).toEqual([model, model.replace(/usdz$/, 'json'), model.replace(/usdz$/, 'json')]);
  // The property keeps the path alone, without the host that the upload went to.
  expect((await account.get(`api/v1/customer/addresses/${id}`)).usdz_url).toBe(new URL(model).pathname);

  await press(page, 'Back to Property');
  await expect(page).toHaveURL(`/overview?propertyId=${id}`);
  await page.reload();
  // The wait is set up before zooming, because the request could otherwise be over before anyone
  // listens. It must go out without the account's authorization header.
  const fetched = page.waitForRequest(model, { timeout: 90_000 });
  await zoomIn(page);
  expect((await fetched).headers()).not.toHaveProperty('authorization');
  await expect(page.getByRole('button', { name: 'Scan', exact: true })).toBeVisible();
  await expect(example(page)).toBeHidden();
  await page.keyboard.press('Escape');
  await expect(floorPlan(page)).toBeHidden();

  await press(page, 'All Properties');
  await page
    .getByRole('region', { name: 'Properties', exact: true })
    .getByRole('button', { name: 'Sunset Loft' })
    .click();
  await zoomIn(page);
  // A property without a scan has to show the sample again, with nothing left over from the one
  // before.
  await expect(example(page)).toBeVisible();
  await turnWheel(page, 600, () => expect(floorPlan(page)).toBeHidden({ timeout: 500 }));
});

test('a file that is no model is a failure, and another selection leads back to the map', async ({
  page,
  signIn,
}) => {
  const id = await idOf(await signIn(), 'North Park Bungalow');
  // Answers with status 200 and a body that cannot be read as a model, so the failure arises while
  // loading and not from the request.
  await page.route('**/scans/*', (route) => route.fulfill({ body: 'No model' }));
  await page.goto(`/overview?propertyId=${id}`);
  await zoomIn(page);
  await expect(floorPlan(page).getByRole('alert')).toContainText('Unable to load 3D floorplan.');
  await press(page, 'All Properties');
  await expect(floorPlan(page)).toBeHidden();
});
