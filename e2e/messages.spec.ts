import type { Page } from '@playwright/test';
import { saveCard } from '../backend/money/methods.ts';
import { cardToken } from '../backend/samples/cards.ts';
import { proWrites } from '../backend/outside/pros.ts';
import { messages } from '../backend/records/message.ts';
import { smartNumbers } from '../backend/records/chat-room.ts';
import { findJob } from '../backend/records/job.ts';
import { breakLine } from './support/failing-requests.ts';
import { openWith } from './support/open-with.ts';
import { type Account, expect, phone, test } from './support/test.ts';

const api = 'api/v1/customer';
const GUEST = 'Guest (206) 555-0177';
const PHOTO = {
  name: 'door.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==',
    'base64',
  ),
};

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const box = (page: Page) => page.getByRole('textbox', { name: 'Send Message' });
const log = (page: Page) => page.getByRole('log', { name: 'Messages' });
const said = (page: Page, text: string) => log(page).getByText(text, { exact: true });
const cards = (page: Page) => page.getByRole('list', { name: 'Conversations' }).getByRole('listitem');
const card = (page: Page, name: string) => cards(page).filter({ has: button(page, name) });

async function proNamed(account: Account, firstName: string) {
  const pros: { id: number; first_name: string; last_name: string }[] = await account.get(
    `${api}/homekeepers`,
  );
  const pro = pros.find(({ first_name }) => first_name === firstName)!;
  return { id: pro.id, name: `${pro.first_name} ${pro.last_name}` };
}

async function attachPhoto(page: Page): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Attach File').click();
  await (await chooser).setFiles(PHOTO);
  await expect(button(page, 'Remove door.png')).toBeVisible();
}

