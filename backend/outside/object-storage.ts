import { bodyLimit } from 'hono/body-limit';
import { errorBody, fail, Failure, plainPath, type App } from '../http.ts';

const metadataPrefix = 'x-amz-meta-';

/** Where uploaded files lie. */
export const storagePath = '/storage/';

/** Stands in for the cloud's object storage: takes signed uploads and hands the files out again. */
export function objectStorage(app: App): void {
  const tooLarge = new Failure(413, 'This file is too large. Files may have up to 25 MB.');
  const limit = bodyLimit({ maxSize: 25 * 1024 * 1024, onError: (c) => c.json(errorBody(tooLarge), 413) });

  app.put(`${storagePath}*`, limit, async (c) => {
    if (!c.req.header('Authorization')?.startsWith('AWS4-HMAC-SHA256 ')) fail(403, 'Uploads must be signed.');
    const metadata = Object.entries(c.req.header())
      .filter(([name]) => name.startsWith(metadataPrefix))
      .map(([name, value]) => [name.slice(metadataPrefix.length), value]);
    // As plain text, since signing and showing an address may encode different characters of the same name.
    c.var.store.saveFile(plainPath(c), {
      type: c.req.header('Content-Type') ?? 'application/octet-stream',
      metadata: Object.fromEntries(metadata),
      body: new Uint8Array(await c.req.arrayBuffer()),
    });
    return c.body(null, 200);
  });

  app.get(`${storagePath}*`, (c) => {
    const file = c.var.store.file(plainPath(c)) ?? fail(404, 'This file does not exist.');
    for (const [name, value] of Object.entries(file.metadata)) c.header(metadataPrefix + name, value);
    c.header('Content-Type', file.type);
    // Files lie on the application's own origin here: what somebody uploaded must not run as a part of it.
    c.header('Content-Security-Policy', "script-src 'none'");
    c.header('X-Content-Type-Options', 'nosniff');
    c.header('Accept-Ranges', 'bytes');

    const size = file.body.length;
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('Range') ?? '') ?? [];
    if (from === undefined || Number(from) >= size) return c.body(file.body);
    const end = Math.min(to ? Number(to) : size - 1, size - 1);
    c.header('Content-Range', `bytes ${from}-${end}/${size}`);
    return c.body(file.body.slice(Number(from), end + 1), 206);
  });
}
