import { Injectable } from '@angular/core';
import type { PageInstance } from './page-instance';

/** The page that fills the window, below the right side panel. */
@Injectable({ providedIn: 'root' })
export class PageInWindow {
  page?: PageInstance;

  /** The element that contains the page. Set by the outlet. */
  place?: () => Element;

  /** Takes the living page out of the window, to show it elsewhere. Set by the outlet. */
  take?: () => PageInstance | undefined;

  /** Call this when the shown page has got another history entry. Set by the outlet. */
  follow?: () => void;
}
