/*
 * Follows the mapping of a property from its rooms and the outline of its lot to a recorded tour
 * and one stored request, with the mouse in the panel and with a finger on the phone. A shorter
 * test adds and deletes a single room. Camera and microphone are replaced by the browser's fake
 * devices, and watchDevices tells which of them are still open. Uploads and answers are made to
 * fail on the way, and the account is read at the end to see that repeating left no duplicates.
 */
import type { Page } from '@playwright/test';
import { findBrowser } from '../scripts/browser.ts';
import { failOnce, loseAnswer } from './support/failing-requests.ts';
import { fakeDevices, watchDevices } from './support/fake-devices.ts';
import { openWith } from './support/open-with.ts';
import { press } from './support/paying.ts';
import { type Account, expect, phone, test } from './support/test.ts';

// Launch options belong to the worker, so Playwright accepts them at the top of a file but not
// inside a describe block.
test.use({ launchOptions: { executablePath: findBrowser(), args: fakeDevices() } });

const REQUESTS = 'api/v1/customer/genome/address-map-requests';
const home = { address1: '1 Elm Street', city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };
/** As shares of the picture. */
const CORNERS = [
  [0.2, 0.15],
  [0.8, 0.15],
  [0.8, 0.8],
  [0.2, 0.8],
] as const;

const addHome = async (account: Account): Promise<number> =>
  (await account.post('api/v1/customer/addresses', home)).id;
const roomsOf = (account: Account, id: number) =>
  account.get(`api/v1/instructions/addresses/${id}/address-rooms`);
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

/**
 * Draws the first `count` corners: a drag makes the first side, single clicks or taps set the
 * corners between, and a double click or a long hold on the last corner closes the outline.
 */
async function drawLot(page: Page, by: 'mouse' | 'finger', count: number = CORNERS.length) {
  const picture = page.getByRole('application', { name: 'Select Your Lot' });
  // Hovering scrolls the picture into view and waits until it stands still. Measured earlier, the
  // box would give points beside the picture.
  await picture.hover();
  const box = (await picture.boundingBox())!;
  const [first, second, ...others] = CORNERS.slice(0, count).map(([x, y]) => ({
    x: box.x + x * box.width,
    y: box.y + y * box.height,
  }));
  // With four corners, `others` holds the third and fourth, and the fourth becomes the last. With
  // two it is empty, so the second corner is used again and the outline is closed as a mere line.
  const last = others.pop() ?? second!;
  if (by === 'mouse') {
    await page.mouse.move(first!.x, first!.y);
    await page.mouse.down();
    await page.mouse.move(second!.x, second!.y, { steps: 3 });
    await page.mouse.up();
    for (const { x, y } of others) await page.mouse.click(x, y);
    return page.mouse.dblclick(last.x, last.y);
  }
  const screen = await page.context().newCDPSession(page);
  // Each touch says when it happened, so that the machine's speed makes neither a tap nor a hold.
  let timestamp = Date.now() / 1000;
  // Times are in seconds and add up from call to call, so each number is the gap since the
  // previous touch. An end carries no touch points, as the protocol demands.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', seconds: number, at?: typeof first) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: at ? [at] : [],
      timestamp: (timestamp += seconds),
    });
  await touch('touchStart', 0, first);
  await touch('touchMove', 0.1, second);
  await touch('touchEnd', 0.2);
  for (const corner of others) {
    await touch('touchStart', 0.4, corner);
    // The page hears of this tap's end only after the time of a hold.
    await expect(picture.locator('polygon').last()).toHaveCSS('fill-opacity', '0.65');
    // Dated 0.05 s after its start, however long the check above took, so it still counts as a
    // tap.
    await touch('touchEnd', 0.05);
  }
  await touch('touchStart', 0.4, last);
  // 0.7 s makes this touch a hold, which finishes the outline as the double click does for the
  // mouse.
  await touch('touchEnd', 0.7);
}

