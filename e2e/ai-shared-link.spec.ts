import { askForCard } from '../backend/outside/concierge.ts';
import { cardsOf } from '../backend/records/payment-method.ts';
import * as backEndTests from '../backend/tests/client.ts';
import { press, solveCaptcha, typeCard } from './support/paying.ts';
import { expect, phone, test } from './support/test.ts';

for (const [device, options] of Object.entries({ 'a wide window': {}, 'a phone': phone })) {
  test.describe(`on ${device}`, () => {
    test.use(options);

    test('a visitor adds a card through the link; used again, it has expired', async ({ page, backEnd }) => {
      const { id: account } = await (await backEndTests.signUp(backEnd)).get('api/v1/customer/me');
      const link = `/shared-link/${askForCard(backEnd, account).uuid}`;
      await page.goto(link);
      await expect(page.getByText('Hi Ada!')).toBeVisible();
      await typeCard(page, '4000000000000002');
      await press(page, 'Save Payment Method');
      await expect(page.getByText('Please check that you are not a robot.')).toBeVisible();
      await solveCaptcha(page);
      await press(page, 'Save Payment Method');
      await expect(page.getByText('Your card was declined.')).toBeVisible();
      await typeCard(page, '4242424242424242');
      await press(page, 'Save Payment Method');
      await expect(page.getByText('Your card ending in •••• 4242 was saved successfully.')).toBeVisible();
      expect(cardsOf(backEnd.store, account).map(({ last4 }) => last4)).toEqual(['4242']);

      await page.goto(link);
      await expect(page.getByText('Link Expired')).toBeVisible();
    });
  });
}

test('a signed-in person gets the form above the Overview', async ({ page, backEnd, signUp }) => {
  const { accountId } = await signUp();
  await page.goto(`/shared-link/${askForCard(backEnd, accountId).uuid}`);
  await expect(
    page.getByRole('dialog', { name: 'Add Payment Method' }).getByLabel('Card number'),
  ).toBeVisible();
  await expect(page).toHaveURL(/\/overview$/);
});

test('a link that is unknown, or asks for something else, says so', async ({ page }) => {
  await page.goto('/shared-link/abc');
  await expect(page.getByText('Link Expired')).toBeVisible();
  const shared_link_data = { action_type: 'sign_contract', expired: false };
  await page.route(/shared-links\/abc/, (route) => route.fulfill({ json: { shared_link_data } }));
  await page.reload();
  await expect(page.getByText('Unsupported action: sign_contract')).toBeVisible();
});
