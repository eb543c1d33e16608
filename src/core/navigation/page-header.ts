import { type Signal, type TemplateRef, signal } from '@angular/core';
import type { PageValues } from './page-params';

/** The content of a page's top bar. The right side panel shows it in its own header. */
export interface PageBar {
  readonly panelTitle: Signal<string | null | undefined>;
  readonly titleIsName: Signal<boolean>;
  readonly loading: Signal<boolean>;
  /** Values for the page that the back arrow opens, added to its parameters. */
  readonly backValues: Signal<PageValues>;
  /** Set while the page has a step of its own to go back to. */
  readonly innerBack: Signal<(() => void) | null>;
  /** The switch, menus and icons at the right. */
  readonly actions: Signal<TemplateRef<unknown> | undefined>;
}

/** The top bar of a page, while the page has one. */
export class PageHeader {
  readonly bar = signal<PageBar | undefined>(undefined);
  /** Replaces the route's title, for a page without a bar. */
  readonly title = signal<string | undefined>(undefined);
}
