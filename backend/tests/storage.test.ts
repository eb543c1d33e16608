/*
 * Exercises photo storage over HTTP against a started server, with writes signed by an S3 client.
 * The first test gets its upload address from a photo note, PUTs there and reads the photo back
 * unsigned; the second writes straight under /storage/local/. The server is given the same key
 * pair that the signer uses, so it can verify these signatures.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { AwsClient } from 'aws4fetch';
import { signUp, start } from './client.ts';

const uploads = { accessKeyId: 'application', secretAccessKey: 'known to the application' };
/**
 * With retries at 0 a 5xx or 429 answer comes back at once instead of being tried again by
 * aws4fetch.
 */
const signer = (key = uploads) => new AwsClient({ ...key, service: 's3', region: 'us-east-1', retries: 0 });

test('an uploaded photo comes back with its metadata, and nobody replaces it', async (t) => {
  const server = await start(t, { clients: { uploads } });
  const ada = await signUp(server);
  const home = { address1: '12 Elm Street', city: 'Bend', zip: '97701', add_state: 'OR', country_code: 'US' };
  const { id } = await ada.post('api/v1/customer/addresses', home);
  const addNote = (s3_photo_url_key: string) =>
    ada.post(`api/v1/customer/addresses/${id}/photo-notes`, { type: 'access', s3_photo_url_key });
  // The space, "#" and "é" need escaping in photo_url: a bare "#" would cut the rest off as a
  // fragment.
  const address = server.address + (await addNote(`local/${id}/access/front door #1 (é).jpg`)).photo_url;
  const headers = { 'Content-Type': 'image/jpeg', 'x-amz-meta-latitude': '45.52' };
  assert.equal((await signer().fetch(address, { method: 'PUT', headers, body: 'photo' })).status, 200);

  const forgery = { method: 'PUT', body: 'forgery' };
  // These headers are valid for the .old path, so sending them to the photo's address shows that
  // the path is part of what is signed.
  const forAnotherFile = await signer().sign(`${address}.old`, forgery);
  const refused = await Promise.all([
    fetch(address, forgery),
    fetch(address, { ...forgery, headers: { Authorization: 'AWS4-HMAC-SHA256 Credential=local' } }),
    fetch(address, { ...forgery, headers: forAnotherFile.headers }),
    signer({ ...uploads, secretAccessKey: 'guessed' }).fetch(address, forgery),
    signer().fetch(address, { ...forgery, headers }),
    signer().fetch(address, { method: 'PUT', headers, body: 'photo' }),
  ]);
  // The four bad signatures give 403. A good signature with another body gives 409, and the same
  // photo sent again gives 200, so repeating an upload does no harm.
  assert.deepEqual(
    refused.map(({ status }) => status),
    [403, 403, 403, 403, 409, 200],
  );

  const photo = await fetch(address);
  assert.equal(await photo.text(), 'photo');
  assert.equal(photo.headers.get('x-amz-meta-latitude'), '45.52');
  assert.equal(photo.headers.get('Content-Disposition'), null);
  // Half a surrogate pair has no UTF-8 form, so the key comes back with U+FFFD in its place.
  assert.equal((await addNote('cut \ud83d')).s3_photo_url_key, 'cut \ufffd');
});

test('an uploaded page never opens as a part of the application', async (t) => {
  const server = await start(t, { clients: { uploads } });
  // The third type begins like an image but names text/html after the comma, which a parser that
  // takes the last type would use.
  for (const [page, type] of ['text/html', 'image/svg+xml', 'image/png;a=b, text/html'].entries()) {
    const address = `${server.address}/storage/local/${page}`;
    await signer().fetch(address, { method: 'PUT', headers: { 'Content-Type': type }, body: '<form>' });
    const { headers } = await fetch(address);
    assert.equal(headers.get('Content-Security-Policy'), 'sandbox', type);
    assert.equal(headers.get('Content-Disposition'), 'attachment', type);
  }
});