// The map is not the subject here.
test.beforeEach(({ page }) =>
  page.addInitScript(() => (HTMLCanvasElement.prototype.getContext = () => null)),
);

// Each layout is paired with its own way of pointing, which drawLot needs to know.
for (const [place, device, by] of [
  ['in the panel', { viewport: { width: 1280, height: 900 } }, 'mouse'],
  ['on a phone', phone, 'finger'],
] as const) {
  test.describe(place, () => {
    test.use(device);

    test('a property is mapped, from its size to one request', async ({ page, signUp }) => {
      test.slow();
      const account = await signUp();
      const id = await addHome(account);
      // The watching has to begin before the page is opened, so that no device is opened
      // unnoticed.
      const devices = await watchDevices(page);
      await openWith(page, 'add-item', {});
      await press(page, 'Scan Your Property');
      await expect(heading(page, 'Please tell us more about:')).toBeVisible();
      for (const name of ['Number of Bedrooms', 'Number of Floors']) {
        await page.getByRole('combobox', { name }).click();
        await page.getByRole('listbox', { name }).getByRole('option', { name: '5', exact: true }).click();
      }
      await press(page, 'Next');

      await press(page, 'Edit Rooms');
      await page.getByRole('region', { name: 'Floor 5' }).getByRole('button', { name: 'Bedroom 4' }).click();
      // The form must take floor and type from the room that was pressed, before anything is
      // changed.
      await expect(page.getByRole('combobox', { name: 'Floor', exact: true })).toHaveText('Floor 5');
      await expect(page.getByRole('combobox', { name: 'Room Type' })).toHaveText('Bedroom');
      await page.getByLabel('Room Name').fill('Nursery');
      await press(page, 'Save Changes');
      await press(page, 'Confirm Rooms');
      await expect(page.getByRole('listitem').filter({ hasText: 'Nursery' })).toBeVisible();
      await press(page, 'Next');
      await press(page, 'No');
      await expect(page.getByRole('button', { name: 'tap here' })).toBeVisible();
      await press(page, 'Yes');

      // Two corners enclose no area, so the outline is refused. The full one drawn afterwards must
      // replace it.
      await drawLot(page, by, 2);
      await press(page, 'Looks Good');
      await expect(page.getByText('You may only have one Lot Selection, use Retry')).toBeVisible();
      await drawLot(page, by);
      await expect(page.getByRole('button', { name: 'Retry' })).toBeEnabled();
      // On the phone the page is loaded anew here: the finished outline has to survive that, as it
      // is confirmed right after without being drawn again.
      if (by === 'finger') await page.reload();
      await press(page, 'Looks Good');

      await press(page, 'Next');
      // The button is enabled once the camera is ready. Going back from here must release the
      // camera, which the list of open devices shows.
      await expect(page.getByRole('button', { name: 'Start Recording' })).toBeEnabled();
      await page.getByRole('button', { name: 'Back', exact: true }).last().click();
      await expect(page.getByRole('button', { name: 'Skip This' })).toBeVisible();
      expect((await devices()).open).toEqual([]);
      await press(page, 'Next');
      let uploads = 0;
      // The counter is raised only for PUT, because && stops before it for other methods. The
      // first upload is refused with a message and the next one passes.
      await page.route('**/property-recording/*', (route) =>
        route.request().method() === 'PUT' && ++uploads === 1
          ? route.fulfill({ status: 403, json: { error: { message: 'Not now.' } } })
          : route.fallback(),
      );
      await press(page, 'Start Recording');
      await expect(page.locator('.bubble').first()).toBeAttached();
      // A recording that holds no picture yet is dropped.
      await page.getByLabel('Camera', { exact: true }).evaluate(async (video: HTMLVideoElement) => {
        // Waits for six frames to be shown instead of a fixed time, so a slow machine gets a
        // usable recording as well.
        for (let frame = 0; frame < 6; frame++)
          await new Promise((shown) => video.requestVideoFrameCallback(shown));
      });
      await press(page, 'Stop Recording');
      await expect(page.getByText('Not now.')).toBeVisible();
      // The refused recording is kept and sent again without recording anew.
      await press(page, 'Upload Again');
      const recording = page.getByLabel('Your recording');
      // A time above zero proves that the recording really plays, not just that the element is
      // there.
      await expect
        .poll(() => recording.evaluate((video: HTMLVideoElement) => video.currentTime))
        .toBeGreaterThan(0);
      expect((await devices()).open).toEqual([]);

      // The request arrives but its answer does not. The second press must find or reuse it, since
      // exactly one is expected below.
      await loseAnswer(page, REQUESTS);
      await press(page, 'Looks Good');
      await expect(page.getByText('No connection.')).toBeVisible();
      await press(page, 'Looks Good');
      await expect(page.getByText('Scan Complete! This can take 72 hours')).toBeVisible();
      await expect(page).toHaveURL(`/overview?propertyId=${id}`);

      // The corners are stored in a picture 1280 wide, whatever its size on the screen: 0.2
      // becomes 256, 0.15 becomes 192 and 0.8 becomes 1024. A precision of -1 allows a difference
      // of less than 5, for the rounding of the pointer.
      expect(await account.get(`${REQUESTS}/?address_id=${id}`)).toMatchObject([
        {
          house_floor_count: 1,
          satellite_image_s3_url: expect.stringMatching(`/${id}/map/\\d{33,}$`),
          house_tour_video_s3_url: expect.stringMatching(/\/property-recording\/\d{33,}$/),
          lot_outline_points: CORNERS.map((corner) =>
            corner.map((share) => expect.closeTo(share * 1280, -1)),
          ),
        },
      ]);
    });
  });
}

