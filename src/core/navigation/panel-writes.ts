import { Injectable, inject } from '@angular/core';
import { QueryClient } from '../data/query-client';

/**
 * How long writes must have been over, in ms. A page may save something as it closes, and one write leads to the next.
 */
const QUIET = 50;

/** Makes the page below read its data again once the right side panel has closed and all its writes are done. */
@Injectable({ providedIn: 'root' })
export class PanelWrites {
  private readonly queries = inject(QueryClient);

  /** "finishing": the panel has closed, but a write from it may still be running. */
  private panel: 'open' | 'finishing' | 'closed' = 'closed';
  private running = 0;
  private timer?: ReturnType<typeof setTimeout>;

  panelOpened(): void {
    this.panel = 'open';
  }

  panelClosed(): void {
    this.panel = 'finishing';
    this.finishWhenQuiet();
  }

  /** Notes the start of a write. Call the result at its end. */
  begin(): () => void {
    if (this.panel === 'closed') return () => undefined;
    this.running++;
    return () => {
      this.running--;
      this.finishWhenQuiet();
    };
  }

  private finishWhenQuiet(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      if (this.panel !== 'finishing' || this.running) return;
      this.queries.refreshShown();
      this.panel = 'closed';
    }, QUIET);
  }
}
