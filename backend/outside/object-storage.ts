import { timingSafeEqual } from 'node:crypto';
import { AwsV4Signer } from 'aws4fetch';
import { fail, limitBody, plainPath, type App, type Call } from '../http.ts';
import type { Store } from '../store.ts';

const metadataPrefix = 'x-amz-meta-';

const folder = '/storage/';

/** File types that a browser may show in a tab. Others are downloaded, because pages and drawings may have scripts. */
const viewable =
  /^(image\/(jpeg|png|gif|webp|avif)|(video|audio)\/\w+|application\/pdf|text\/plain)(;[^,]*)?$/;

/** The address of the file that was uploaded with this key. */
export const fileAddress = (key: string): string => folder + key.split('/').map(encodeURIComponent).join('/');

/** Like `fileAddress`, but for a key without the folder of the local deployment, where the application puts uploads. */
export const uploadAddress = (key: string): string => fileAddress(`local/${key}`);

/** Removes the server's address, which may change, from the address of a stored file. */
export function keptAddress(store: Store, address: string): string {
  const path = URL.parse(address)?.pathname;
  return path && store.file(path) ? path : address;
}

/** Replaces the cloud's object storage: takes signed uploads, and serves the files. */
export function objectStorage(app: App): void {
  const limit = limitBody(25, 'This file is too large. Files may have up to 25 MB.');
  app.put(`${folder}*`, limit, async (c) => {
    // Reads the body first: a sender only hears a refusal once everything is sent.
    const body = new Uint8Array(await c.req.arrayBuffer());
    if (!(await isSigned(c))) fail(403, 'Uploads must be signed.');
    const metadata: Record<string, string> = {};
    for (const [name, value] of Object.entries(c.req.header())) {
      if (name.startsWith(metadataPrefix)) metadata[name.slice(metadataPrefix.length)] = value;
    }
    // The path is decoded, because the same name may be encoded differently for signing and for showing.
    const path = plainPath(c);
    const type = c.req.header('Content-Type') ?? 'application/octet-stream';
    // Any application can sign, so no file may replace another. The same file again is fine: the first answer was lost.
    const earlier = c.var.store.file(path);
    if (earlier && !(earlier.type === type && Buffer.from(earlier.body).equals(body)))
      fail(409, 'There is another file at this address.');
    c.var.store.saveFile(path, { type, metadata, body });
    return c.body(null, 200);
  });

  app.get(`${folder}*`, (c) => {
    const file = c.var.store.file(plainPath(c)) ?? fail(404, 'This file does not exist.');
    for (const [name, value] of Object.entries(file.metadata)) c.header(metadataPrefix + name, value);
    c.header('Content-Type', file.type);
    // Files here have the same origin as the application, so an uploaded file must not run scripts. Browsers show no
    // PDF in a sandbox, but their PDF viewers are isolated anyway.
    c.header('Content-Security-Policy', file.type === 'application/pdf' ? "script-src 'none'" : 'sandbox');
    if (!viewable.test(file.type)) c.header('Content-Disposition', 'attachment');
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

/** Whether the signature was made with the application's keys, for this address and these metadata. */
async function isSigned(c: Call): Promise<boolean> {
  const key = c.var.clients?.uploads;
  const [, region, names = '', signature] =
    /^AWS4-HMAC-SHA256 Credential=[^/]+\/\d{8}\/([\w-]+)\/s3\/aws4_request, ?SignedHeaders=([^,]+), ?Signature=([\da-f]{64})$/.exec(
      c.req.header('Authorization') ?? '',
    ) ?? [];
  if (!key || !signature) return false;
  const signed = names.split(';');
  const signer = new AwsV4Signer({
    ...key,
    region,
    service: 's3',
    method: c.req.method,
    url: c.req.url,
    datetime: c.req.header('X-Amz-Date'),
    headers: Object.entries(c.req.header()).filter(
      ([name]) => signed.includes(name) || name.startsWith('x-amz-'),
    ),
    allHeaders: true,
  });
  return timingSafeEqual(Buffer.from(await signer.signature()), Buffer.from(signature));
}