for (const [size, device] of Object.entries({ wide: {}, phone })) {
  test.describe(size, () => {
    test.use(device);

    test('a pro writes, the notification opens the thread, and the answer is everywhere', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const account = await signIn('home@example.com');
      const pro = await proNamed(account, 'Amara');
      const bell = page.locator(size === 'wide' ? 'button:has(> .count)' : 'app-notification-bell');
      const known: { is_read: boolean }[] = await account.get(`${api}/notifications`);
      const unread = known.filter(({ is_read }) => !is_read).length;
      proWrites(backEnd, account.accountId, { homekeeper_id: pro.id, text: 'Which door is it?' });
      await page.goto(size === 'wide' ? '/my-pros' : '/overview');
      await expect(bell).toContainText(String(unread + 1));

      await page
        .getByRole('button', { name: /^Notifications/ })
        .first()
        .click();
      await page.getByRole('list', { name: 'Notifications' }).getByText('Which door is it?').click();
      await expect(said(page, 'Which door is it?')).toBeInViewport();
      await attachPhoto(page);
      await box(page).fill('This one.');
      await box(page).press('Enter');
      await expect(said(page, 'This one.')).toBeVisible();
      await expect(box(page)).toHaveValue('');
      await expect(button(page, 'Remove door.png')).toBeHidden();

      await page.goto('/messages');
      await expect(card(page, pro.name)).toContainText('This one.');
      await expect(card(page, pro.name).getByRole('img', { name: 'door.png' })).toBeVisible();
      await page.goto(`/my-pro/${pro.id}`);
      await page.getByText('This one.').click();
      await expect(said(page, 'This one.')).toBeVisible();
      await expect(page.getByRole('heading', { name: pro.name }).last()).toBeVisible();
      await expect(box(page)).toBeInViewport();
    });

    test('a failed send keeps text and file, and the second try gives one message', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const account = await signIn();
      const pro = await proNamed(account, 'Nina');
      await page.goto('/messages');
      await button(page, 'New Message').click();
      await page.getByRole(size === 'wide' ? 'menuitem' : 'button', { name: pro.name }).click();
      await attachPhoto(page);
      await box(page).fill('Are you free on Friday?');
      await page.route('**/send-message', (route) => route.abort(), { times: 1 });
      await button(page, 'Send').click();
      await expect(page.getByText(/^Error sending message.*No connection/)).toBeVisible();
      await expect(box(page)).toHaveValue('Are you free on Friday?');

      await box(page).press('Enter');
      await expect(said(page, 'Are you free on Friday?')).toBeVisible();
      const sent = backEnd.store
        .list(messages, account.accountId)
        .filter(({ text }) => text.includes('Friday?'));
      expect(sent.map(({ files }) => files.length)).toEqual([1]);
      if (size === 'phone') await button(page, 'Back').click();
      await expect(card(page, pro.name)).toContainText('Are you free on Friday?');
    });

    test('scrolling up through 120 messages keeps the place while a new one arrives', async ({
      page,
      signIn,
      backEnd,
    }) => {
      const account = await signIn();
      const pro = await proNamed(account, 'Marcus');
      await page.clock.install();
      await page.goto('/messages');
      await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('marc');
      await expect(cards(page)).toHaveCount(1);
      await button(page, pro.name).click();
      await expect(said(page, 'Thank you for report 60.')).toBeInViewport();

      const bubbles = log(page).locator('app-bubble app-message-text');
      const placeOf = (text: string) => async () => Math.round((await said(page, text).boundingBox())!.y);
      for (const [oldest, count] of [
        ['Report 36: all rooms are ready.', 101],
        ['Report 11: all rooms are ready.', 122],
      ] as const) {
        // Measured in the same turn as the scroll, before any answer can come.
        const place = await said(page, oldest).evaluate((text) => {
          text.closest('[role=log]')!.scrollTop = 0;
          return Math.round(text.getBoundingClientRect().y);
        });
        await expect(bubbles).toHaveCount(count - 1);
        proWrites(backEnd, account.accountId, { homekeeper_id: pro.id, text: `News ${count}` });
        await page.clock.fastForward(10_000);
        await expect(bubbles).toHaveCount(count);
        await expect.poll(async () => Math.abs((await placeOf(oldest)()) - place)).toBeLessThanOrEqual(1);
      }
      const reports = Array.from({ length: 60 }, (_, index) => [
        `Report ${index + 1}: all rooms are ready.`,
        `Thank you for report ${index + 1}.`,
      ]);
      await expect(bubbles).toHaveText([...reports.flat(), 'News 101', 'News 122']);

      if (size === 'phone') return;
      const menu = page.getByRole('navigation');
      await menu.getByText('Pros', { exact: true }).click();
      await expect(log(page)).toBeHidden();
      await menu.getByText('Messages', { exact: true }).click();
      await expect(said(page, 'Report 11: all rooms are ready.')).toBeInViewport();
    });

    test("a stranger's texts are assigned to a property", async ({ page, signIn }) => {
      await signIn();
      await page.goto('/messages');
      await button(page, GUEST).click();
      await button(page, size === 'wide' ? 'Assign to Property' : 'Assign Number').click();
      const field =
        size === 'wide'
          ? page.locator('app-assignment vesk-header-select')
          : page.getByRole('combobox', { name: 'Assign number to property' });
      await field.click();
      await page
        .getByRole(size === 'wide' ? 'button' : 'option', { name: 'Sunset Loft' })
        .last()
        .click();
      await button(page, size === 'wide' ? 'Save' : 'Assign Number to Property').click();
      await expect(page.locator('app-assignment')).toContainText(/ssigned to.* Sunset Loft/);
      if (size === 'phone') await button(page, 'Back').click();
      await expect(card(page, `${GUEST} @ Sunset Loft`)).toBeVisible();
      await expect(card(page, `${GUEST} @ Sunset Loft`).getByRole('img', { name: 'Unread' })).toBeHidden();
    });
  });
}

