/*
 * Helpers for pages that save changes and take photos: one makes a chosen write fail, the other
 * uploads generated pictures.
 */
import type { Locator, Page } from '@playwright/test';

/** Refuses the nth write to this address. */
export async function refuse(page: Page, address: RegExp, nth = 1) {
  // Reads do not count. With nth = 2 the first write passes, the second gets 422, later ones pass.
  let count = 0;
  await page.route(address, (route) =>
    route.request().method() !== 'GET' && ++count === nth
      ? route.fulfill({ status: 422, json: { message: 'Not now' } })
      : route.fallback(),
  );
}

export async function pickPhotos(page: Page, opener: Locator, count: number) {
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 80, height: 80 } });
  // Awaited only after the click, but begun before it, or the event could be missed.
  const dialog = page.waitForEvent('filechooser');
  await opener.click();
  const files = Array.from({ length: count }, (_, n) => ({
    name: `${n}.png`,
    mimeType: 'image/png',
    buffer,
  }));
  await (await dialog).setFiles(files);
}
