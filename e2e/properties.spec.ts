import type { Page } from '@playwright/test';
import { expect, phone, test } from './support/test.ts';

const ADDRESSES = 'api/v1/customer/addresses';

async function chooseAddress(page: Page, typed: string, suggestion: string) {
  await page.goto('/add-property');
  await page.getByLabel('Address').pressSequentially(typed);
  await page.getByRole('option', { name: suggestion }).click();
  await expect(page.getByLabel('Postal Code')).not.toHaveValue('');
}

test('a property is added by typing a street and picking a suggestion', async ({ page, signUp }) => {
  const client = await signUp();
  await chooseAddress(page, '123 main st aus', '123 Main Street, Austin, TX, USA');
  await page.getByLabel('Property Nickname').fill('Casa Verde');
  await page.getByRole('button', { name: 'Add Property' }).click();
  await expect(page).toHaveURL(/overview\?propertyId=\d+$/);
  expect(await client.get(ADDRESSES)).toMatchObject([
    {
      id: Number(new URL(page.url()).searchParams.get('propertyId')),
      address_name: 'Casa Verde',
      address1: '123 Main Street',
      city: 'Austin',
      add_state: 'Texas',
      timezone: 'America/Chicago',
    },
  ]);
});

test('if a step after adding the property fails, the next press adds no second property', async ({
  page,
  signUp,
}) => {
  const client = await signUp();
  await chooseAddress(page, '5 high st', '5 High Street, New York, NY, USA');
  await page.route(`**/${ADDRESSES}?*`, (route) => route.abort());
  const add = page.getByRole('button', { name: 'Add Property' });
  await add.click();
  await expect(page.getByText('No connection.')).toBeVisible();
  expect(await client.get(ADDRESSES)).toHaveLength(1);

  await page.unroute(`**/${ADDRESSES}?*`);
  await add.click();
  await expect(page).toHaveURL(/overview\?propertyId=/);
  expect(await client.get(ADDRESSES)).toHaveLength(1);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('notes and two photos of the same moment arrive at the property being edited', async ({
    page,
    signUp,
  }) => {
    const client = await signUp();
    const home = { city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };
    const current = await client.post(ADDRESSES, { ...home, address1: '1 Elm Street' });
    const edited = await client.post(ADDRESSES, {
      ...home,
      address1: '2 Elm Street',
      home_access: 'Ring twice',
    });

    await page.clock.setFixedTime(new Date());
    await page.goto('/access-notes');
    // The start writes the history entry, too: it has to be over.
    await expect(page.getByRole('heading', { name: 'Edit Property' })).toBeVisible();
    // As another page opens this one.
    await page.evaluate(
      ([addressId, currentId]) => {
        localStorage.setItem('addressId', String(currentId));
        history.replaceState({ addressId }, '');
      },
      [edited.id, current.id],
    );
    await page.reload();
    await expect(page.getByText('2 Elm Street')).toBeVisible();

    await page.getByLabel('How do they access the property?').fill('');
    await page.getByLabel('What should they do as they leave?').fill('Lock both doors');
    const card = page.locator('vesk-card', { hasText: 'How to Get In' });
    for (const [index, name] of ['Gate', 'Lockbox'].entries()) {
      const dialog = page.waitForEvent('filechooser');
      await card.getByRole('button', { name: 'Add Photo' }).click();
      const buffer = await page.screenshot({ clip: { x: 0, y: index * 60, width: 200, height: 200 } });
      await (await dialog).setFiles({ name: `${name}.png`, mimeType: 'image/png', buffer });
      await card.getByLabel('Add the photo caption').nth(index).fill(name);
      // Two presses within half a second count as one.
      await page.waitForTimeout(600);
    }
    await page.getByRole('button', { name: 'Save Changes' }).click();
    await expect(page).toHaveURL(`/overview?propertyId=${edited.id}`);

    const saved = await client.get(`${ADDRESSES}/${edited.id}`);
    expect(saved).toMatchObject({ home_access: '', home_close: 'Lock both doors' });
    expect(saved.photo_notes).toMatchObject([
      { type: 'access', photo_note_caption: 'Gate' },
      { type: 'access', photo_note_caption: 'Lockbox' },
    ]);
    const files = saved.photo_notes.map(async (note: { photo_url: string }) =>
      (await page.request.get(note.photo_url)).text(),
    );
    expect(new Set(await Promise.all(files)).size).toBe(2);
    expect((await client.get(`${ADDRESSES}/${current.id}`)).photo_notes).toEqual([]);
  });
});
