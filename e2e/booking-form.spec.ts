import { expect, test } from './support/test.ts';

test('a booking form says what is missing, takes every kind of answer, and shows stored answers', async ({
  page,
}) => {
  await page.goto('/component-showcase');
  const example = page.locator('app-example', { hasText: 'Questions of a Service' }).locator('.stage');
  const press = (name: string) => example.getByRole('button', { name, exact: true }).click();
  const attach = async (link: string, name: string, mimeType: string) => {
    const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 80, height: 80 } });
    const dialog = page.waitForEvent('filechooser');
    await press(link);
    await (await dialog).setFiles({ name, mimeType, buffer });
  };
  const answers = example.getByRole('status', { name: 'Answers to send' });
  const toSend = async () => JSON.parse(await answers.innerText());
  const other = example.getByLabel('Other', { exact: true });

  await press('Check Answers');
  await expect(example.getByText('Please enter an answer.')).toHaveCount(3);
  await expect(example.getByText('Please upload an image')).toBeVisible();

  await example.getByLabel('Where is it?').pressSequentially('The loft');
  await example.getByRole('radio', { name: 'Something else' }).check();
  await other.fill('A smell');
  await expect(example.getByText('Please enter an answer.')).toHaveCount(1);
  await example.getByRole('radio', { name: 'Leak' }).check();
  await expect(other).toHaveCount(0);
  await example.getByRole('radio', { name: 'Something else' }).check();
  await expect(other).toHaveValue('A smell');

  await attach('Add Image', 'notes.txt', 'text/plain');
  await expect(example.getByText('Unable to attach photo. Please upload a PNG or JPEG file.')).toBeVisible();
  for (const [link, name] of [
    ['Add Image', 'plate'],
    ['Add Images', 'floor'],
    ['Add Images', 'wall'],
  ] as const) {
    await attach(link, `${name}.png`, 'image/png');
    await expect(example.getByText(new RegExp(`^${name}\\.`))).toBeVisible();
  }
  await example
    .getByRole('group', { name: 'The damage' })
    .getByRole('button', { name: 'remove' })
    .first()
    .click();
  for (const name of ['Tub', 'Sink', 'Tub', 'Something else']) {
    const before = await answers.innerText();
    await example.getByRole('checkbox', { name }).click();
    await expect(answers).not.toHaveText(before);
  }
  await other.last().fill('The tap');
  await expect.poll(toSend).toEqual({
    input_answers: [
      { input_id: 1, value: 'The loft' },
      { input_id: 2, value: { other: 'A smell' } },
      { input_id: 5, value: expect.stringMatching(/concierge-attachments\/.+\/plate\./) },
      { input_id: 6, value: [expect.stringContaining('/wall.')] },
      { input_id: 3, value: [{ sink: 'Sink' }, { other: 'The tap' }] },
    ],
  });
  await expect(example.getByRole('alert')).toHaveCount(0);

  await press('Use Stored Answers');
  await expect(example.getByLabel('Where is it?')).toHaveValue('Upstairs');
  await expect(other).toHaveValue('The pipes knock');
  await expect(example.getByRole('checkbox', { checked: true })).toHaveAccessibleName('Tub');
  await expect(example.getByText('water.svg', { exact: true })).toBeVisible();
});
