import { Component, computed } from '@angular/core';
import { together } from '~/core/data/together';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { showPendingOrIssueAlert } from '../connections/connection-rules';
import { Connections } from '../connections/connections';
import { ActiveIntegrationsComponent } from './active-integrations-component';

/** The working connections, and the sources that need new details. */
@Component({
  selector: 'app-active-integrations-page',
  imports: [ActiveIntegrationsComponent, LoadErrorComponent, PageComponent],
  template: `
    <app-page title="Active Integrations" canGoBack customBack="integrations/all">
      @if (connections.isLoaded()) {
        <vesk-active-integrations [activeIntegrations]="entries()" />
      } @else {
        <vesk-load-error [query]="load" />
      }
    </app-page>
  `,
})
export class ActiveIntegrationsPage {
  protected readonly connections = new Connections();
  protected readonly load = together(...this.connections.reads);
  protected readonly entries = computed(() =>
    this.connections.list((source) => source.state === 'paused' || !showPendingOrIssueAlert(source)),
  );

  constructor() {
    leaveWhen(
      () => this.connections.isLoaded() && !this.load.fetching() && !this.entries().length,
      'integrations/all',
    );
  }
}
