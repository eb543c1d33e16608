import type { Page } from '@playwright/test';
import { assistantWrites, openItem } from '../backend/concierge/tickets.ts';
import { holdAssistant } from '../backend/outside/assistant.ts';
import { askForCard } from '../backend/outside/concierge.ts';
import { conciergeItems } from '../backend/records/concierge-item.ts';
import { cardsOf } from '../backend/records/payment-method.ts';
import { Client, signIn as signInAtBackEnd } from '../backend/tests/client.ts';
import { clockText, longDate } from '../backend/jobs/times.ts';
import { addresses } from '../backend/records/address.ts';
import { jobsAt, nextJob } from '../backend/records/job.ts';
import { Session } from '../backend/session.ts';
import { press, solveCaptcha, typeCard } from './support/paying.ts';
import { expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const box = (page: Page) => page.getByRole('textbox', { name: 'What can we do for you?' });
const log = (page: Page) => page.getByRole('log', { name: 'Messages' });
const said = (page: Page, text: string) => log(page).getByText(text, { exact: true });
const working = (page: Page) => page.getByRole('status', { name: 'The assistant is working' });
const greeting = (page: Page) => page.getByRole('heading', { name: 'How can we help?' });
const select = (page: Page) => page.locator('app-session-select').getByRole('button');
const row = (page: Page, title: string) => page.getByRole('listitem').filter({ hasText: title });
const isWide = (page: Page) => page.viewportSize()!.width > 710;

async function say(page: Page, text: string): Promise<void> {
  await box(page).fill(text);
  await button(page, 'Send').click();
}

async function openChat(page: Page, title: string): Promise<void> {
  await (isWide(page) ? select(page) : button(page, 'Chat History')).click();
  await page.getByRole('button', { name: new RegExp(`^${title} .`) }).click();
  // The select of a new chat is called "New Chat" too.
  if (isWide(page)) await expect(select(page).first()).toHaveText(new RegExp(title));
}

for (const [size, device] of Object.entries({ wide: {}, phone })) {
  test.describe(size, () => {
    test.use(device);

    test("a quick action fills a new chat, the answer names the schedule's job, and the chat is kept", async ({
      page,
      signIn,
      backEnd,
    }) => {
      const account = await signIn();
      // The phone also goes without live events.
      if (size === 'phone') await page.route('**/sse?*', (route) => route.abort());
      const session = new Session(backEnd.store, account.token!);
      const property = session.list(addresses).find(({ address_name }) => address_name === 'Sunset Loft')!;
      const job = nextJob(jobsAt(session, property.id))!;
      const release = holdAssistant(backEnd);
      await page.goto(`/overview?propertyId=${property.id}`);
      await press(page, 'Pests');
      await press(page, 'Pest Removal');
      const opening = 'I need pest control services at Sunset Loft.';
      await expect(box(page)).toHaveValue(opening);
      await expect(box(page)).toBeFocused();
      await expect(greeting(page)).toBeVisible();
      const request = `${opening} When is the next job?`;
      await box(page).fill(request);
      await box(page).press('Enter');
      await expect(working(page)).toBeVisible();
      await expect(button(page, 'Attach File')).toBeEnabled();
      await release();
      await expect(log(page)).toContainText(
        `Sunset Loft, ${longDate(job.date)}, ${clockText(job.start_time)}`,
        { timeout: 15_000 },
      );
      await expect(working(page)).toBeHidden();
      await expect(said(page, request)).toHaveCount(1);

      // Only a wide window has the control.
      await page.setViewportSize({ width: 1280, height: 720 });
      await select(page).click();
      await row(page, 'I need pest control').getByRole('button', { name: 'Edit' }).click();
      await page.getByRole('textbox', { name: 'Name' }).fill('The loft');
      await page.keyboard.press('Enter');
      await expect(page.getByText('Subject updated')).toBeVisible();
      if (size === 'phone') await page.setViewportSize(phone.viewport);
      await openChat(page, 'A broken gate');
      await expect(said(page, 'Request escalated (estimated response < 2 hours)')).toBeVisible();
      await page.reload();
      await expect(said(page, 'Request escalated (estimated response < 2 hours)')).toBeVisible();
      await expect(box(page)).toHaveValue('');
      await openChat(page, 'The loft');
      await expect(said(page, request)).toBeVisible();
    });

    test('a guest asks to book, signs up and adds a card in the chat, the first one declined', async ({
      page,
      backEnd,
    }) => {
      if (size === 'phone') await page.route('**/sse?*', (route) => route.abort());
      await page.goto('/overview');
      await press(page, 'For Property Managers / Hosts');
      await expect(page.getByRole('dialog')).toBeHidden();
      const guest = new Client(backEnd, (await page.evaluate(() => localStorage.getItem('vesk_token')))!);
      const { id } = await guest.get(`${api}/me`);

      await page.goto('/chat');
      await expect(greeting(page)).toBeVisible();
      await box(page).pressSequentially('I want to book a cl');
      await expect(page.getByRole('option')).toHaveText(['I want to book a cleaning']);
      for (const key of ['ArrowDown', 'ArrowDown', 'Tab', 'Enter']) await page.keyboard.press(key);
      await expect(said(page, 'Book a cleaning')).toBeVisible();
      await page.getByLabel('First Name').fill('Ana', { timeout: 15_000 });
      await page.getByLabel('Last Name').fill('Reis');
      await page.getByLabel('Email').fill('ana@example.com');
      await page.getByLabel('Password', { exact: true }).fill('a long secret');
      await typeCard(page, '4000000000000002');
      await solveCaptcha(page);
      await press(page, 'Save');
      await expect(page.getByText('Your card was declined.')).toBeVisible();
      await expect(page.getByLabel('First Name')).toBeHidden();
      await typeCard(page, '4242424242424242');
      await press(page, 'Save');
      await expect(page.getByText('Card ending in 4242 saved!')).toBeVisible();
      await expect(log(page)).toContainText('Thank you, your card is on file.', { timeout: 15_000 });
      await expect(working(page)).toBeHidden();

      const ana = await signInAtBackEnd(backEnd, 'ana@example.com', 'a long secret');
      expect(await ana.get(`${api}/me`)).toMatchObject({ id });
      expect(cardsOf(backEnd.store, id).map(({ last4 }) => last4)).toEqual(['4242']);
      await page.reload();
      await expect(log(page)).toContainText('Add Payment Method for Ana (Expired)');
    });
  });
}

test('a failed message comes back with its file, and one whose answer was lost is not sent twice', async ({
  page,
  signUp,
  backEnd,
}) => {
  const { accountId } = await signUp();
  await page.goto('/chat');
  await expect(greeting(page)).toBeVisible();
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Attach File');
  await (await chooser).setFiles({ name: 'note.txt', mimeType: 'text/plain', buffer: Buffer.from('A note') });
  await expect(button(page, 'Remove note.txt')).toBeVisible();
  const creating = /concierge-items$/;
  await page.route(creating, (route) => route.fulfill({ status: 422, json: { message: 'Not now.' } }));
  await say(page, 'Hello');
  await expect(page.getByText('Not now.')).toBeVisible();
  await expect(box(page)).toHaveValue('Hello');
  await expect(button(page, 'Remove note.txt')).toBeVisible();

  await page.route(/concierge-items$|ticket-comments$/, async (route) => {
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Send');
  await expect(log(page)).toContainText('I can tell you your next jobs');
  await say(page, 'My bills');
  await expect(log(page)).toContainText('You have no unpaid bills.');
  await expect(box(page)).toHaveValue('');
  await expect(log(page).locator('app-chat-bubble.own')).toHaveText([/Hello.*note\.txt/, 'My bills']);
  expect(backEnd.store.list(conciergeItems, accountId)).toHaveLength(1);
});

test('a pasted payment link gets no card form, an answer gets thumbs once, and the last chat is deleted', async ({
  page,
  signUp,
  backEnd,
}) => {
  const { accountId } = await signUp();
  const body = `${backEnd.address}/shared-link/${askForCard(backEnd, accountId).uuid}`;
  const { id } = openItem(backEnd, accountId, { type: 'support.other', data: { subject: 'A link', body } });
  assistantWrites(backEnd, accountId, id, { content: 'I see.' });
  openItem(backEnd, accountId, { type: 'support.other', data: { subject: 'Damage Claim', body: 'Hidden' } });
  await page.goto('/chat');
  await expect(log(page).getByRole('link', { name: 'Add Payment Method for Ada' })).toBeVisible();
  await expect(page.locator('app-inline-payment-form')).toHaveCount(0);
  await press(page, 'Thumbs up');
  await expect(page.getByLabel('What did you like?')).toBeFocused();
  await press(page, 'Submit');
  await expect(page.getByText('Feedback submitted')).toBeVisible();
  await expect(button(page, 'Thumbs down')).toBeDisabled();

  await select(page).click();
  await row(page, 'A link').getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Support request deleted')).toBeVisible();
  await expect(greeting(page)).toBeVisible();
});

test('older messages come at the top, and the reader keeps their place', async ({ page, signIn }) => {
  await signIn();
  await page.goto('/chat');
  await openChat(page, 'Getting ready for the season');
  await expect(said(page, 'Answer 60')).toBeInViewport();
  await log(page).evaluate((element) => element.scrollTo(0, 0));
  await expect(said(page, 'Question 11')).toBeAttached();
  await expect(said(page, 'Question 36')).toBeInViewport();
});

test('a question about a bill carries it along, and the next new chat does not', async ({
  page,
  signIn,
  backEnd,
}) => {
  const { accountId } = await signIn();
  const newest = () => backEnd.store.list(conciergeItems, accountId).toSorted((a, b) => b.id - a.id)[0]!;
  const askAboutBill = async () => {
    await page.goto('/billing-history');
    await button(page, 'Billing Item Help').first().click();
    await page.getByRole('dialog').getByRole('button', { name: 'Get Help' }).click();
    await expect(box(page)).toHaveValue('I have a question about my billing: ');
  };
  await askAboutBill();
  await press(page, 'Send');
  await expect(log(page)).toContainText('Your unpaid bills:');
  expect(newest().type).toBe('support.billing');

  await askAboutBill();
  await openChat(page, 'A broken gate');
  await press(page, 'New Chat');
  // The box gets back what was left there. Before that, "Hello" would be added to it.
  await expect(box(page)).toHaveValue('I have a question about my billing: ');
  await say(page, 'Hello');
  await expect(log(page)).toContainText('I can tell you your next jobs');
  expect(newest().type).toBe('support.other');
});

test('the floating chat opens, docks, and closes at a press outside or on a link to a pro', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.goto('/component-showcase');
  await press(page, 'Toggle Chat');
  const chat = page.locator('vesk-expandable-chat');
  const chatButton = (name: string) => chat.getByRole('button', { name, exact: true });
  await box(page).click();
  await openChat(page, 'Who are my pros\\?');
  await page.mouse.click(5, 5);
  await expect(log(page)).toBeHidden();
  await chat.getByRole('button', { name: /^Your pros:.* View Pro/ }).click();

  await chatButton('Dock to side').click();
  await page.mouse.click(5, 5);
  await chatButton('Undock').click();
  await log(page).getByRole('link', { name: 'View Pro' }).first().click();
  await expect(page.locator('app-my-pro-page')).toBeVisible();
  await expect(log(page)).toBeHidden();

  await page.setViewportSize(phone.viewport);
  await page.goto('/component-showcase');
  await press(page, 'Toggle Chat');
  await expect(box(page)).toBeInViewport();
});

test("the sample account's first message is answered, and signing out leaves nothing of the chat", async ({
  page,
  signIn,
}) => {
  const chatKeys = () => page.evaluate(() => Object.keys(localStorage).filter((key) => /chat/i.test(key)));
  await signIn();
  await page.goto('/chat');
  await expect(said(page, 'Who are my pros?')).toBeVisible();
  await say(page, 'My bills');
  await expect(log(page)).toContainText('Your unpaid bills:');
  const { x, y, width } = (await said(page, 'My bills').boundingBox())!;
  await expect(box(page)).toBeFocused();
  await page.mouse.move(x, y + 5);
  await page.mouse.down();
  await page.mouse.move(x + width, y + 5);
  await page.mouse.up();
  expect(await page.evaluate(() => String(getSelection()))).toBe('My bills');
  expect(await chatKeys()).toEqual(['selectedChatSessionId']);

  await button(page, /Maya Torres/).click();
  await press(page, 'Logout');
  await expect(button(page, 'Sign In').first()).toBeVisible();
  expect(await chatKeys()).toEqual([]);
});
