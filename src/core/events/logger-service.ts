import { Injectable } from '@angular/core';

/** Takes the failures of services. They may hold private data, so nothing leaves the page. */
@Injectable({ providedIn: 'root' })
export class LoggerService {
  error(err: unknown = null, message = ''): void {
    const requestId = (err as { request_id?: unknown } | null)?.request_id;
    const tags = typeof requestId === 'string' ? { request_id: requestId.split('-').at(-1) } : {};
    this.log({ err, message, tags });
  }

  requestError(err: unknown, url: string, payload: unknown): void {
    this.log({ url, payload, err });
  }

  /** The one place to connect a log. */
  log(..._values: unknown[]): void {
    // Deliberately empty.
  }
}
