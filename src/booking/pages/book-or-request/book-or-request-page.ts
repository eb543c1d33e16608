import { Component, computed, inject, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { CLEANING_CATEGORY_ID, categoryName } from '~/models/service-category';
import { propertyTitle } from '~/properties/shared/property-names';
import { isPro, parseProsIntoGroups } from '~/pros/shared/priority-list';
import { updatePriorityListSentence } from '~/pros/shared/priority-sentence';
import { ProsService } from '~/pros/shared/pros-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { AvailableTimesForRangeService } from '../../services/available-times-service';
import type { BookingType } from '../../services/booking-types';
import { proChoiceOf } from '../../services/pro-choice';
import type { BookJobParams } from '../../shared/book-job-params';
import { BookJobService } from '../../shared/book-job-service';
import { BookService } from '../../shared/book-service';
import { bookedProperty } from '../booked-property';

const TITLES: Record<BookingType, string> = {
  add_job: 'Book Jobs',
  add_one_time_job: 'Add One Time Job',
  reschedule_plan: 'Reschedule Plan',
  reschedule_job: 'Reschedule Job',
};
const FIRST_SHOWN = 2;

/** Offers the ways to book that suit the property's pros for a kind of work. Parameters: `BookJobParams`. */
@Component({
  selector: 'app-book-or-request-page',
  imports: [ChoiceCardComponent, ErrorMessageComponent, LoadErrorComponent, PageComponent, TranslatePipe],
  templateUrl: './book-or-request-page.html',
  styleUrl: '../small-page.scss',
})
export class BookOrRequestPage {
  private readonly queries = inject(QueryClient);
  private readonly prosService = inject(ProsService);
  private readonly bookJob = inject(BookJobService);
  private readonly times = inject(AvailableTimesForRangeService);
  private readonly book = inject(BookService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);

  private readonly opened: BookJobParams = inject(PageParams).all();
  private readonly categoryId = this.opened.categoryId ?? CLEANING_CATEGORY_ID;
  protected readonly isCleaning = this.categoryId === CLEANING_CATEGORY_ID;
  protected readonly title = TITLES[this.opened.bookingType ?? 'add_job'];

  private readonly place = bookedProperty(inject(ClientService).properties);
  private readonly list = query(() => {
    const id = this.place.id();
    return id ? this.prosService.priorityList(this.categoryId, id) : null;
  });
  private readonly categories = query(() =>
    this.opened.categoryHeader ? null : this.prosService.serviceCategories,
  );
  protected readonly load = together(this.place.properties, this.list, this.categories);

  /** Undefined until all parts have loaded. */
  protected readonly view = computed(() => {
    const [property, list, categories] = [this.place.property(), this.list.data(), this.categories.data()];
    const category = categories?.find(({ id }) => id === this.categoryId);
    const header = this.opened.categoryHeader || (categories && (category ? categoryName(category) : ''));
    if (!property || !list || header === undefined) return undefined;
    return {
      addressId: property.id,
      property: propertyTitle(property),
      service: translate(header),
      pros: [...list.approved, ...list.favorited].filter(isPro).map(({ object }) => object),
      sentence: updatePriorityListSentence(parseProsIntoGroups(list)),
    };
  });
  protected readonly showsAllPros = signal(false);
  protected readonly shownPros = computed(() =>
    (this.view()?.pros ?? []).slice(0, this.showsAllPros() ? undefined : FIRST_SHOWN),
  );
  protected readonly error = signal('');

  private isLeadingOn = false;

  protected bookNewPro(addressId: number): Promise<void> {
    return this.leadOn(() => this.goToBookJob(addressId, { shouldNotDefaultToLastPro: true }));
  }

  protected bookPro(addressId: number, hkId: number): Promise<void> {
    const pro = { shouldNotDefaultToLastPro: false, filterByPro: true, hkId };
    return this.leadOn(() => this.goToBookJob(addressId, pro));
  }

  protected request(addressId: number): Promise<void> {
    return this.leadOn(() => this.goToRequestJob(addressId));
  }

  protected browsePros(id: number): Promise<void> {
    return this.panel.navigateTo('browse-pros', { address: { id } });
  }

  protected addPro(addressId: number): Promise<void> {
    return this.panel.navigateTo('add-pro', { addressId, categoryId: this.categoryId });
  }

  /** Opens one choice at a time, and shows a failure below the question. */
  private async leadOn(open: () => Promise<unknown>): Promise<void> {
    if (this.isLeadingOn) return;
    this.isLeadingOn = true;
    this.error.set('');
    await open().catch((error: unknown) => this.error.set(errorMessage(error)));
    this.isLeadingOn = false;
  }

  private async goToBookJob(id: number, choice: BookJobParams): Promise<void> {
    const { categoryId, isCleaning } = this;
    const options = await this.queries.fetch(this.bookJob.proFilters(id, categoryId));
    // Offers ratings only for a cleaning. Other work needs a certain pro.
    const pros = options.filter((option) => isCleaning || proChoiceOf(option).kind === 'pro');
    await this.book.goToBookJob({ ...this.opened, address: { id }, categoryId, pros, ...choice });
  }

  @Loading({ bar: true })
  private async goToRequestJob(id: number): Promise<unknown> {
    const { filterByPro, hkId, proFirstName, isPrivatePro, jobId, bookingId, bookingType } = this.opened;
    const address = { id };
    if (filterByPro) {
      return this.panel.navigateTo('request-pro', {
        address,
        pro: { id: hkId, first_name: proFirstName, private: isPrivatePro },
        categoryId: this.categoryId,
        addingOneTimeJob: bookingType === 'add_one_time_job',
      });
    }
    const substituteFor = this.isCleaning && jobId ? await this.times.checkIfCanRequestSubstitute(id) : null;
    if (substituteFor)
      return this.navCtrl.navigateForward(`request-substitute/${substituteFor}`, { address });
    return this.panel.navigateTo('request-job', {
      address,
      bookingType,
      bookingId,
      serviceTypeId: this.categoryId,
      cameFromBookOrRequest: true,
    });
  }
}
