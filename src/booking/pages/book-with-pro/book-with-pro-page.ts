import { Component, afterNextRender, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { isRecurring } from '~/models/plan';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { requestCategory } from '../../services/choosing/request-subject';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import type { BookJobParams } from '../../shared/book-job-params';
import { BookService } from '../../shared/book-service';
import { bookedProperty } from '../booked-property';

export interface BookWithProParams extends Pick<
  BookJobParams,
  'address' | 'bookingKey' | 'isPrivatePro' | 'proFirstName' | 'pros'
> {
  proId: number;
  proName: string;
}

/** Books a pro whose proposal was taken, where the property has a plan with a private pro. Parameters: `BookWithProParams`. */
@Component({
  selector: 'app-book-with-pro-page',
  imports: [ButtonComponent, LoadErrorComponent, PageComponent, TranslatePipe],
  template: `
    <app-page title="Book Job" canGoBack>
      @if (place.property() && category.id()) {
        <div class="column">
          <p class="question">
            {{ 'What would you like to book with {name}?' | translate: { name: values.proName ?? '' } }}
          </p>
          @if (currentPlan()) {
            <vesk-button
              class="primary full-width"
              type="button"
              text="Reschedule Current Plan"
              [action]="reschedulePlan"
            />
          }
          <vesk-button
            class="primary full-width"
            type="button"
            text="Add One Time Job"
            [action]="addOneTimeJob"
          />
        </div>
      } @else {
        <vesk-load-error [query]="load" />
      }
    </app-page>
  `,
  styleUrl: '../small-page.scss',
})
export class BookWithProPage {
  private readonly params = inject(PageParams);
  private readonly book = inject(BookService);

  protected readonly values: Partial<BookWithProParams> = this.params.all();
  protected readonly place = bookedProperty(inject(ClientService).detailedProperties);
  /** Not the plan of the single jobs: they would all give way to one. */
  protected readonly currentPlan = computed(() =>
    this.place.property()?.plans?.find((plan) => plan.is_private && isRecurring(plan)),
  );
  protected readonly category = requestCategory(undefined, this.values.bookingKey);
  protected readonly load = together(this.place.properties, this.category.services);

  protected readonly reschedulePlan = () => {
    const plan = this.currentPlan();
    return this.bookWithPro({
      bookingType: 'reschedule_plan',
      planId: plan?.id,
      movedPlan: plan && { frequency: plan.plan_frequency },
    });
  };
  protected readonly addOneTimeJob = () => this.bookWithPro({ bookingType: 'add_one_time_job' });

  constructor() {
    const pages = inject(ConfirmPages);
    if (!this.values.proId) afterNextRender(() => void pages.showIssueAccessingPage(this.params));
  }

  private bookWithPro(what: BookJobParams): Promise<void> {
    const { proId, bookingKey, isPrivatePro, proFirstName, pros } = this.values;
    return this.book.goToBookJob({
      address: this.place.property(),
      hkId: proId,
      filterByPro: true,
      selectedPro: { id: proId },
      bookingKey,
      isPrivatePro,
      proFirstName,
      pros,
      // The pro is only offered for their own kind of work.
      categoryId: bookingKey ? this.category.id() : undefined,
      ...what,
    });
  }
}
