import { fail, limitBody, plainPath, type App } from '../http.ts';

const metadataPrefix = 'x-amz-meta-';

const folder = '/storage/';

/** Where the file that was uploaded under this key is found. */
export const fileAddress = (key: string): string => folder + key.split('/').map(encodeURIComponent).join('/');

/** Stands in for the cloud's object storage: takes signed uploads and hands the files out again. */
export function objectStorage(app: App): void {
  const limit = limitBody(25, 'This file is too large. Files may have up to 25 MB.');
  app.put(`${folder}*`, limit, async (c) => {
    if (!c.req.header('Authorization')?.startsWith('AWS4-HMAC-SHA256 ')) fail(403, 'Uploads must be signed.');
    const metadata: Record<string, string> = {};
    for (const [name, value] of Object.entries(c.req.header())) {
      if (name.startsWith(metadataPrefix)) metadata[name.slice(metadataPrefix.length)] = value;
    }
    // As plain text, since signing and showing an address may encode different characters of the same name.
    c.var.store.saveFile(plainPath(c), {
      type: c.req.header('Content-Type') ?? 'application/octet-stream',
      metadata,
      body: new Uint8Array(await c.req.arrayBuffer()),
    });
    return c.body(null, 200);
  });

  app.get(`${folder}*`, (c) => {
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
