import { Component, computed, inject, linkedSignal, viewChild } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import type { ListPage } from '~/core/http/list-page';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PropertyNeed } from '~/properties/shared/property-need';
import { WindowService } from '~/core/window/window-service';
import type { JobHistoryEntry } from '~/models/job-history-entry';
import { PropertyFilterComponent } from '~/properties/shared/property-filter-component';
import { JobBadgeComponent } from '~/schedule/shared/job-badge-component';
import { jobPath } from '~/schedule/shared/job-path';
import { getJobStatusData } from '~/schedule/shared/job-status';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import type { DateRange } from '~/ui-kit/elements/daterange/date-range';
import { DaterangePickerComponent } from '~/ui-kit/elements/daterange/daterange-picker-component';
import { ROLLING_PERIOD_OPTIONS, rollingPeriod } from '~/ui-kit/elements/daterange/rolling-periods';
import { HeaderDatepickerComponent } from '~/ui-kit/elements/header-datepicker/header-datepicker-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PaginatorComponent, type Paging } from '~/ui-kit/layout/paginator/paginator-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { PastJobsService } from '../shared/past-jobs-service';

const FIRST_PAGE: Paging = { page: 1, perPage: 10 };
const ALL_TIME: DateRange = { customStringSelect: 'all_time' };

/**
 * Lists the account's past jobs, in pages, by period and property. Parameter: `addressId`. The person's choices stay
 * in the page's parameters, so the list is as it was left when they return.
 */
@Component({
  selector: 'app-past-jobs-page',
  imports: [
    AlertComponent,
    DaterangePickerComponent,
    HeaderDatepickerComponent,
    ImageComponent,
    JobBadgeComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    PaginatorComponent,
    ParseDateTimePipe,
    PropertyFilterComponent,
    ScrollWrapperComponent,
    TextComponent,
    ServiceTitlePipe,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './past-jobs-page.html',
  styleUrl: './past-jobs-page.scss',
})
export class PastJobsPage {
  private readonly client = inject(ClientService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly pastJobs = inject(PastJobsService);
  private readonly propertyNeed = inject(PropertyNeed);
  private readonly scroller = viewChild.required(ScrollWrapperComponent);

  protected readonly window = inject(WindowService);
  protected readonly cantGoBack = inject(ActivatedRoute).snapshot.data['cantGoBack'] === true;
  protected readonly periods = ROLLING_PERIOD_OPTIONS;

  protected readonly paging = computed(() => this.params.get<Paging>('paging') ?? FIRST_PAGE);
  private readonly period = computed(() => this.params.get<DateRange>('period') ?? ALL_TIME);
  protected readonly addressIds = computed(() => {
    const opened = Number(this.params.get('addressId'));
    return this.params.get<readonly number[]>('addressIds') ?? (opened ? [opened] : []);
  });
  /** The date fields for wide and for narrow windows share this form. */
  protected readonly dateForm = new FormGroup({
    customStringSelect: new FormControl(this.period().customStringSelect),
    start: new FormControl(this.period().start),
    end: new FormControl(this.period().end),
  });

  protected readonly properties = query(() => this.client.properties);
  protected readonly history = query(() => {
    const { page, perPage } = this.paging();
    const { from, until } = rollingPeriod(this.period(), this.properties.data());
    // Waits for the properties: by the device's day alone, the period could miss jobs.
    if (from && this.properties.pending()) return null;
    const filters = { address_ids: this.addressIds(), from_date: from, until_date: until };
    return this.pastJobs.cleaningsHistoryPage(page, perPage, filters);
  });
  /** Keeps the shown rows until the next ones have loaded, also if a read fails. */
  protected readonly shown = linkedSignal<
    ListPage<JobHistoryEntry> | undefined,
    ListPage<JobHistoryEntry> | undefined
  >({ source: this.history.data, computation: (page, before) => page ?? before?.value });
  protected readonly shownHistory = computed(() => (this.shown()?.rows ?? []).flatMap(toRow));

  protected selectPage(paging: Paging): void {
    this.params.set({ paging });
    this.scroller().scrollTo({ top: 0 });
  }

  protected changeAddress(addressIds: readonly number[]): void {
    this.params.set({ addressIds });
    this.selectPage(FIRST_PAGE);
  }

  protected selectStringDateRange(key: string): void {
    this.params.set({ period: { customStringSelect: key } });
    this.selectPage(FIRST_PAGE);
  }

  protected selectCustomDateRange(range: DateRange): void {
    const { from, until } = rollingPeriod({ ...range, customStringSelect: 'custom' });
    this.params.set({ period: { customStringSelect: 'custom', start: from, end: until } });
    this.selectPage(FIRST_PAGE);
  }

  protected goToCleaningDetail(path: string): void {
    void this.navCtrl.navigateForward(path);
  }

  protected goToBillingHistory(): void {
    if (this.properties.data()?.length === 0) {
      void this.propertyNeed.tell('Please add a property before viewing your billing history.');
    } else void this.panel.navigateTo('billing-history');
  }
}

function toRow(job: JobHistoryEntry) {
  if (job.cleaning_id === null) return [];
  const pros = job.homekeeper_jobs?.length ? job.homekeeper_jobs : [{ homekeeper: { name: job.homekeeper } }];
  const path = jobPath({
    id: job.cleaning_id,
    addressId: job.address_id,
    isPrivate: job.is_private,
    isPast: true,
  });
  return [{ ...job, path, status: getJobStatusData(pros, job.job_progress, job) }];
}
