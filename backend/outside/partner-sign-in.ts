import { randomUUID } from 'node:crypto';
import { html } from 'hono/html';
import { z } from 'zod';
import { fail, text, type App, type Call } from '../http.ts';
import { query } from '../query.ts';
import { kind, platform, type Store } from '../store.ts';

/** The vendors that have a sign-in page, by the key in the page's address. */
export const signInVendors = new Map([
  ['ownerrez', 'OwnerRez'],
  ['smoobu', 'Smoobu'],
  ['hospitable', 'Hospitable'],
  ['remotelock', 'RemoteLock'],
]);

const codes = kind<{ code: string; vendor: string }>('partner-code', ({ code }) => code);

/** The code that a person gets for pressing "Allow" on this vendor's page. */
export const issueCode = (store: Store, vendor: string): string =>
  store.create(codes, platform, { code: randomUUID(), vendor }).code;

/** A code works once, and only for the vendor that issued it. */
export function redeemCode(store: Store, vendor: string, code: unknown): void {
  const issued = typeof code === 'string' ? store.find(codes, code) : undefined;
  if (issued?.vendor !== vendor) fail(422, `This ${vendor} sign-in is not valid, or was already used`);
  store.remove(codes, platform, issued.id);
}

/** The vendor, and the address for the answer, which must belong to the application. */
function readRequest(c: Call): { vendor: string; back: URL } {
  const key = c.req.param('vendor') ?? '';
  const vendor = signInVendors.get(key) ?? fail(404, 'This vendor has no sign-in page.');
  const { redirect_uri, state } = query(
    c,
    z.object({ redirect_uri: text.optional(), state: text.optional() }),
  );
  const { origin } = new URL(c.req.url);
  const back = URL.parse(redirect_uri ?? `/authorization/${key}`, origin);
  if (!back || ![origin, new URL(c.var.address).origin].includes(back.origin)) {
    fail(422, 'This page returns only to the application on this machine.');
  }
  if (state) back.searchParams.set('state', state);
  return { vendor, back };
}

/** Serves the sign-in pages: "/local/partner/KEY" replaces the vendor's own address. */
export function partnerSignIn(app: App): void {
  for (const path of [
    '/local/partner/:vendor/oauth/authorize',
    '/local/partner/:vendor/en/oauth/authorize',
  ]) {
    app.get(path, (c) => c.html(signInPage(readRequest(c).vendor)));
    app.post(path, async (c) => {
      const { vendor, back } = readRequest(c);
      const { answer } = await c.req.parseBody();
      if (answer === 'allow') back.searchParams.set('code', issueCode(c.var.store, vendor));
      else back.searchParams.set('error', 'access_denied');
      return c.redirect(back, 303);
    });
  }
}

const signInPage = (vendor: string) =>
  html`<!doctype html>
    <html lang="en">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${vendor} (local)</title>
      <style>
        main {
          max-width: 26rem;
          margin: 15vh auto;
          padding: 1rem;
          font:
            1rem/1.5 system-ui,
            sans-serif;
        }
        button {
          margin-right: 0.5rem;
          padding: 0.5rem 1.5rem;
          font: inherit;
        }
      </style>
      <main>
        <h1>Connect ${vendor} to VESK?</h1>
        <p>
          This page of the local back end stands in for the sign-in at ${vendor}. What it shares is sample
          data.
        </p>
        <form method="post">
          <button name="answer" value="allow">Allow</button>
          <button name="answer" value="deny">Deny</button>
        </form>
      </main>
    </html>`;
