import type { Page } from '@playwright/test';

const BACK_END = /\/api\/v\d\//;

/** Refuses the first request of this method whose body has the text. */
export async function failOnce(page: Page, path: string, method: string, text = '') {
  let hasFailed = false;
  await page.route(`**/${path}`, (route) => {
    const request = route.request();
    if (hasFailed || request.method() !== method || !(request.postData() ?? '').includes(text))
      return route.fallback();
    hasFailed = true;
    return route.fulfill({ status: 500, json: { error: { message: 'Out of order.' } } });
  });
}

/** Lets the first creation at this path arrive, and loses its answer. */
export async function loseAnswer(page: Page, path: string) {
  let isLost = false;
  await page.route(`**/${path}`, async (route) => {
    if (isLost || route.request().method() !== 'POST') return route.fallback();
    isLost = true;
    await route.fetch();
    return route.abort();
  });
}

/** The same for any write at this path, and from then on the whole line is down until the result is called. */
export async function breakLine(page: Page, path: string): Promise<() => void> {
  let state: 'up' | 'down' | 'mended' = 'up';
  await page.route(BACK_END, async (route) => {
    const request = route.request();
    if (state === 'down') return route.abort();
    const isMeant = request.method() !== 'GET' && new URL(request.url()).pathname.endsWith(`/${path}`);
    if (state === 'mended' || !isMeant) return route.fallback();
    await route.fetch();
    state = 'down';
    return route.abort();
  });
  // The route stays: taking it away while a request passes through can leave that one without any answer.
  return () => {
    state = 'mended';
  };
}