test("a guest's draft and late thread stay out of a pro's conversation", async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const pro = await proNamed(account, 'Rosa');
  const { promise: isLetThrough, resolve: letThrough } = Promise.withResolvers<void>();
  await page.route(/shared-inbox\/messages.*proxy_number/, (route) =>
    isLetThrough.then(() => route.continue()),
  );
  await page.goto('/messages');
  await expect(page.getByRole('heading', { name: GUEST })).toBeVisible();
  await box(page).fill('The code is 4471.');

  await button(page, pro.name).click();
  await expect(said(page, 'Done, they are under the sink.')).toBeVisible();
  await expect(box(page)).toHaveValue('');
  const late = page.waitForResponse(/shared-inbox\/messages.*proxy_number/);
  letThrough();
  await late;
  await box(page).fill('Thank you, Rosa.');
  await box(page).press('Enter');
  await expect(said(page, 'Thank you, Rosa.')).toBeVisible();
  await expect(said(page, 'Could we check in early?')).toBeHidden();

  await button(page, GUEST).click();
  await expect(said(page, 'Could we check in early?')).toBeVisible();
  await expect(box(page)).toHaveValue('The code is 4471.');
  const sent = backEnd.store
    .list(messages, account.accountId)
    .filter(({ text }) => /4471|you, Rosa/.test(text));
  expect(sent.map(({ chat_room_key }) => chat_room_key)).toEqual([expect.stringContaining('team_id')]);
});

test('a scroll before the messages are drawn reads no older ones', async ({ page, signIn }) => {
  const account = await signIn();
  const pro = await proNamed(account, 'Marcus');
  const read: (string | null)[] = [];
  await page.clock.install();
  await page.goto('/messages');
  await page.route(/shared-inbox\/messages.*team_id/, async (route) => {
    read.push(new URL(route.request().url()).searchParams.get('page'));
    // The page draws nothing while its clock stands still.
    if (read.length === 1) await page.clock.pauseAt(await page.evaluate(() => Date.now() + 100));
    await route.continue();
  });
  const answer = page.waitForResponse(/shared-inbox\/messages.*team_id/);
  await button(page, pro.name).click();
  await (await answer).finished();
  await log(page).dispatchEvent('scroll');
  await page.clock.resume();
  await expect(said(page, 'Thank you for report 60.')).toBeInViewport();
  expect(read).toEqual(['1']);
});

test('what a pro writes while another tab is open stays unread', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const pro = await proNamed(account, 'Rosa');
  await page.clock.install();
  await page.goto('/messages');
  await button(page, pro.name).click();
  await expect(said(page, 'Done, they are under the sink.')).toBeVisible();
  await page.getByRole('navigation').getByText('Pros', { exact: true }).click();
  await expect(log(page)).toBeHidden();

  const asked: string[] = [];
  page.on('request', (request) => asked.push(new URL(request.url()).pathname));
  proWrites(backEnd, account.accountId, { homekeeper_id: pro.id, text: 'I am at the door.' });
  await page.clock.fastForward(10_000);
  await page.evaluate(() => fetch('/?after'));
  // The menu names the account's numbers, and reads them again.
  expect(asked.filter((path) => /shared-inbox\/(?!list-proxy-numbers)/.test(path))).toEqual([]);
  await page.getByRole('navigation').getByText('Messages', { exact: true }).click();
  await expect(said(page, 'I am at the door.')).toBeVisible();
});

test('"Yes" on a suggestion to reschedule moves the job, whose page then counts nothing unread', async ({
  page,
  signIn,
  backEnd: { store },
}) => {
  const account = await signIn();
  const { job_id = 0, suggestion } = store
    .list(messages, account.accountId)
    .find((entry) => entry.suggestion?.name === 'reschedule_booking')!;
  const job = () => findJob(store, account.accountId, job_id);
  await page.goto(`/job/${job().address_id}/${job_id}`);
  const badge = page.locator('app-job-pro-card vesk-badge');
  await expect(badge).toHaveText('2');
  await button(page, 'Message').click();
  await expect(log(page)).toContainText('Do you want to reschedule this Job?');
  await button(page, 'Yes').click();
  await expect(page.getByText('Job rescheduled successfully')).toBeVisible();
  await expect(log(page)).not.toContainText('Do you want to reschedule this Job?');
  expect([job().date, job().start_time]).toEqual([suggestion?.data.new_date, '09:00']);

  await page.goto(`/job/${job().address_id}/${job_id}`);
  await expect(page.locator('app-job-page')).toContainText(/9:00\s?am/i);
  await expect(button(page, 'Message')).toBeVisible();
  await expect(badge).toBeHidden();
});

