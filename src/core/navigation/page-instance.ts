import {
  type ComponentRef,
  createEnvironmentInjector,
  type EnvironmentInjector,
  type Provider,
  signal,
} from '@angular/core';
import { IN_PANEL } from './in-panel';
import { PageHeader } from './page-header';
import { PageParams } from './page-params';
import { PageVisibility } from './page-visibility';

/** An opened page with everything that belongs to it alone. It keeps this when it moves between window and panel. */
export class PageInstance {
  readonly visibility = new PageVisibility();
  readonly inPanel = signal(false);
  readonly header = new PageHeader();
  readonly injector: EnvironmentInjector;

  component?: ComponentRef<unknown>;

  /** The values of `params` that are not yet in the page's history entry. */
  readonly unwritten = new Map<string, unknown>();

  /** Restores the scroll positions after the page has moved. */
  restoreScroll?: () => void;

  constructor(
    readonly params: PageParams,
    parent: EnvironmentInjector,
    providers: Provider[] = [],
  ) {
    this.injector = createEnvironmentInjector(
      [
        { provide: PageParams, useValue: params },
        { provide: PageVisibility, useValue: this.visibility },
        { provide: IN_PANEL, useValue: this.inPanel },
        { provide: PageHeader, useValue: this.header },
        ...providers,
      ],
      parent,
    );
  }

  destroy(): void {
    this.component?.destroy();
    this.injector.destroy();
  }
}
