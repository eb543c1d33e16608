import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { formatCents } from '~/core/format/v-currency-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { BookingDetails } from '~/models/booking-details';
import { isForTwoPros } from '~/models/service-type-details';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AiLoaderComponent } from '~/ui-kit/layout/ai-loader/ai-loader-component';
import { JobPageActions } from '../job-page/job-page-actions';
import { AiImageComponent } from './ai-image-component';
import { NotificationHistoryComponent } from './notification-history-component';
import { searchState } from './search-state';

/** The search for a job's pro while one is missing, and its history afterwards. */
@Component({
  selector: 'app-pro-search',
  imports: [
    AiImageComponent,
    AiLoaderComponent,
    AlertComponent,
    ButtonComponent,
    ImageComponent,
    NgTemplateOutlet,
    NotificationHistoryComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './pro-search-component.html',
  styleUrl: '../job-sections.scss',
})
export class ProSearchComponent {
  protected readonly actions = inject(JobPageActions);

  readonly booking = input.required<BookingDetails>();

  protected readonly showProSearchAgentHistory = signal(!!inject(PageParams).get('readStep'));
  protected readonly search = computed(() => searchState(this.booking()));
  protected readonly statusText = computed(() => {
    const { isSearchingForPro, absentPro: name } = this.search();
    if (!isSearchingForPro)
      return name
        ? translate('You reported that {name} did not show up to the job.', { name })
        : translate('No pro found');
    return this.booking().job_request_status
      ? translate('Searching for a pro during your requested times')
      : translate('Searching for a pro during your backup times');
  });
  /**
   * What the job costs if the search finds a pro. Only for jobs of an own pro and jobs for two pros. Empty if there are
   * quotes: their text names the price.
   */
  protected readonly priceText = computed(() => {
    const { booking, job_request_status, service_type_details: service } = this.booking();
    const { isSearchingForPro, hasQuotes } = this.search();
    if (!booking.price || !isSearchingForPro || hasQuotes) return '';
    const values = { price: formatCents(booking.price) };
    if (booking.current_job.is_private)
      return translate('If somebody other than your own pros takes the job, it costs {price}.', values);
    // Names no price for a request, which may cost more on its day.
    return isForTwoPros(service) && !job_request_status
      ? translate('The job then costs {price}.', values)
      : '';
  });
  /** Contains markup. */
  protected readonly quotesText = computed(() => {
    const { smallestQuote } = this.search();
    if (smallestQuote === null) return '';
    // A quote is for a single pro. If the job is for two, the other pro costs the rest.
    const { price: whole, price_with_one_pro: rest } = this.booking().booking;
    const price = whole && whole - (rest ?? 0);
    const lowest = formatCents(smallestQuote);
    return price
      ? translate('Your price is {price} and pros have bid as low as <b>{lowest}</b>.', {
          price: formatCents(price),
          lowest,
        })
      : translate('Pros have bid as low as <b>{lowest}</b>.', { lowest });
  });

  protected readonly keepOnlyOnePro = () => this.actions.keepOnlyOnePro(this.booking());
  protected readonly updateRequestedTimes = () => this.actions.updateRequestedTimes(this.booking());
  protected readonly goToBidsPage = () => this.actions.goToBidsPage(this.booking());
}
