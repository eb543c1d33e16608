/*
 * Walks through pages as a group manager and checks that they show their content without the
 * controls of owners and admins, and that no request is answered with a refusal. A second test
 * visits pages as a manager who has no property and expects the same explanation on them. Both run
 * through a list of paths and pass the path along as the message, so that a failure tells which
 * page it was.
 */
import { expect, test } from './support/test.ts';

/** Each page with a text that it shows to everybody, and the controls that are for the owner and admins. */
const PAGES: [path: string, text: string, controls: RegExp][] = [
  ['automations/workflows', 'Templates', /^(Add|Add Workflow)$/],
  ['add-automation', 'Auto-Schedule Workflow', /Custom Workflow/],
  ['concierge-rules', 'Concierge Rules', /^(Add Rule|Edit)$/],
  ['more/custom-fields', 'Custom Fields', /Add Custom Field/],
  ['more/developers', 'Developers', /^(API Keys|Logs|Enable Developer Features)$/],
  ['payment-methods', 'Payment Methods', /^(Make Primary|Delete|Load Credit)$/],
  ['notification-settings', 'Message Received', /^Save$/],
  ['payment-settings', 'Payment Settings', /^Save Changes$/],
  ['account-type', 'Simple Mode', /^Save Account Type$/],
  ['teams', 'Austin', /^Add (Group|Sub-Group)$/],
  ['edit-property/:id', 'How to Park', /^Delete Property$/],
];

test('a group manager is offered nothing that would be refused', async ({ page, signIn }) => {
  const account = await signIn('rental.manager@example.com');
  // The first property the manager can see supplies the id for the path with ":id".
  const [home]: { id: number }[] = await account.get('api/v1/customer/addresses');
  const refused: string[] = [];
  // Gathers refusals in the background over all the pages that follow. They are judged at the end.
  page.on('response', (answer) => answer.status() === 403 && refused.push(answer.url()));
  // Before the device has learnt who they are.
  await page.goto('/api-keys');
  await page.waitForURL('**/more/developers');
  for (const [path, text, controls] of PAGES) {
    await page.goto(`/${path.replace(':id', String(home?.id))}`);
    // Has to come before the counting: on a page not yet drawn, there would be no buttons either.
    await expect(page.getByText(text, { exact: true }).first(), path).toBeVisible();
    await expect(page.getByRole('button', { name: controls }), path).toHaveCount(0);
    // Takes the boxes that are there at this moment, without waiting for more. A page without any
    // passes.
    for (const choice of await page
      .getByRole('main')
      .locator('input:is([type=checkbox], [type=radio])')
      .all()) {
      await expect(choice, path).toBeDisabled();
    }
  }
  await page.goto('/integrations/add-custom-field');
  await page.waitForURL('**/more/custom-fields');
  expect(refused).toEqual([]);
});

test('a group manager without a property reads who can give them one', async ({ page, signIn }) => {
  await signIn('theo.nakamura@example.com');
  // As in an account whose pages still introduce themselves.
  await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'schedule:true'));
  const main = page.getByRole('main');
  const way = 'No property has been given to you yet. Maya Torres can add one to your group.';
  for (const path of [
    'overview',
    'properties',
    'schedule',
    'schedule-list',
    'checklists',
    'my-pros',
    'maintenance',
    'assets',
    'more/reservations',
    'add-reservation',
    'upsells',
    'add-upsell',
    'inventory',
  ]) {
    await page.goto(`/${path}`);
    await expect(main.getByText(way), path).toBeVisible();
    // The explanation stands in place of an invitation to add a property and of sample content.
    await expect(main.getByText(/Add (a )?Property|City View Condo/), path).toHaveCount(0);
  }
  // The loop ended on the inventory, where the button can still be pressed but answers with the
  // same explanation.
  await main.getByRole('button', { name: 'Add Item' }).click();
  await expect(page.getByRole('alert').getByText(way)).toBeVisible();
});
