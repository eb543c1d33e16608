import { Component, computed, inject, viewChild } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { EmployerService } from '../employer-service';

/** The campaigns out of which credit is sent. Only the account manager makes and changes them. */
@Component({
  selector: 'app-employer-campaign-page',
  imports: [
    BottomNavComponent,
    ImageComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    TableComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './employer-campaign-page.html',
  styleUrl: '../employer-page.scss',
  styles: `
    vesk-table {
      --wrap-at: 116px;
    }
  `,
})
export class EmployerCampaignPage {
  private readonly employerService = inject(EmployerService);
  private readonly util = inject(UtilService);
  private readonly table = viewChild(TableComponent);

  protected readonly campaigns = query(() => this.employerService.campaigns);
  protected readonly columns = ['Name', 'Frequency', 'Description', 'Status'];
  protected readonly rows = computed(() =>
    this.campaigns.data()?.map(({ id, name, frequency, description }) => ({
      id,
      Name: { value: name },
      Frequency: { value: frequency },
      Description: { value: description },
      Status: { value: translate('Active') },
    })),
  );

  protected async exportCSV(): Promise<void> {
    const table = this.table();
    if (table) await table.exportCsv();
    else this.util.showError(NO_DATA_TO_EXPORT);
  }
}
