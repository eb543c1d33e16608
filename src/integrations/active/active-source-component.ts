import { Component, computed, inject, input } from '@angular/core';
import { Subject } from 'rxjs';
import type { Workflow, WorkflowTemplate } from '~/automations/shared/workflow';
import { workflowPath } from '~/automations/shared/workflow-path';
import { WorkflowSwitch } from '~/automations/shared/workflow-switch';
import { WorkflowsProvider } from '~/automations/shared/workflows-provider';
import { isolate } from '~/core/format/isolate';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { propertyTitle } from '~/properties/shared/property-names';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { HelpTipComponent } from '~/ui-kit/layout/help-tip/help-tip-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { ConnectionActions, FAILURE_TOAST } from '../connections/connection-actions';
import { endOfSource, getIntegrationWorkflows, sourceName } from '../connections/connection-rules';
import { KINDS } from '../connections/kinds';
import { GuestReservationsService } from '../shared/guest-reservations-service';
import { IntegrationsService } from '../shared/integrations-service';
import type { GuestReservationSource } from '../shared/reservation-source';

/** A source of stays: what it syncs, what is booked after its stays, and its workflows. */
@Component({
  selector: 'app-active-source',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    HelpTipComponent,
    ImageComponent,
    ParseDateTimePipe,
    ToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './active-source-component.html',
  styleUrl: './active-source-component.scss',
})
export class ActiveSourceComponent {
  protected readonly viewer = inject(Viewer);
  private readonly reservations = inject(GuestReservationsService);
  private readonly integrations = inject(IntegrationsService);
  private readonly provider = inject(WorkflowsProvider);
  private readonly workflowSwitch = inject(WorkflowSwitch);
  private readonly actions = inject(ConnectionActions);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  protected readonly util = inject(UtilService);

  readonly source = input.required<GuestReservationSource>();
  readonly allWorkflows = input<readonly Workflow[]>();
  readonly allTemplates = input<readonly WorkflowTemplate[]>();
  readonly autoScheduleEnabledCount = input(0);

  protected readonly type = computed(() => this.source().guest_reservation_source_type);
  protected readonly name = computed(() => sourceName(this.source()));
  protected readonly kind = computed(() => KINDS[this.type().format]);
  protected readonly isFeed = computed(() => this.type().format === 'icalendar');
  /** Group managers can change only the feeds of their properties. */
  protected readonly canChange = computed(() => this.isFeed() || this.viewer.isAdmin());
  protected readonly syncedAddresses = computed(() => {
    const { address, addresses } = this.source();
    return (this.isFeed() && address ? [address] : addresses).map(propertyTitle).map(isolate).join(', ');
  });
  /** Whether auto-schedule is on: at the feed's property, or for other sources at any property. */
  protected readonly isAutoScheduled = computed(
    () =>
      this.source().address_automatic_booking_setting?.automatic_booking_enabled ??
      (!this.isFeed() && this.autoScheduleEnabledCount() > 0),
  );
  protected readonly automations = computed(() => {
    const [workflows, templates] = [this.allWorkflows(), this.allTemplates()];
    return workflows && templates && getIntegrationWorkflows(this.type().name, workflows, templates);
  });

  protected readonly goToUpdateIntegration = () => this.actions.goToUpdateIntegration(this.source());

  protected readonly startSyncReservation = pressAction(async () => {
    const isOver = new Subject<void>();
    this.util.showInfo('Syncing reservation...', isOver);
    await this.integrations.startSyncReservation(this.source().id).finally(() => isOver.next());
    this.util.showSuccess('Reservation synced successfully');
  }, FAILURE_TOAST);

  /** Opens a full page: the table of the settings needs the whole window. */
  protected readonly goToIntegrationSettings = () =>
    this.navCtrl.navigateForward('integration-settings', { integrationId: this.source().id });

  protected readonly goToAutomaticBooking = () =>
    this.panel.navigateTo('automatic-booking', { cameFromIntegrations: true });

  protected readonly goToAutomaticBookingAddress = () =>
    this.panel.navigateTo('automatic-booking-property', {
      addressId: this.source().address_id,
      cameFromIntegrations: true,
    });

  protected readonly goToWorkflow = pressAction(async ({ id }: Workflow) => {
    const path = workflowPath(await this.provider.getWorkflowWithVersions(id));
    await this.panel.navigateTo(path, { cameFromActiveIntegrations: true });
  }, FAILURE_TOAST);

  protected disableGuestReservationIntegration(): Promise<void> {
    const { id } = this.source();
    return this.actions.confirmDisabling(
      this.name(),
      () => this.reservations.deactivateIntegration(id),
      endOfSource(this.source()),
    );
  }

  protected pauseUnpauseWorkflow(
    { id }: Workflow,
    toggle: ToggleComponent,
  ): (isOn: boolean) => Promise<void> {
    return async (isOn) => {
      if (!(await this.workflowSwitch.pauseUnpauseWorkflow(id, isOn))) toggle.showSaved();
    };
  }

  protected goToWorkflowTemplatePage({ id }: WorkflowTemplate): Promise<void> {
    return this.panel.navigateTo('workflow-template', { workflowTemplateId: id });
  }
}
