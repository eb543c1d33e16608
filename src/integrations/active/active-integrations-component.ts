import { Component, computed, effect, inject, input } from '@angular/core';
import { WorkflowsProvider } from '~/automations/shared/workflows-provider';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { errorMessage } from '~/core/http/api-error';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { ConnectionActions, FAILURE_TOAST } from '../connections/connection-actions';
import { type ActiveIntegration, channelLook } from '../connections/connection-rules';
import { Connections } from '../connections/connections';
import { IntegrationsService } from '../shared/integrations-service';
import { ActiveSourceComponent } from './active-source-component';

/** The account's connections, and what can be done with each. */
@Component({
  selector: 'vesk-active-integrations',
  imports: [
    ActiveSourceComponent,
    CardButtonComponent,
    CardComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    ImageComponent,
    TranslatePipe,
  ],
  templateUrl: './active-integrations-component.html',
  styleUrl: './active-integrations-component.scss',
})
export class ActiveIntegrationsComponent {
  protected readonly viewer = inject(Viewer);
  private readonly integrations = inject(IntegrationsService);
  private readonly provider = inject(WorkflowsProvider);
  private readonly actions = inject(ConnectionActions);
  protected readonly panel = inject(RightSidePanelService);

  readonly activeIntegrations = input.required<readonly ActiveIntegration[]>();

  protected readonly connections = new Connections();
  protected readonly channelLook = channelLook;
  protected readonly workflows = query(() =>
    this.activeIntegrations().length ? this.provider.workflows : null,
  );
  protected readonly templates = query(() =>
    this.activeIntegrations().length ? this.provider.templates : null,
  );
  protected readonly autoScheduleEnabledCount = computed(
    () =>
      (this.connections.sources.properties.data() ?? []).filter(
        (property) => property.address_automatic_booking_setting?.automatic_booking_enabled,
      ).length,
  );

  constructor() {
    // If the workflows cannot be read, a message says so: the connections still show.
    const util = inject(UtilService);
    const failure = together(this.workflows, this.templates).error;
    effect(() => {
      if (failure()) util.showError(errorMessage(failure()), FAILURE_TOAST);
    });
  }

  protected disableIntegration(id: number): Promise<void> {
    // Not translated: a name.
    return this.actions.confirmDisabling('RemoteLock', () => this.integrations.deactivateIntegration(id));
  }
}
