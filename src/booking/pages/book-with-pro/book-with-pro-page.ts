import { Component, afterNextRender, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { planTitle } from '~/schedule/shared/back-end-texts';
import { CardLineComponent } from '~/schedule/shared/cards/card-line-component';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { requestCategory } from '../../services/choosing/request-subject';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import type { BookJobParams } from '../../shared/book-job-params';
import { BookService } from '../../shared/book-service';
import { cardsOf, currentPlan, proOf } from '../../shared/sending/card-checks';
import { bookedProperty } from '../booked-property';

export interface BookWithProParams extends Pick<
  BookJobParams,
  'address' | 'bookingKey' | 'isPrivatePro' | 'proFirstName' | 'pros'
> {
  proId: number;
  proName: string;
}

/** Books the pro of an accepted proposal, if a plan for such work exists. Parameters: `BookWithProParams`. */
@Component({
  selector: 'app-book-with-pro-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CardLineComponent,
    LoadErrorComponent,
    PageComponent,
    TranslatePipe,
  ],
  template: `
    <app-page title="Book Job" canGoBack>
      @if (place.property() && cards.data()) {
        <div class="column">
          <p class="question">
            {{ 'What would you like to book with {name}?' | translate: { name: values.proName ?? '' } }}
          </p>
          @if (currentPlan(); as plan) {
            <vesk-card>
              <app-card-line icon="assets/img/icons/blue_sparkle.svg" [heading]="planTitle(plan)">
                @if (planPro(); as name) {
                  <span>{{ 'With {name}' | translate: { name } }}</span>
                } @else {
                  <span>{{ 'With Pros from VESK' | translate }}</span>
                }
                <span>{{ 'If you reschedule this plan, the new booking takes its place.' | translate }}</span>
              </app-card-line>
            </vesk-card>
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
            [text]="currentPlan() ? 'Add One Time Job' : 'Add Job'"
            [action]="addJob"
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
  private readonly schedule = inject(ScheduleService);

  protected readonly values: Partial<BookWithProParams> = this.params.all();
  protected readonly place = bookedProperty(inject(ClientService).detailedProperties);
  private readonly category = requestCategory(undefined, this.values.bookingKey);
  protected readonly cards = query(() => {
    const [property, category] = [this.place.id(), this.category.id()];
    return property && category ? this.schedule.cards(property) : null;
  });
  protected readonly currentPlan = computed(() =>
    currentPlan(this.place.property()?.plans, this.cards.data() ?? [], {
      categoryId: this.category.id(),
      proId: this.values.proId,
    }),
  );
  protected readonly planPro = computed(() => {
    const plan = this.currentPlan();
    const cards = plan ? cardsOf({ planId: plan.id }, this.cards.data() ?? []) : [];
    // Takes the last card with a pro, because a substitute may do the next jobs.
    return cards.map(proOf).findLast((pro) => pro)?.first_name ?? plan?.team?.name;
  });
  protected readonly planTitle = planTitle;
  protected readonly load = together(this.place.properties, this.category.services, this.cards);

  protected readonly reschedulePlan = () => {
    const plan = this.currentPlan();
    return this.bookWithPro({
      bookingType: 'reschedule_plan',
      planId: plan?.id,
      movedPlan: plan && { frequency: plan.plan_frequency },
    });
  };
  protected readonly addJob = () =>
    this.bookWithPro({ bookingType: this.currentPlan() ? 'add_one_time_job' : 'add_job' });

  constructor() {
    const pages = inject(ConfirmPages);
    if (!this.values.proId) afterNextRender(() => void pages.showIssueAccessingPage(this.params));
  }

  private bookWithPro(what: BookJobParams): Promise<void> {
    const { proId, bookingKey, isPrivatePro, proFirstName, pros } = this.values;
    const order = {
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
    };
    return this.book.goToBookJob(order, { hasSeenPlans: true });
  }
}
