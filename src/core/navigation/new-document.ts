import { Injectable, inject } from '@angular/core';
import { saveAllQueues } from '../data/save-queue';
import { isMissingCode } from '../http/api-error';
import { HistoryEntry, type PageInHistory } from './history-entry';

/** For how many ms the server may take to show that it is there. */
const PATIENCE = 5000;

/**
 * The way to a page whose code did not come. A browser remembers that for as long as the document lives, though the
 * connection is back, and after a release the old files are gone: asking again helps only in a new document.
 */
@Injectable({ providedIn: 'root' })
export class NewDocument {
  private readonly entry = inject(HistoryEntry);

  /**
   * Opens the last of these pages there, with the others behind it, unless the person has gone on meanwhile; with
   * `replaceUrl` in the place of the present one. Resolves with whether that helps against this failure of a page: not
   * against any other, and not without a connection.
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
