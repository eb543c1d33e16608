import { Injectable, inject } from '@angular/core';
import { saveAllQueues } from '../data/save-queue';
import { isMissingCode } from '../http/api-error';
import { PageLocation } from './page-location';
import type { PageValues } from './page-params';

/** For how many ms the server may take to show that it is there. */
const PATIENCE = 5000;

/**
 * The way to a page whose code did not come. A browser remembers that for as long as the document lives, though the
 * connection is back, and after a release the old files are gone: asking again helps only in a new document.
 */
@Injectable({ providedIn: 'root' })
export class NewDocument {
  private readonly location = inject(PageLocation);

  /** Whether it helps against this failure of a page: not against any other, and not without a connection. */
  async helps(failure: unknown): Promise<boolean> {
    if (!isMissingCode(failure)) return false;
    const options = { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(PATIENCE) } as const;
    return fetch(document.baseURI, options).then(
      ({ ok }) => ok,
      () => false,
    );
  }

  /** Opens the last of these pages there, with the others behind it; with `replaceUrl` in the place of the present one. */
  async open(pages: readonly { path: string; values: PageValues }[], replaceUrl = false): Promise<void> {
    await saveAllQueues();
    for (const [index, { path, values }] of pages.entries()) {
      if (replaceUrl && !index) this.location.replaceState(path, '', values);
      else this.location.go(path, '', values);
    }
    location.reload();
  }
}
