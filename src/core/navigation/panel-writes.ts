import { Injectable, inject } from '@angular/core';
import { QueryClient } from '../data/query-client';

/** For how many ms no write must have run: a page saves what is left as it goes, and one write leads to the next. */
const QUIET = 50;

/** Has the page below read its data again once the right side panel has closed, if anything was written in there. */
@Injectable({ providedIn: 'root' })
export class PanelWrites {
  private readonly queries = inject(QueryClient);

  /** "finishing": the panel has closed, but a write from it may still be under way. */
  private panel: 'open' | 'finishing' | 'closed' = 'closed';
  private running = 0;
  private wasWriteMade = false;
  private timer?: ReturnType<typeof setTimeout>;

  panelOpened(): void {
    this.panel = 'open';
  }

  panelClosed(): void {
    this.panel = 'finishing';
    this.finishWhenQuiet();
  }

  /** A write starts. Returns what to call when it is over. */
  begin(): (outcome: { hasWritten: boolean }) => void {
    if (this.panel === 'closed') return () => undefined;
    this.running++;
    return ({ hasWritten }) => {
      this.running--;
      this.wasWriteMade ||= hasWritten;
      this.finishWhenQuiet();
    };
  }

  private finishWhenQuiet(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      if (this.panel !== 'finishing' || this.running) return;
      if (this.wasWriteMade) this.queries.refreshShown();
      this.wasWriteMade = false;
      this.panel = 'closed';
    }, QUIET);
  }
}
