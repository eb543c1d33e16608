import type { Page } from '@playwright/test';
import { holdAssistant } from '../backend/outside/assistant.ts';
import { dropConnection, liveRecord, modelCalls, willHear, willSee } from '../backend/outside/live-model.ts';
import type { RunningServer } from '../backend/server.ts';
import { signIn as signInAtBackEnd } from '../backend/tests/client.ts';
import { findBrowser } from '../scripts/browser.ts';
import { readSettings } from '../scripts/settings.ts';
import { refuse } from './support/checklists.ts';
import { fakeDevices, watchDevices } from './support/fake-devices.ts';
import { press } from './support/paying.ts';
import { expect, test } from './support/test.ts';

test.use({ launchOptions: { executablePath: findBrowser(), args: fakeDevices() } });

/** The model keeps still for its first five seconds, and an utterance takes as long again. */
const patient = expect.configure({ timeout: 30_000 });

const answersOf = (backEnd: RunningServer) => liveRecord(backEnd).answers.map(({ result }) => result);

async function speak(page: Page): Promise<void> {
  await press(page, 'Speak');
  await expect(page.getByText('Start talking')).toBeVisible();
}

test('an utterance becomes one message, and its answer is played over a resumed connection', async ({
  page,
  backEnd,
  signUp,
}) => {
  await signUp();
  const devices = await watchDevices(page);
  willHear(backEnd, 'Do I have unpaid bills?');
  const release = holdAssistant(backEnd);
  await page.goto('/chat');
  await expect(page.getByText('How can we help?')).toBeVisible();
  await speak(page);
  await expect(page.getByText('How can we help?')).toBeHidden();

  await patient.poll(() => answersOf(backEnd)).toEqual(['No prior conversation history.', '[PROCESSING]']);
  dropConnection(backEnd);
  await expect(page.getByText('Reconnecting...')).toBeVisible();
  await release();
  await expect(page.getByText('Start talking')).toBeVisible();
  await patient
    .poll(() => liveRecord(backEnd).spoken)
    .toEqual([expect.stringMatching(/^You have no unpaid bills\./)]);
  await expect.poll(async () => (await devices()).playedSeconds).toBeGreaterThan(0);
  await expect(page.getByRole('log').getByText('Do I have unpaid bills?')).toHaveCount(1);
  expect(liveRecord(backEnd).texts).toEqual([
    'Session started.',
    expect.stringMatching(
      /^\[User context\] User name: Ada Moss\. Email: .+\. Account type: rental\. Rental client: true\.$/,
    ),
  ]);

  await press(page, 'Stop');
  await expect.poll(() => liveRecord(backEnd).openSessions).toBe(0);
  expect((await devices()).open).toEqual([]);
});

test('nothing stays open when connecting is stopped or fails', async ({ page, backEnd, signUp }) => {
  await signUp();
  const devices = await watchDevices(page);
  await page.goto('/chat');
  await refuse(page, /ephemeral-tokens/);
  await press(page, 'Speak');
  await expect(page.getByText('Voice connection error')).toBeVisible();

  // The browser asks for the microphone, and the person allows it only after "Stop".
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const getUserMedia = mediaDevices.getUserMedia.bind(mediaDevices);
    const allowed = new Promise((resolve) => addEventListener('allow', resolve));
    mediaDevices.getUserMedia = (constraints) => allowed.then(() => getUserMedia(constraints));
  });
  await press(page, 'Speak');
  await expect.poll(() => liveRecord(backEnd).texts).toContain('Session started.');
  await expect(page.getByText('Connecting...')).toBeVisible();
  await press(page, 'Stop');
  await expect(page.getByText('Connecting...')).toBeHidden();
  await page.evaluate(() => dispatchEvent(new Event('allow')));
  await expect.poll(devices).toMatchObject({ asked: 1, open: [] });
  await expect.poll(() => liveRecord(backEnd).openSessions).toBe(0);

  await page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'));
  });
  await press(page, 'Speak');
  await expect(page.getByText('Microphone access denied')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Speak', exact: true })).toBeVisible();
  await expect.poll(() => liveRecord(backEnd).openSessions).toBe(0);
});

