import { Injectable, inject } from '@angular/core';
import { saveAllQueues } from '../data/save-queue';
import { isMissingCode } from '../http/api-error';
import { HistoryEntry, type PageInHistory } from './history-entry';

/** How long the server may take to show that it is there, in ms. */
const PATIENCE = 5000;

/**
 * Loads the application anew to open a page whose code could not be loaded. A browser remembers this failure as long
 * as the document lives, even if the connection is back. After a release, the old files are gone, too.
 */
@Injectable({ providedIn: 'root' })
export class NewDocument {
  private readonly entry = inject(HistoryEntry);

  /**
   * Opens the last of these pages in a new document, with the others behind it, unless the person has gone on
   * meanwhile. With `replaceUrl`, they replace the present page. Resolves with whether this helps: only against missing
   * code, and only with a connection.
   */
  async open(
    failure: unknown,
    isStillHere: () => boolean,
    pages: readonly PageInHistory[],
    replaceUrl = false,
  ): Promise<boolean> {
    if (!(await this.helps(failure))) return false;
    await saveAllQueues();
    if (isStillHere()) {
      this.entry.add(pages, replaceUrl);
      location.reload();
    }
    return true;
  }

  private async helps(failure: unknown): Promise<boolean> {
    if (!isMissingCode(failure)) return false;
    const options = { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(PATIENCE) } as const;
    return fetch(document.baseURI, options).then(
      ({ ok }) => ok,
      () => false,
    );
  }
}
