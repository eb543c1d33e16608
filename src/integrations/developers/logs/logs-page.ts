import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { ApiLogsService } from '../api-logs-service';

/** The calls that were made with the account's API keys. */
@Component({
  selector: 'app-logs-page',
  imports: [
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    TranslatePipe,
  ],
  templateUrl: './logs-page.html',
  styleUrl: './logs-page.scss',
})
export class LogsPage {
  private readonly service = inject(ApiLogsService);
  private readonly panel = inject(RightSidePanelService);

  // Always read anew, since the calls come from outside the application.
  protected readonly logs = query(() => ({ ...this.service.logHistory, age: 0 }));
  protected readonly rows = rowsInSight(
    computed(() => this.logs.data() ?? []),
    { wide: 58, narrow: 62 },
  );

  protected goToLogDetails(id: number): void {
    void this.panel.navigateTo('log-details', { id });
  }
}
