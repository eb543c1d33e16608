import { Component, computed, inject, input, output } from '@angular/core';
import { titleCase } from '~/core/format/title-case';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { guardPress } from '~/ui-kit/press-guard';
import { AvailableTimesForRangeService } from '../../services/available-times-service';
import { FreeTimesComponent } from '../../services/choosing/free-times-component';
import { NotBookableComponent } from '../../services/choosing/not-bookable-component';
import { RateChange } from '../../services/choosing/rate-change';
import type { TimeOption } from '../../services/choosing/time-days';
import { choiceValue, searchFilterOf } from '../../services/pro-choice';
import type { BookJobChoices } from './book-job-choices';

/** Lists the times of the booking page, and offers other ways if none suits. */
@Component({
  selector: 'app-book-job-times',
  imports: [AlertComponent, FreeTimesComponent, NotBookableComponent, TranslatePipe],
  templateUrl: './book-job-times-component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }
    p {
      margin: 0;
    }
  `,
})
export class BookJobTimesComponent {
  private readonly panel = inject(RightSidePanelService);
  private readonly availability = inject(AvailableTimesForRangeService);
  private readonly rateChange = inject(RateChange);
  private readonly util = inject(UtilService);

  readonly choices = input.required<BookJobChoices>();
  readonly timeChosen = output<TimeOption>();

  protected readonly proName = computed(() => titleCase(this.choices().namedPro()?.name ?? ''));
  protected readonly isAnyRating = computed(() => {
    const pro = this.choices().pro();
    return !!pro && choiceValue(pro) === 'all';
  });
  /** Whether a search among all pros may find more times. Only cleanings have such a search. */
  protected readonly canWiden = computed(() => {
    const pro = this.choices().pro();
    return this.choices().isCleaning() && !!pro && searchFilterOf(pro) !== 'all';
  });

  private readonly canRequest = computed(() => {
    const { times, isReschedule, values } = this.choices();
    return !isReschedule() && !values().isLoggingJob && times.needed() === 1;
  });
  protected readonly showRequestPro = computed(
    () => this.canRequest() && this.choices().times.hasDays() && !!this.choices().namedPro(),
  );
  /** For a plan, only true if no time is free. */
  protected readonly showRequestJob = computed(() => {
    const { times, service, frequency, namedPro } = this.choices();
    const isOffered = times.isEmpty() || (times.hasDays() && frequency() === 'once');
    return this.canRequest() && isOffered && !namedPro() && !service()?.key.includes('turnover');
  });
  protected readonly showsHelp = computed(() => {
    const { times, values, options } = this.choices();
    return (
      times.hasDays() && values().flowType !== 'private' && !values().isLoggingJob && options().length !== 1
    );
  });

  protected readonly changeServiceRates = async () => {
    const { terms, service, times } = this.choices();
    const [property, key] = [terms.property(), service()?.key];
    if (!property || !key) return;
    await this.rateChange.changeServiceRates(property.id, key, times.notBookable()?.minimumRate);
  };

  protected readonly goToRequestJob = guardPress(
    () => void this.openRequest().catch((error: unknown) => this.util.showError(errorMessage(error))),
  );

  protected goToRequestPro(): void {
    const { namedPro, service, frequency, hidesFrequency, moved, replaced } = this.choices();
    const pro = namedPro();
    void this.panel.navigateTo('request-pro', {
      ...this.carriedOn(),
      pro: { id: pro?.id, first_name: pro?.name, private: pro?.private },
      cameFromBookJob: true,
      addingOneTimeJob: hidesFrequency(),
      replaces: replaced(),
      categoryId: moved.categoryId(),
      serviceKey: service()?.key,
      frequency: frequency(),
    });
  }

  protected goToContactConcierge(): void {
    void this.panel.navigateTo('contact-concierge', { title: 'Booking Question', type: 'support.other' });
  }

  private async openRequest(): Promise<void> {
    const { service, frequency, moved, values, isPrivate, isReschedule } = this.choices();
    const request = {
      ...this.carriedOn(),
      serviceTypeId: moved.categoryId(),
      selectedService: { key: service()?.key },
      requestFrequency: frequency(),
      isPrivateFlow: isPrivate(),
      bookingId: values().bookingId,
      originalJobData: values().originalJobData,
      isRescheduling: isReschedule(),
    };
    const jobId = await this.availability.checkIfCanRequestSubstitute(request.address.id);
    await (jobId
      ? this.panel.navigateTo(`request-substitute/${jobId}`)
      : this.panel.navigateTo('request-job', request));
  }

  private carriedOn() {
    const { terms, values, bookingType, questions } = this.choices();
    const { planId, addsVeskPlus, providedStartDate } = values();
    const address = { id: Number(terms.property()?.id) };
    return {
      address,
      planId,
      addsVeskPlus,
      providedStartDate,
      bookingType: bookingType(),
      bookingFormAnswers: questions.answers(),
    };
  }
}
