import { Injectable } from '@angular/core';
import type { OpenPage } from './open-page';

/** The page that fills the window, below the right side panel. */
@Injectable({ providedIn: 'root' })
export class CurrentPage {
  page?: OpenPage;

  /** Takes the living page out of the window, to show it elsewhere. Set by the outlet. */
  take?: () => OpenPage | undefined;
}