test("a number is bought and charged once, even if the answer is lost and the number can't be copied", async ({
  page,
  signUp,
  backEnd,
}) => {
  const account = await signUp();
  saveCard(backEnd.store, account.accountId, cardToken());
  await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'messages:false'));
  await page.addInitScript(
    () => (navigator.clipboard.writeText = () => Promise.reject(new Error('Refused'))),
  );
  await page.route('**/create-proxy-number', (route) => route.fetch().then(() => route.abort()));
  await page.goto('/messages');
  await button(page, 'Guest Number').click();
  await button(page, 'Create Guest Smart Number').click();

  await expect(page.getByText('Number created successfully.', { exact: true })).toBeVisible();
  await expect(page.locator('app-smart-number')).toContainText('(415) 555-');
  await expect(page.locator('app-messages-header')).toContainText('Guest Number: (415) 555-');
  expect(backEnd.store.list(smartNumbers, account.accountId)).toHaveLength(1);
  expect(await account.get(`${api}/charges`)).toMatchObject([{ amount: 3000 }]);
});

test('a newcomer sees the example, and their own conversations after it', async ({ page, signIn }) => {
  await signIn();
  await page.addInitScript(() => localStorage.setItem('aboutThisPageData', 'messages:true'));
  await page.goto('/messages');
  await expect(page.locator('app-thread')).toContainText('That looks wonderful. Thank you, Ana!');
  await expect(page.locator('app-thread img[src*="demo-bedroom"]')).toBeVisible();
  await button(page, 'Ok').click();
  await expect(said(page, 'Could we check in early?')).toBeVisible();
});

test('the single card of a phone keeps an undelivered text', async ({ page, signIn, backEnd }) => {
  const account = await signIn();
  const stop = backEnd.store.list(messages, account.accountId).find(({ text }) => text === 'STOP')!;
  const proxyUser = {
    chatRoomKey: stop.chat_room_key,
    first_name: 'Guest',
    last_name: 'Kim',
    phoneNumber: '1',
  };
  await openWith(page, 'smart-messages', { proxyUser });
  await expect(page.getByRole('heading', { name: 'Messages With Guest Kim' })).toBeVisible();
  await expect(page.locator('app-message').first()).toContainText('You left a charger.');
  await box(page).fill('Hello?');
  await box(page).press('Enter');
  await expect(page.getByText("We couldn't send your message, please try again later!")).toBeVisible();
  await expect(box(page)).toHaveValue('Hello?');
});

test('a message from the single card whose answer is lost arrives once', async ({
  page,
  signIn,
  backEnd,
}) => {
  const account = await signIn();
  const { chat_room_key } = backEnd.store
    .list(messages, account.accountId)
    .find(({ text }) => text === 'Could we check in early?')!;
  const proxyUser = { chatRoomKey: chat_room_key, first_name: 'Guest', last_name: 'Kim', phoneNumber: '1' };
  await openWith(page, 'smart-messages', { proxyUser });
  const texts = page.locator('app-message');
  await expect(texts.filter({ hasText: 'Could we check in early?' })).toBeVisible();
  const repair = await breakLine(page, 'send-message');
  await box(page).fill('From noon on');
  await box(page).press('Enter');
  await expect(page.getByText('No connection.')).toBeVisible();
  repair();
  await box(page).press('Enter');
  await expect(box(page)).toHaveValue('');
  await expect(texts.filter({ hasText: 'From noon on' })).toHaveCount(1);
  const sent = backEnd.store.list(messages, account.accountId).filter(({ text }) => text === 'From noon on');
  expect(sent).toHaveLength(1);
});
