import { Component, computed, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { isNotFound } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { TimeAgoPipe } from '~/ui-kit/layout/pipes/time-ago-pipe';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { SyncStatusComponent } from '../audit-logs/sync-status-component';
import { GuestReservationsService } from '../shared/guest-reservations-service';
import { propertyNamesOf } from '../sync-run';
import { JsonCardComponent } from './json-card-component';

/** What a sync did. Parameter: `runId`. */
@Component({
  selector: 'app-audit-log-page',
  imports: [
    CardComponent,
    JsonCardComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    ParseDateTimePipe,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    SyncStatusComponent,
    TimeAgoPipe,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './audit-log-page.html',
  styleUrl: './audit-log-page.scss',
})
export class AuditLogPage {
  private readonly guestReservations = inject(GuestReservationsService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly id = Number(inject(PageParams).get('runId'));

  protected readonly run = query(() => (this.id ? this.guestReservations.auditLog(this.id) : null));

  protected readonly propertyNames = computed(() => {
    const run = this.run.data();
    return run ? propertyNamesOf(run) : '';
  });
  protected readonly hasFailureData = computed(
    () => Object.keys(this.run.data()?.failure_info ?? {}).length > 0,
  );

  constructor() {
    effect(() => {
      const isMissing = !this.id || this.run.data() === null || isNotFound(this.run.error());
      if (isMissing) untracked(() => void this.navCtrl.navigateRoot('audit-logs'));
    });
  }
}
