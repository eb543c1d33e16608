import { ApiError } from '../http/api-error';

/** How long a file may make no progress, in ms. */
const PATIENCE_MS = 60_000;

/**
 * Sends a request with a file. Unlike `fetch`, this gives up when the file makes no progress: on a dead connection, a
 * browser would wait a quarter of an hour.
 */
export function sendFile({ method, url, headers }: Request, file: Blob): Promise<Response> {
  return new Promise((resolve, reject) => {
    const sending = new XMLHttpRequest();
    let timer: ReturnType<typeof setTimeout> | undefined;
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(() => sending.abort(), PATIENCE_MS);
    };
    sending.upload.onprogress = wait;
    sending.onloadend = () => {
      clearTimeout(timer);
      const { status, responseText } = sending;
      if (status) resolve(new Response(responseText || null, { status }));
      else reject(new ApiError('', 0, 0, {}));
    };
    sending.open(method, url);
    // Otherwise Firefox would read the answer as XML, and report an error.
    sending.responseType = 'text';
    headers.forEach((value, name) => sending.setRequestHeader(name, value));
    wait();
    sending.send(file);
  });
}
