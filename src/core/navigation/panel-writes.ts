import { Injectable, inject } from '@angular/core';
import { QueryClient } from '../data/query-client';

/** For how many ms no write must have run: a page saves what is left as it goes, and one write leads to the next. */
const QUIET = 50;

/** Has the page below read its data again once the right side panel has closed and nothing from there is on its way. */
@Injectable({ providedIn: 'root' })
export class PanelWrites {
  private readonly queries = inject(QueryClient);

  /** "finishing": the panel has closed, but a write from it may still be under way. */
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

  /** A write starts. Returns what to call when it is over. */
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
