import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { pagedQuery, type PagedSource } from '~/core/data/paged-query';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { Address, AutomaticBookingSetting } from '~/models/address';
import { PropertyFilterComponent } from '~/properties/shared/property-filter-component';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { WorkflowsProvider } from '../shared/workflows-provider';
import { AUTOMATION_COLUMNS, type AutomationRow, autoScheduleRow, workflowRow } from './automation-rows';

const TYPES = ['All Automations', 'Custom Workflows', 'Auto-Schedule Workflows'] as const;
type AutomationType = (typeof TYPES)[number];

/** In px. */
const FILTER_ROW_BELOW = 980;

/** How many properties' settings are read at a time. */
const SLICE = 7;

/** Every automation of the account in one table: the workflows, then auto-schedule at each property. */
@Component({
  selector: 'app-automations-summary-page',
  imports: [
    AlertComponent,
    HeaderSelectComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    NgTemplateOutlet,
    PageHeaderComponent,
    PropertyFilterComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './automations-summary-page.html',
  styles: `
    :host {
      --wrap-at: 120px;
    }
    .filters {
      display: flex;
      gap: 10px;
      padding: 5px 15px;
    }
  `,
})
export class AutomationsSummaryPage {
  private readonly client = inject(ClientService);
  private readonly provider = inject(WorkflowsProvider);
  private readonly reservations = inject(GuestReservationsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly window = inject(WindowService);
  protected readonly params = inject(PageParams);

  /** The filters get their own row if the header is too narrow for them and the buttons. */
  protected readonly hasFilterRow = computed(
    () => this.window.isDesktopRes && this.window.windowSize < FILTER_ROW_BELOW,
  );
  protected readonly columns = AUTOMATION_COLUMNS;
  protected readonly types = TYPES.map((value) => ({ value, viewValue: value }));
  // A choice is ignored in a narrow window, which shows no filters to undo it.
  protected readonly type = computed<AutomationType>(
    () => (this.window.isDesktopRes && this.params.get<AutomationType>('type')) || 'All Automations',
  );
  protected readonly addressIds = computed(
    () => (this.window.isDesktopRes && this.params.get<number[]>('addressIds')) || [],
  );

  private readonly properties = query(() => this.client.properties);
  private readonly workflows = query(() => this.provider.workflowsWithVersions);
  protected readonly settings = pagedQuery(() => {
    const scheduled = this.properties
      .data()
      ?.filter(
        ({ id, address_automatic_booking_setting }) =>
          address_automatic_booking_setting && this.isChosen([id]),
      );
    return scheduled ? this.settingsOf(scheduled) : null;
  });
  protected readonly reads = together(this.properties, this.workflows, this.settings);

  protected readonly rows = computed(() => {
    const [properties, workflows, settings] = [
      this.properties.data(),
      this.workflows.data(),
      this.settings.data(),
    ];
    if (!properties || !workflows || !settings) return null;
    const bySetting = propertiesBySetting(properties);
    const workflowRows = workflows.map((workflow) => workflowRow(workflow, properties));
    const settingRows = settings.flatMap((setting) => {
      const property = bySetting.get(setting.id);
      return property ? [autoScheduleRow(setting, property, !this.window.isDesktopRes)] : [];
    });
    return [
      ...(this.type() === 'Auto-Schedule Workflows' ? [] : workflowRows),
      ...(this.type() === 'Custom Workflows' ? [] : settingRows),
    ].filter(({ addressIds }) => this.isChosen(addressIds));
  });
  protected readonly hasMore = computed(() => this.type() !== 'Custom Workflows' && this.settings.hasMore());

  protected goToAutomation({ path }: AutomationRow): Promise<void> {
    return this.panel.navigateTo(path);
  }

  protected goToWorkflowHistory(): Promise<void> {
    return this.panel.navigateTo('automations/workflow-history');
  }

  protected goToAddAutomationPage(): Promise<void> {
    return this.panel.navigateTo('add-automation', { numberOfWorkflows: this.workflows.data()?.length });
  }

  private isChosen(addressIds: readonly number[]): boolean {
    return this.addressIds().every((id) => addressIds.includes(id));
  }

  private settingsOf(properties: Address[]): PagedSource<AutomaticBookingSetting> {
    const ids = properties.map(({ id }) => id);
    const bySetting = propertiesBySetting(properties);
    const addressIdOf = ({ id }: AutomaticBookingSetting) => bySetting.get(id)?.id ?? 0;
    return {
      key: ['automatic-booking', 'summary', ids],
      perPage: SLICE,
      fetch: async (page) => {
        const slice = ids.slice((page - 1) * SLICE, page * SLICE);
        const settings = slice.length
          ? await this.reservations.automaticBookingSettingsForAddresses(slice).fetch()
          : [];
        return { rows: settings.toSorted((a, b) => addressIdOf(a) - addressIdOf(b)), total: ids.length };
      },
    };
  }
}

/** The properties by their setting's id, since a setting does not name its property. */
function propertiesBySetting(properties: readonly Address[]): Map<number | undefined, Address> {
  return new Map(properties.map((property) => [property.address_automatic_booking_setting?.id, property]));
}
