import { Component, computed } from '@angular/core';
import { together } from '~/core/data/together';
import { leaveWhen } from '~/shell/panel/leave-when';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { showPendingOrIssueAlert } from '../connections/connection-rules';
import { Connections } from '../connections/connections';
import { ActiveIntegrationsComponent } from './active-integrations-component';

/** The working connections, and the sources that need new details. */
@Component({
  selector: 'app-active-integrations-page',
  imports: [
    ActiveIntegrationsComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav title="Active Integrations" canGoBack customBack="integrations/all" />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        @if (connections.isLoaded()) {
          <vesk-active-integrations [activeIntegrations]="entries()" />
        } @else {
          <vesk-load-error [query]="load" />
        }
      </vesk-wrapper>
    </app-scroll-wrapper>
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
