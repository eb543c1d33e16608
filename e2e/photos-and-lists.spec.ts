import type { Locator, Page } from '@playwright/test';
import { expect, phone, test } from './support/test.ts';

const example = (page: Page, heading: string) =>
  page.locator('app-example').filter({ has: page.getByRole('heading', { name: heading, exact: true }) });

test('photos open in full and lead to each other', async ({ page }) => {
  await page.goto('/component-showcase');
  const photo = example(page, 'Carousel').getByRole('button', { name: 'Slide 1' });
  const viewer = page.getByRole('dialog', { name: 'Photo' });

  await photo.press('Enter');
  await expect(viewer.getByRole('img')).toHaveAccessibleName('Slide 1');
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('ArrowRight');
  await expect(viewer).toContainText('3 / 3');
  await expect(viewer.getByRole('img')).toHaveAccessibleName('Slide 3');
  await page.keyboard.press('Escape');
  await expect(viewer).toBeHidden();
  await expect(photo).toBeFocused();

  await photo.click();
  await page.mouse.click(5, 5);
  await expect(viewer).toBeHidden();
});

test('a carousel is moved by its buttons and by dragging, which opens no photo', async ({ page }) => {
  await page.goto('/component-showcase');
  const carousel = example(page, 'Carousel');
  const slide = (number: number) => carousel.getByRole('button', { name: `Slide ${number}` });
  await carousel.getByRole('button', { name: 'Next' }).click();
  await expect(slide(2)).toBeInViewport({ ratio: 1 });
  await expect(slide(1)).not.toBeInViewport();

  await drag(page, slide(2), -200, 0);
  await expect(slide(3)).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(carousel.getByRole('button', { name: 'Next' })).toBeDisabled();
});

test('a carousel whose last photos were removed marks the one in view', async ({ page }) => {
  await page.goto('/component-showcase');
  const upload = example(page, 'File Upload Component');
  const content = Buffer.from('R0lGODlhAQABAAAAACwAAAAAAQABAAA=', 'base64');
  const photos = [1, 2, 3, 4, 5].map((name) => ({
    name: `${name}.png`,
    mimeType: 'image/png',
    buffer: content,
  }));
  await upload.locator('input[type=file]').setInputFiles(photos);
  const marks = upload.locator('.carrousel-bullets button');
  await marks.last().click();
  await expect(marks.last()).toHaveClass('active');
  await upload.getByRole('button', { name: 'Delete' }).last().click();
  await upload.getByRole('button', { name: 'Delete' }).last().click();
  await expect(marks.last()).toHaveClass('active');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a photo fits the window', async ({ page }) => {
    await page.goto('/component-showcase');
    await example(page, 'Image Viewer').getByRole('button', { name: 'By day' }).tap();
    const photo = page.getByRole('dialog').getByRole('img');
    await expect(photo).toBeInViewport({ ratio: 1 });
    // 90 % of the width of the window, in the shape of the photo.
    expect(await photo.boundingBox()).toMatchObject({ width: 351, height: 263.25 });
  });
});

test('a list is put in order by dragging', async ({ page }) => {
  await page.goto('/component-showcase');
  const rooms = example(page, 'Drag Drop List').getByRole('listitem');
  await drag(page, rooms.first(), 0, 110);
  await expect(rooms).toHaveText(['Bedroom', 'Patio', 'Kitchen']);
});

test('a list is put in order by keyboard, across connected lists', async ({ page }) => {
  await page.goto('/component-showcase');
  const lists = example(page, 'Connected Lists').getByRole('list');
  const pros = (list: number) => lists.nth(list).getByRole('listitem');

  await pros(0).first().getByRole('button', { name: 'Move Down' }).press('Enter');
  await expect(pros(0)).toHaveText(['Lee Sanders', 'Ana Ruiz']);
  await page.keyboard.press('ArrowDown');
  await expect(pros(0)).toHaveText(['Lee Sanders']);
  await expect(pros(1)).toHaveText(['Ana Ruiz']);
  await page.keyboard.press('ArrowUp');
  await expect(pros(0)).toHaveText(['Lee Sanders', 'Ana Ruiz']);
  await expect(pros(1)).toHaveText(['No Pros Blocked']);
  await expect(pros(0).last().getByRole('button', { name: 'Move Up' })).toBeFocused();
});

async function drag(page: Page, element: Locator, x: number, y: number): Promise<void> {
  await element.scrollIntoViewIfNeeded();
  const box = (await element.boundingBox())!;
  const [startX, startY] = [box.x + box.width / 2, box.y + box.height / 2];
  await page.mouse.move(startX, startY);
  await page.mouse.down();
  await page.mouse.move(startX + x, startY + y, { steps: 10 });
  await page.mouse.up();
}
