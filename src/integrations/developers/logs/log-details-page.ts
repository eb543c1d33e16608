import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { JsonFormatterComponent } from '../../json-formatter/json-formatter-component';
import { ApiLogsService } from '../api-logs-service';

/** Shows a logged call with both its bodies. Parameter: `id`. */
@Component({
  selector: 'app-log-details-page',
  imports: [
    CardComponent,
    JsonFormatterComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    TranslatePipe,
  ],
  templateUrl: './log-details-page.html',
  styleUrl: './log-details-page.scss',
})
export class LogDetailsPage {
  private readonly service = inject(ApiLogsService);
  private readonly id = String(inject(PageParams).get('id'));

  protected readonly logs = query(() => this.service.logHistory);
  protected readonly log = computed(() => this.logs.data()?.find(({ id }) => String(id) === this.id));

  constructor() {
    leaveWhen(() => !!this.logs.data() && !this.logs.fetching() && !this.log(), 'logs');
  }
}
