import { readFile } from 'node:fs/promises';
import { join, normalize } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import { etag } from 'hono/etag';
import { getMimeType } from 'hono/utils/mime';
import { fail, plainPath, type App } from './http.ts';

const compress = promisify(brotliCompress);
const compressible = /^(text|application\/(javascript|json|wasm)|image\/svg)/;
// The build puts a hash of the content into the names of code and fonts, but not into those in `assets/`.
const hashed = /^\/(media\/)?[^/]+-[\w-]{8}\.\w+$/;

interface Page {
  type: string;
  body: Uint8Array<ArrayBuffer>;
  compressed?: Promise<Uint8Array<ArrayBuffer>>;
}

/** Files whose names identify their content, so the servers of one process can share them. */
const hashedFiles = new Map<string, Page>();

/**
 * Serves the built application. An address that isn't a file opens the application, whose own router then chooses the
 * page.
 */
export function application(app: App, folder: string): void {
  async function load(path: string): Promise<Page | undefined> {
    const kept = hashedFiles.get(path);
    if (kept) return kept;
    try {
      const body = new Uint8Array(await readFile(join(folder, normalize(path))));
      const page: Page = { type: getMimeType(path) ?? 'application/octet-stream', body };
      if (hashed.test(path)) hashedFiles.set(path, page);
      return page;
    } catch {
      return undefined;
    }
  }

  // Browsers ask again for files that may have changed, but only receive changed ones.
  app.get('*', etag(), async (c) => {
    const path = plainPath(c);
    const isPage = c.req.header('Accept')?.includes('text/html') || !/\.\w+$/.test(path);
    const file = path === '/' ? undefined : await load(path);
    const page =
      file ?? (isPage ? await load('/index.html') : undefined) ?? fail(404, 'This file does not exist.');

    c.header('Content-Type', page.type);
    c.header('X-Content-Type-Options', 'nosniff');
    // Other sites must not show the application in a frame, under buttons of their own. The policy inside the page
    // can't say this.
    if (page.type.startsWith('text/html')) c.header('Content-Security-Policy', "frame-ancestors 'self'");
    if (file && hashed.test(path)) {
      c.header('Cache-Control', 'public, max-age=31536000, immutable');
      // The name identifies the content, so the tag needs no calculation.
      c.header('ETag', `"${path}"`);
    } else {
      c.header('Cache-Control', 'no-cache');
    }
    if (!compressible.test(page.type)) return c.body(page.body);
    c.header('Vary', 'Accept-Encoding');
    if (!/\bbr\b/.test(c.req.header('Accept-Encoding') ?? '')) return c.body(page.body);
    c.header('Content-Encoding', 'br');
    page.compressed ??= readFile(join(folder, `${normalize(path)}.br`)).catch(() =>
      compress(page.body, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
    );
    return c.body(await page.compressed);
  });
}
