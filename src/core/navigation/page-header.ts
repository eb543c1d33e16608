import { type Signal, type TemplateRef, signal } from '@angular/core';
import type { PageValues } from './page-params';

/** What a page's top bar says. The right side panel shows it in its own header. */
export interface PageBar {
  readonly panelTitle: Signal<string | null | undefined>;
  readonly titleIsName: Signal<boolean>;
  readonly loading: Signal<boolean>;
  /** They join the parameters of the page to which the back arrow leads. */
  readonly backValues: Signal<PageValues>;
  /** While the page has a step of its own to go back to. */
  readonly innerBack: Signal<(() => void) | null>;
  /** Switch, menus and icons at the right. */
  readonly actions: Signal<TemplateRef<unknown> | undefined>;
}

/** The top bar of one page, while it has one. */
export class PageHeader {
  readonly bar = signal<PageBar | undefined>(undefined);
  /** In place of the route's title, for a page without a bar. */
  readonly title = signal<string | undefined>(undefined);
}
