import { gunzipSync } from 'node:zlib';
import type { Page, Request } from '@playwright/test';

const SETTINGS: Record<string, string> = {
  production: '!0',
  posthog_enabled: '!0',
  posthog_api_key: '"key"',
  // The analytics' own settings begin with this one. They would ignore a browser that a test drives.
  autocapture: '!1,opt_out_useragent_filter:!0',
  sentry_dsn: '"https://key@errors.example/1"',
  session_collector_url: '"https://collector.example/"',
  session_record_url: '"https://collector.example/records"',
};
const SERVICES = {
  analytics: /^http:\/\/[^/]+\/a\//,
  'error reporting': /^https:\/\/errors\.example\//,
  'session collector': /^https:\/\/collector\.example\//,
};

/**
 * Gives the application that this page loads a deployment's outside services. Returns what each of them has been
 * sent so far: addresses, headers and bodies.
 */
export async function watchOutsideServices(page: Page): Promise<Record<keyof typeof SERVICES, string[]>> {
  const sent: Record<keyof typeof SERVICES, string[]> = {
    analytics: [],
    'error reporting': [],
    'session collector': [],
  };
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const code = (await response.text()).replace(/\b(\w+):(?:``|""|!1)/g, (setting, name: string) =>
      name in SETTINGS ? `${name}:${SETTINGS[name]}` : setting,
    );
    await route.fulfill({ response, body: code });
  });
  for (const [name, address] of Object.entries(SERVICES) as [keyof typeof SERVICES, RegExp][]) {
    await page.route(address, async (route) => {
      sent[name].push(textOf(route.request()));
      await route.fulfill({ json: {}, headers: { 'Access-Control-Allow-Origin': '*' } });
    });
  }
  return sent;
}

function textOf(request: Request): string {
  const body = request.postDataBuffer();
  const isPacked = body?.[0] === 0x1f && body[1] === 0x8b;
  const text = (isPacked ? gunzipSync(body) : (body ?? '')).toString();
  const [, packed] = /^data=([^&]+)/.exec(text) ?? [];
  const plain = packed ? Buffer.from(decodeURIComponent(packed), 'base64').toString() : text;
  return `${request.url()}\n${JSON.stringify(request.headers())}\n${plain}`;
}
