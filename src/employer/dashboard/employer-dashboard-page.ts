import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import type { TableSort } from '~/ui-kit/layout/table/table-sort';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { EmployerService } from '../employer-service';
import { COLUMNS, employeeRows, searchEmployees, sortEmployees } from './employee-rows';

/** The home of an employer: the company credit, and what each employee has left and has used. */
@Component({
  selector: 'app-employer-dashboard-page',
  imports: [
    BottomNavComponent,
    CardComponent,
    EmptyListComponent,
    ImageComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TableComponent,
    TranslatePipe,
    VCurrencyPipe,
    WrapperComponent,
  ],
  templateUrl: './employer-dashboard-page.html',
  styleUrls: ['../employer-page.scss', './employer-dashboard-page.scss'],
})
export class EmployerDashboardPage {
  private readonly employerService = inject(EmployerService);
  private readonly billing = inject(AccountBillingService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly table = viewChild(TableComponent);

  private readonly employees = query(() => this.employerService.employees);
  private readonly balances = query(() => this.employerService.balances);
  protected readonly staff = together(this.employees, this.balances);
  protected readonly companyCredit = query(() => this.billing.balance);

  protected readonly columns = COLUMNS;
  protected readonly search = signal('');
  protected readonly sort = signal<TableSort>({ active: '', direction: '' });

  protected readonly allRows = computed(() => {
    const employees = this.employees.data();
    const balances = this.balances.data();
    return employees && balances && employeeRows(employees, balances);
  });
  private readonly sortedRows = computed(() => sortEmployees(this.allRows() ?? [], this.sort()));
  protected readonly rows = computed(() => searchEmployees(this.sortedRows(), this.search()));

  protected goToAddCredit(): Promise<void> {
    return this.goToPage('employer-add-credit');
  }

  protected addEmployee(): Promise<void> {
    return this.goToPage('employer-add-employee');
  }

  protected goToEditEmployee(employeeId: number): Promise<void> {
    return this.goToPage('employer-edit-employee', { employeeId });
  }

  protected async exportCSV(): Promise<void> {
    const table = this.table();
    if (table) await table.exportCsv();
    else this.util.showError(NO_DATA_TO_EXPORT);
  }

  private goToPage(path: string, values = {}): Promise<void> {
    return this.panel.navigateTo(path, values, { only: true, inPanel: true });
  }
}
