import { Injectable, signal } from '@angular/core';

/**
 * Whether something was written to the back end since the right side panel opened. The panel clears it when
 * it opens; the page below reads it when the panel closes.
 */
@Injectable({ providedIn: 'root' })
export class PanelWrites {
  private readonly made = signal(false);
  readonly wasWriteMade = this.made.asReadonly();

  note(): void {
    this.made.set(true);
  }

  clear(): void {
    this.made.set(false);
  }
}
