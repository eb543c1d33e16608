import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { onlyProperty } from '~/properties/shared/property-names';
import { PropertyNeed } from '~/properties/shared/property-need';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { keptChoice } from '../kept-choice';
import { MaintenancePlansService } from '../maintenance-plans-service';
import { openLinkedRecord } from '../open-linked-record';
import { dueDayText, NO_PROPERTY } from '../shared/task-words';
import { type PlanFilters, RecurringTasksFilterComponent } from './recurring-tasks-filter-component';

/** The maintenance plans of all properties. Opens the plan `taskId` from the path. */
@Component({
  selector: 'app-recurring-tasks',
  imports: [
    ErrorMessageComponent,
    LoadErrorComponent,
    RecurringTasksFilterComponent,
    ScrollWrapperComponent,
    TableComponent,
    WrapperComponent,
  ],
  templateUrl: './recurring-tasks-page.html',
})
export class RecurringTasksPage {
  private readonly plansService = inject(MaintenancePlansService);
  private readonly client = inject(ClientService);
  private readonly panel = inject(RightSidePanelService);
  private readonly propertyNeed = inject(PropertyNeed);

  protected readonly labels = ['Title', 'Property', 'Item', 'Next Date'];
  protected readonly columns = [...this.labels, 'last-column'];
  protected readonly search = keptChoice('search', '');
  protected readonly selectedFilters = keptChoice<PlanFilters>('filters', { property: [] });

  protected readonly properties = query(() => this.client.properties);
  protected readonly plans = query(
    () => this.plansService.maintenancePlans(this.selectedFilters().property),
    {
      keepPrevious: true,
    },
  );
  protected readonly errorMessage = computed(() => {
    const error = this.properties.error() ?? (this.plans.data() && this.plans.error());
    return error ? errorMessage(error) : '';
  });

  protected readonly rows = computed(() => {
    const wanted = this.search().toLowerCase();
    const colors = new Map(this.properties.data()?.map(({ id, color }) => [id, color]));
    return this.plans
      .data()
      ?.filter(({ name }) => name.toLowerCase().includes(wanted))
      .map(({ id, name, address, room_object, next_do_date }) => ({
        id,
        Title: { value: name },
        Property: {
          value: address?.address_name || address?.address1 || '-',
          color: address && colors.get(address.id),
          addressId: address?.id,
        },
        Item: { value: room_object?.name || '-' },
        'Next Date': { value: dueDayText(next_do_date) },
      }));
  });

  constructor() {
    openLinkedRecord(this.plans.data, (id, listed) => listed && this.openEditMaintenance(id));
  }

  protected openEditMaintenance(planId: number): Promise<void> {
    return this.panel.navigateTo('recurring-task', { planId }, { only: true });
  }

  protected addPlan(): void {
    const addressId = onlyProperty(this.selectedFilters().property);
    if (this.properties.data()?.length === 0) void this.propertyNeed.tell(NO_PROPERTY);
    else void this.panel.navigateTo('recurring-task', { addressId }, { only: true });
  }
}
