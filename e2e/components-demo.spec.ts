import { expect, test } from './support/test.ts';

test('the sample form saves what is typed and keeps the rest of the account', async ({ page, signUp }) => {
  const client = await signUp();
  await client.put('api/v1/customer/settings', { profile: { phone: '+16195550142' } });
  await page.goto('/demo');
  await page.getByLabel('Input label').first().fill('Lakeside Homes');
  await page.getByRole('button', { name: 'Primary Button' }).click();
  await expect(page.getByText('Contact Info Saved')).toBeVisible();
  const { profile } = await client.get('api/v1/customer/settings');
  expect(profile).toMatchObject({ account_name: 'Lakeside Homes', phone: '+16195550142' });
});
