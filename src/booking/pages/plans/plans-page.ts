import { Component, computed, effect, inject, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { ModalService } from '~/core/modal/modal-service';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { SlowPress } from '~/core/util/slow-press';
import { UtilService } from '~/core/util/util-service';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { AddressesService } from '~/properties/shared/addresses-service';
import { parseAddressList } from '~/properties/shared/property-names';
import { endNotice } from '~/schedule/shared/cancellation-fee';
import { CardLineComponent } from '~/schedule/shared/cards/card-line-component';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { planTitle } from '~/schedule/shared/back-end-texts';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import type { BookJobParams } from '../../shared/book-job-params';
import { BookService } from '../../shared/book-service';
import { rescheduleParams } from '../../shared/reschedule-params';
import { bookedProperty } from '../booked-property';
import { type PlanSummary, type PlannedJob, summaryOf } from './plan-summary';

const ADD_PROPERTY = 0;

/** Moves and cancels a property's plans, and adds jobs. Parameters: `BookJobParams`, passed on to a new booking. */
@Component({
  selector: 'app-plans-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    CardLineComponent,
    FilterComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    PlaceholderCardsComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './plans-page.html',
  styleUrls: ['../small-page.scss', './plans-page.scss'],
})
export class PlansPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly writes = inject(ScheduleWrites);
  private readonly book = inject(BookService);
  private readonly modals = inject(ModalService);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly pages = inject(PageFinder);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  private readonly press = new SlowPress();

  protected readonly planTitle = planTitle;
  protected readonly place = bookedProperty({ ...this.client.detailedProperties, age: 0 });
  private readonly cards = query(() => {
    const id = this.place.id();
    return id ? this.schedule.cards(id) : null;
  });
  protected readonly load = together(this.place.properties, this.cards);

  protected readonly addressFilter = computed(() =>
    parseAddressList(this.place.properties.data() ?? [], this.pages.offers('add-property')),
  );
  /** Undefined until the property and its cards have loaded. */
  protected readonly plans = computed(() => {
    const [property, cards] = [this.place.property(), this.cards.data()];
    return property && cards && (property.plans ?? []).map((plan) => summaryOf(plan, cards));
  });

  protected readonly bookJob = async () => {
    await this.client.getMe(true);
    const address = this.place.property();
    await this.book.goToBookJob({ ...this.params.all(), address, bookingType: 'add_job' });
  };

  constructor() {
    const addresses = inject(AddressesService);
    const shownId = computed(() => this.place.property()?.id);
    effect(() => {
      const property = shownId() && untracked(this.place.property);
      if (property) untracked(() => addresses.setCurrentAddress(property));
    });
  }

  protected async changeAddress(id: number, filter: FilterComponent): Promise<void> {
    if (id === ADD_PROPERTY) {
      filter.value = this.place.id();
      return this.panel.navigateTo('add-property');
    }
    const hasCards = await this.loadCards(id);
    // Stops if the person has chosen another property meanwhile.
    if (filter.value !== id) return;
    if (hasCards) this.params.set({ address: { id } });
    else filter.value = this.place.id();
  }

  protected reschedulePlan(summary: PlanSummary): void {
    const { plan, ownPro, planned, isRecurring, categoryId, serviceKey } = summary;
    // Moves one job, not the plan: otherwise several single jobs would become one, and a host's only job would lose its
    // pro and its day. Other accounts move their only job as a plan, so that it can begin to repeat.
    if (!isRecurring && planned.length > (this.viewer.isRental() ? 0 : 1))
      return void this.rescheduleOneOf(planned);
    const bookingId = planned.length === 1 ? planned[0]?.bookingId : undefined;
    this.telling(
      this.book.goToBookJob({
        address: this.place.property(),
        bookingType: 'reschedule_plan',
        planId: plan.id,
        movedPlan: { frequency: plan.plan_frequency, serviceKey, bookingId },
        categoryId: categoryId ?? this.params.get('categoryId'),
        ...(ownPro && { filterByPro: true, hkId: ownPro.id }),
      }),
    );
  }

  /** Keeps the pro, kind of work and time with which the page was opened. */
  protected addJob({ ownPro, isRecurring, categoryId }: PlanSummary): void {
    const wanted: BookJobParams = this.params.all();
    // An own pro is only offered for their own kind of work. Beside single jobs, homeowners are only offered cleanings.
    const isOffered = isRecurring || this.viewer.isRental() || categoryId === CLEANING_CATEGORY_ID;
    const usual = !wanted.hkId &&
      ownPro &&
      isOffered && {
        filterByPro: true,
        hkId: ownPro.id,
        categoryId: wanted.categoryId ?? categoryId,
      };
    // If there are only single jobs, the new work may become a plan.
    const bookingType = this.plans()?.some((one) => one.isRecurring) ? 'add_one_time_job' : 'add_job';
    const values = { ...wanted, ...usual, address: this.place.property(), bookingType } as const;
    this.telling(this.book.goToBookJob(values, { hasSeenPlans: true }));
  }

  protected readonly cancelPlan = pressAction(async ({ plan, texts }: PlanSummary) => {
    const property = this.place.property();
    const isCancelled = await this.confirmService.confirm({
      title: texts.question,
      body: this.comingJobs
        .bookingsAt(property ? [property] : [])
        .then((coming) => endNotice(coming.filter(({ plan_id }) => plan_id === plan.id)) || texts.ending),
      backText: 'Go Back',
      confirmText: texts.cancel,
      isDestructive: true,
      confirmAction: () => this.writes.cancelPlan(plan.id),
      // Reads the plans again: perhaps only the answer was lost.
      onFailure: () => void this.place.properties.refetch(),
    });
    if (isCancelled) await this.wayToSchedule.open();
  });

  private rescheduleOneOf(planned: PlannedJob[]): Promise<void> {
    return this.press.run(async (isWanted) => {
      const [job, another] = planned;
      const bookingId = another
        ? await this.modals.open<number>(
            import('./which-job-modal').then((file) => file.WhichJobModal),
            {
              label: 'Which job would you like to reschedule?',
              params: { planned },
              width: '420px',
              narrow: 'sheet',
            },
          )
        : job?.bookingId;
      if (!bookingId) return;
      const details = await this.queries.fetch(this.schedule.booking(bookingId));
      if (isWanted()) await this.book.goToBookJob(rescheduleParams(details));
    });
  }

  private telling(work: Promise<void>): void {
    work.catch((error: unknown) => this.util.showError(errorMessage(error)));
  }

  /** Resolves with whether the cards have loaded. */
  @Loading({ bar: true })
  private loadCards(addressId: number): Promise<boolean> {
    return this.queries.fetch(this.schedule.cards(addressId)).then(
      () => true,
      () => false,
    );
  }
}