test('a room is added once, and deleted', async ({ page, signUp }) => {
  const account = await signUp();
  const id = await addHome(account);
  await page.goto(`/edit-rooms/${id}`);
  await expect(page.getByText('No Rooms Added')).toBeVisible();
  // Without rooms there is nothing to confirm, so the button must not be offered.
  await expect(page.getByRole('button', { name: 'Confirm Rooms' })).toBeHidden();
  await press(page, 'Add Room');
  const panel = page.getByRole('dialog');
  const add = panel.getByRole('button', { name: 'Add Room', exact: true });
  await add.click();
  await expect(page.getByText('Please enter the name of the room.')).toBeVisible();
  const name = panel.getByRole('combobox', { name: 'Room', exact: true });
  // The type follows from the typed name: "Guest bathroom" sets Bathroom without a choice.
  await name.fill('Guest bathroom');
  await expect(panel.getByRole('combobox', { name: 'Room Type' })).toHaveText('Bathroom');
  await name.fill('liv');
  // The option's long label is for choosing only; the room is stored under the shorter name
  // "Living Room".
  await page.getByRole('option', { name: 'Living Room / Family Room' }).click();
  await loseAnswer(page, `addresses/${id}/rooms`);
  // One press is enough here although the answer is lost: the page moves on to the property, and
  // the account holds the room once.
  await add.click();
  await expect(page).toHaveURL(`/overview?propertyId=${id}`);
  expect(await roomsOf(account, id)).toMatchObject([
    { name: 'Living Room', floor: 1, category: 'living_room' },
  ]);

  await page.goto(`/edit-rooms/${id}`);
  await press(page, 'Living Room');
  await expect(heading(page, 'Living Room Info')).toBeVisible();
  await press(page, 'Delete Room');
  await failOnce(page, 'rooms/*', 'DELETE');
  const question = page.getByLabel('Delete Room?');
  await question.getByRole('button', { name: 'Delete Room' }).click();
  // The question stays open with the error, so the deletion can be repeated in place. The page
  // moves on only when it has succeeded.
  await expect(question.getByText('Out of order.')).toBeVisible();
  await question.getByRole('button', { name: 'Delete Room' }).click();
  await expect(page).toHaveURL(`/overview?propertyId=${id}`);
  expect(await roomsOf(account, id)).toEqual([]);
});
