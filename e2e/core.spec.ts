import { expect, phone, test } from './support/test.ts';

for (const [who, role, name] of [
  ['visitor', 'heading', 'Easily keep properties clean'],
  ['customer', 'button', 'Maya Torres'],
] as const) {
  test(`a ${who} starts without an error or a warning`, async ({ page, signIn }) => {
    const messages: string[] = [];
    page.on('console', (message) => {
      if (['error', 'warning'].includes(message.type())) messages.push(message.text());
    });
    // Browsers without a graphics card complain about the map.
    await page.addInitScript(() => (HTMLCanvasElement.prototype.getContext = () => null));
    if (who === 'customer') await signIn();
    await page.goto('/');
    await expect(page.getByRole(role, { name })).toBeVisible();
    expect(messages).toEqual([]);
  });
}

test('an old link opens its page', async ({ page }) => {
  await page.goto('/?a=1#/component-showcase?step=2');
  await expect(page).toHaveURL('/component-showcase?step=2&a=1');
  await expect(page.getByRole('heading', { name: 'Vesk UI Components Showcase' })).toBeVisible();
});

for (const [window, size, remembers] of [
  ['wide', { width: 1280, height: 800 }, false],
  ['wide', { width: 1280, height: 800 }, true],
  ['narrow', { width: 390, height: 844 }, false],
  ['narrow', { width: 390, height: 844 }, true],
] as const) {
  const place = `in a ${window} window${remembers ? ' of a browser that remembers the failure' : ''}`;
  test(`a page whose code did not come opens once the connection is back, ${place}`, async ({
    page,
    signIn,
  }) => {
    // Some browsers fetch the code again, others do so only for a new document.
    const failed = new Set<string>();
    if (remembers) {
      page.on('requestfailed', (request) => failed.add(request.url()));
      page.on('domcontentloaded', () => failed.clear());
      await page.route(
        ({ href }) => /chunk-/.test(href) && failed.has(href),
        (route) => route.abort(),
      );
    }
    await signIn();
    await page.setViewportSize(size);
    await page.goto('/more');
    const entry = page.getByRole('main').getByRole('button', { name: 'Contact Info' });
    await expect(entry).toBeVisible();
    await page.context().setOffline(true);
    await entry.click();
    await expect(page.getByText('This page could not be loaded.')).toBeVisible();
    await page.context().setOffline(false);
    // The same press within half a second counts as one.
    await page.waitForTimeout(500);
    await (window === 'wide' ? page.getByRole('button', { name: 'Try Again' }) : entry).click();
    await expect(page.getByLabel('First Name')).toHaveValue('Maya');
    // What came in the same document is in the panel, above the page with the entry.
    const close = page.getByRole('dialog').getByRole('button', { name: 'Close', exact: true });
    await ((await close.isVisible()) ? close.click() : page.goBack());
    await expect(entry).toBeVisible();
  });
}

test.describe(() => {
  test.use({ savesData: false });
  test('the pages of the menu open without a connection, since their code has come before', async ({
    page,
    signIn,
  }) => {
    await signIn();
    let requests = 0;
    page.on('request', () => requests++);
    await page.goto('/more');
    await expect(page.getByRole('main').getByRole('button', { name: 'Contact Info' })).toBeVisible();
    for (let seen = 0; seen < requests; await page.waitForTimeout(2000)) seen = requests;
    await page.context().setOffline(true);
    await page.getByRole('link', { name: 'Messages' }).click();
    await expect(page).toHaveURL('/messages');
    await expect(page.getByRole('heading', { name: 'Messages' })).toBeVisible();
  });
});

test.describe('a visit that begins on a bad connection', () => {
  test.use(phone);

  test('offers to try again and to go back, even if no page has loaded', async ({ page, signIn }) => {
    await signIn();
    const start = await (await page.request.get('/overview')).text();
    const breaks = () =>
      page.route('**/chunk-*.js', (route) =>
        start.includes(new URL(route.request().url()).pathname.slice(1)) ? route.continue() : route.abort(),
      );
    await breaks();
    await page.goto('/contact-info?from=mail');
    const again = page.getByRole('button', { name: 'Try Again' });
    await expect(again).toBeVisible();
    await page.unroute('**/chunk-*.js');
    await again.click();
    await expect(page.getByLabel('First Name')).toHaveValue('Maya');
    await expect(page).toHaveURL('/contact-info?from=mail');

    await breaks();
    await page.reload();
    await expect(again).toBeVisible();
    await page.unroute('**/chunk-*.js');
    await page.getByRole('button', { name: 'Back' }).click();
    await expect(page).toHaveURL('/overview');
    await expect(again).toBeHidden();
  });
});