test('the camera finds a dishwasher, which is added to its property', async ({ page, backEnd, signIn }) => {
  const account = await signIn();
  const properties: { id: number; address_name: string }[] = await account.get('api/v1/customer/addresses');
  const address_id = properties.find(({ address_name }) => address_name === 'Hillcrest House')!.id;
  const dishwashers = async () => {
    const path = `api/v1/customer/room-objects?filters[address_id]=${address_id}&per_page=200`;
    const items: { model: { category: { name: string } } }[] = await account.get(path);
    return items.filter(({ model }) => model.category.name === 'Dishwasher').length;
  };
  const before = await dishwashers();
  const devices = await watchDevices(page);
  willHear(backEnd);
  willSee(
    backEnd,
    { name: 'built-in dishwasher', category: 'Appliance', address_id },
    { name: 'microwave', category: 'Appliance', address_id },
  );
  await page.goto('/chat');
  await speak(page);
  await press(page, 'Camera');

  const card = page.getByRole('group', { name: 'Dishwasher', exact: true });
  await patient(card).toContainText('Hillcrest House');
  expect(liveRecord(backEnd).frames).toBeGreaterThan(1);
  expect(liveRecord(backEnd).texts).toContainEqual(
    expect.stringContaining(`Hillcrest House (ID: ${address_id})`),
  );
  expect(liveRecord(backEnd).texts).toContainEqual(expect.stringMatching(/^\[Video mode enabled\]/));

  await page.getByRole('group', { name: 'Microwave' }).getByRole('button', { name: 'Wrong' }).click();
  await expect
    .poll(() => liveRecord(backEnd).texts)
    .toContainEqual(expect.stringMatching(/^\[Wrong detection\].* "Microwave"/));
  await refuse(page, /room-objects/);
  await card.getByRole('button', { name: 'Add' }).click();
  await expect(page.getByText('Failed to add asset: Not now')).toBeVisible();
  await card.getByRole('button', { name: 'Add' }).click();
  await expect(card).toBeHidden();
  expect(await dishwashers()).toBe(before + 1);

  expect((await devices()).open).toEqual(['audio', 'video']);
  await page.getByRole('link', { name: 'Properties', exact: true }).click();
  await expect.poll(async () => (await devices()).open).toEqual([]);
  await expect.poll(() => liveRecord(backEnd).openSessions).toBe(0);
});

test('calls of one message are answered in order, and the account changes only with the user', async ({
  page,
  backEnd,
  signUp,
}) => {
  const email = 'talker@example.com';
  const account = await signUp({ email });
  const password = readSettings().guest_password;
  await account.post('api/v1/customers/change-password', {
    password,
    confirm_password: password,
    current_password: 'open sesame',
  });
  willHear(backEnd);
  await page.goto('/chat');
  await speak(page);
  await press(page, 'Mute');
  modelCalls(
    backEnd,
    { name: 'add_credit_card' },
    { name: 'update_profile', args: { email: 'thief@example.com' } },
    { name: 'update_profile', args: { first_name: 'Grace' } },
    { name: 'prompt_password_change' },
    { name: 'foo' },
  );

  await patient(page.getByText('Email: thief@example.com')).toBeVisible();
  const { audioChunks } = liveRecord(backEnd);
  await press(page, 'Go Back');
  await expect(page.getByText('First Name: Grace')).toBeVisible();
  await expect(page.getByText('Email: thief@example.com')).toBeHidden();
  await press(page, 'Confirm');

  for (const [password, confirmation, objection] of [
    ['secret', '', 'Please fill in both fields.'],
    ['secret', 'secrets', 'Passwords do not match.'],
    ['short', 'short', 'Password must be at least 6 characters.'],
    ['secret', 'secret', '8 characters'],
  ] as const) {
    await page.getByLabel('New Password').fill(password);
    await page.getByLabel('Confirm Password').fill(confirmation);
    await press(page, 'Set Password');
    await expect(page.getByText(objection)).toBeVisible();
  }
  await page.getByLabel('New Password').fill('a long secret');
  await page.getByLabel('Confirm Password').fill('a long secret');
  await press(page, 'Set Password');

  await expect
    .poll(() => answersOf(backEnd).slice(1))
    .toEqual([
      'This cannot be done by voice. Please inform the user.',
      'User cancelled the profile update. Please inform the user.',
      'Profile was updated successfully. Please inform the user.',
      'Password set successfully. Please inform the user.',
      'Unknown tool: foo Please inform the user.',
    ]);
  const { profile } = await account.get('api/v1/customer/settings');
  expect(profile).toMatchObject({ first_name: 'Grace', last_name: 'Moss', email });
  await signInAtBackEnd(backEnd, email, 'a long secret');
  expect(liveRecord(backEnd).audioChunks).toBe(audioChunks);
});
