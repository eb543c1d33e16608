import { Injectable } from '@angular/core';
import type { PageInstance } from './page-instance';

/** The page that fills the window, below the right side panel. */
@Injectable({ providedIn: 'root' })
export class PageInWindow {
  page?: PageInstance;

  /** The element in which it stands. Set by the outlet. */
  place?: () => Element;

  /** Takes the living page out of the window, to show it elsewhere. Set by the outlet. */
  take?: () => PageInstance | undefined;

  /** To be called when the page goes on in one more history entry. Set by the outlet. */
  follow?: () => void;
}