test('live events go on after an interruption without losing one', async ({ page, signUp, backEnd }) => {
  const client = await signUp();
  const { customer_account } = await client.get('api/v1/customer/me');
  // The first connection breaks off after one event, and another one happens.
  const body = 'id: 0\nevent: notification.received\ndata: {}\n\n';
  await page.route('**/sse?*', (route) => route.fulfill({ contentType: 'text/event-stream', body }), {
    times: 1,
  });
  backEnd.events.publish(customer_account.id, 'notification.received', {});

  const resumed = page.waitForRequest(/\/sse\?.*last_event_id=0/);
  await page.goto('/more');
  await resumed;
  // Whenever the page hears of a notification, it reads them again.
  await page.waitForRequest('**/notifications?*', { timeout: 15_000 });
});

/** What a camera writes into a photo: 33.5 S, 70.75 W on 5 March 2024 at 14:30. */
const TAKEN = Buffer.from(
  '/+EAukV4aWYAAElJKgAIAAAAAgBphwQAAQAAACYAAAAliAQAAQAAAEwAAAAAAAAAAQADkAIAFAAAADgAAAAAAAAAMjAyNDowMzowNSAxNDozMDow' +
    'MAAEAAEAAgACAAAAUwAAAAIABQADAAAAggAAAAMAAgACAAAAVwAAAAQABQADAAAAmgAAAAAAAAAhAAAAAQAAAB4AAAABAAAAAAAAAAEAAABGAAAA' +
    'AQAAAC0AAAABAAAAAAAAAAEAAAA=',
  'base64',
);

test('a photo arrives with its date and place', async ({ page, signUp }) => {
  const client = await signUp();
  const address = {
    address1: '1 Elm Street',
    city: 'Austin',
    zip: '78701',
    add_state: 'TX',
    country_code: 'US',
  };
  const { id } = await client.post('api/v1/customer/addresses', address);
  await page.addInitScript((addressId) => localStorage.setItem('addressId', addressId), String(id));
  await page.goto('/access-notes');
  const picture = await page.screenshot({ type: 'jpeg' });
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Add Photo' }).first().click();
  await (
    await dialog
  ).setFiles({
    name: 'gate.jpg',
    mimeType: 'image/jpeg',
    buffer: Buffer.concat([picture.subarray(0, 2), TAKEN, picture.subarray(2)]),
  });
  await page.getByLabel('Add the photo caption').fill('Gate');
  await page.getByRole('button', { name: 'Save Changes' }).click();
  await expect(page).toHaveURL(/overview/);

  const { photo_notes } = await client.get(`api/v1/customer/addresses/${id}`);
  const photo = await page.request.get(photo_notes[0].photo_url);
  expect(photo.headers()).toMatchObject({
    'x-amz-meta-date': await page.evaluate(() => new Date(2024, 2, 5, 14, 30).toISOString()),
    'x-amz-meta-latitude': '-33.5',
    'x-amz-meta-longitude': '-70.75',
  });
});

for (const [device, options] of Object.entries({ 'a computer': {}, 'a phone': phone })) {
  test.describe(`on ${device}`, () => {
    test.use(options);

    for (const [address, name] of [
      ['add-reservation', 'Add Reservation'],
      ['chat', 'Speak'],
    ] as const) {
      test(`a notice leaves "${name}" free to be pressed`, async ({ page, signIn }) => {
        await signIn();
        await page.addInitScript(() => localStorage.setItem('wasLoggedOutDueToCacheIssue', 'true'));
        await page.goto(`/${address}`);
        const notice = page.getByText('There was an issue with your cache');
        await expect(notice).toBeVisible();
        await page.getByRole('button', { name }).click({ trial: true, timeout: 5000 });
        await expect(notice).toBeVisible();
      });
    }
  });
}
