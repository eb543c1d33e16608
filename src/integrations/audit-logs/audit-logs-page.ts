import { Component, computed, inject, linkedSignal, viewChild } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import type { ListPage } from '~/core/http/list-page';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { PropertyFilterComponent } from '~/properties/shared/property-filter-component';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PaginatorComponent, type Paging } from '~/ui-kit/layout/paginator/paginator-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { GuestReservationsService } from '../shared/guest-reservations-service';
import { type GuestReservationSyncRun, propertyNamesOf, type SyncStatus } from '../sync-run';
import { SyncStatusComponent } from './sync-status-component';

type Runs = ListPage<GuestReservationSyncRun> | undefined;

/** Lists the syncs of all sources, in pages. The page's parameters keep the person's choices. */
@Component({
  selector: 'app-audit-logs-page',
  imports: [
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    HeaderSelectComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    PaginatorComponent,
    ParseDateTimePipe,
    PlaceholderCardsComponent,
    PropertyFilterComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SyncStatusComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './audit-logs-page.html',
  styleUrl: './audit-logs-page.scss',
})
export class AuditLogsPage {
  private readonly guestReservations = inject(GuestReservationsService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly scroller = viewChild.required(ScrollWrapperComponent);
  protected readonly params = inject(PageParams);

  protected readonly propertyNamesOf = propertyNamesOf;
  protected readonly statuses: { viewValue: string; value: SyncStatus | '' }[] = [
    { viewValue: 'All', value: '' },
    { viewValue: 'Success', value: 'success' },
    { viewValue: 'Failure', value: 'failure' },
    { viewValue: 'Running', value: 'running' },
  ];

  protected readonly paging = computed(() => this.params.get<Paging>('paging') ?? { page: 1, perPage: 10 });
  protected readonly status = computed(() => this.params.get<SyncStatus>('status') ?? '');
  protected readonly addressIds = computed(() => this.params.get<readonly number[]>('address_ids') ?? []);
  protected readonly search = computed(() => this.params.get<string>('search') ?? '');

  protected readonly runs = query(() => {
    const { page, perPage } = this.paging();
    return this.guestReservations.auditLogs(page, perPage, {
      status: this.status(),
      address_ids: this.addressIds(),
    });
  });
  /** The last runs that were read. They stay until the next read succeeds. */
  protected readonly loaded = linkedSignal<Runs, Runs>({
    source: this.runs.data,
    computation: (page, before) => page ?? before?.value,
  });
  /** The search covers only the loaded page. */
  protected readonly shown = computed(() => {
    const wanted = this.search().length < 2 ? '' : this.search().toLowerCase();
    const rows = this.loaded()?.rows ?? [];
    return rows.filter((run) =>
      [run.guest_reservation_source_type.name, propertyNamesOf(run)].some((name) =>
        name.toLowerCase().includes(wanted),
      ),
    );
  });

  protected filter(change: { status: string } | { address_ids: readonly number[] }): void {
    this.params.set(change);
    this.selectPage({ ...this.paging(), page: 1 });
  }

  protected selectPage(paging: Paging): void {
    this.params.set({ paging });
    this.scroller().scrollTo({ top: 0 });
  }

  protected goToAuditLog(runId: number): void {
    void this.navCtrl.navigateForward('audit-log', { runId });
  }
}
