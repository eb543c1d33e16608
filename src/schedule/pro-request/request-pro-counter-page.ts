import { Component, computed, inject, viewChild } from '@angular/core';
import { FormControl } from '@angular/forms';
import { OtherCardComponent } from '~/booking/shared/other-card-component';
import { RequestsService } from '~/booking/shared/requests-service';
import { RunningSummaryComponent } from '~/booking/shared/running-summary-component';
import { cardsOf, startOf } from '~/booking/shared/sending/card-checks';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { formatDateTime, ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { serviceTitle, ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { formatCents } from '~/core/format/v-currency-pipe';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { requestedDays } from '../calendar/parse-events';
import { findProRequestCard, OpenedProRequest } from '../shared/pro-request/opened-pro-request';
import { ScheduleService } from '../shared/schedule-service';
import { WayToSchedule } from '../shared/way-to-schedule';
import { MissingRequestComponent } from './missing-request-component';
import { requestState } from './request-state';

const FREQUENCY_NAMES: Record<string, string | undefined> = {
  every_day: 'Every Day',
  every_week: 'Every Week',
  every_other_week: 'Every Other Week',
  every_four_weeks: 'Every Four Weeks',
  once: 'One Time',
};

/** Books one of the times that a pro has proposed, or declines them all. Parameters: `PendingProRequestParams`. */
@Component({
  selector: 'app-request-pro-counter-page',
  imports: [
    ButtonComponent,
    CardComponent,
    MissingRequestComponent,
    OtherCardComponent,
    ParseDateTimePipe,
    RadioButtonComponent,
    RunningSummaryComponent,
    ScrollWrapperComponent,
    TextComponent,
    ServiceTitlePipe,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './request-pro-counter-page.html',
  styleUrl: '../cards/cards.scss',
})
export class RequestProCounterPage {
  private readonly params = inject(PageParams);
  private readonly requests = inject(RequestsService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly windowService = inject(WindowService);
  private readonly inPanel = inject(IN_PANEL);

  protected readonly request = new OpenedProRequest();
  private readonly steps = new Steps();
  private readonly otherCard = viewChild(OtherCardComponent);

  protected readonly proposal = computed(() => {
    const card = this.request.card();
    const request = card?.template_data.availability_request;
    if (!card || !request || requestState(card) !== 'countered') return null;
    const name = request.homekeeper?.name ?? card.template_data.homekeeper?.homekeeper_name ?? '';
    return {
      proName: name.split(' ')[0] ?? '',
      service: request.service_type_details.name,
      isOnce: request.frequency === 'once',
      frequencyName: FREQUENCY_NAMES[request.frequency] ?? '',
      days: requestedDays(request).map(({ date, times, price }) => ({
        date,
        price,
        times: times.map((time) => ({ value: `${date}T${time}`, viewValue: formatDateTime(time, 'h:mma') })),
      })),
    };
  });
  protected readonly title = computed(() => {
    const proposal = this.proposal();
    if (proposal) return translate("{name}'s Proposal", { name: proposal.proName });
    return this.request.isSettled() ? 'Pro Request' : '';
  });
  protected readonly hasSummary = computed(() => !this.inPanel() && !this.windowService.isDesktopRes);

  /** The same control for all days, so that a choice on one day clears the choice on another. */
  protected readonly time = new FormControl(this.params.get<string>('start') ?? null);
  /** The chosen start, "yyyy-MM-ddTHH:mm", if the pro still proposes it. */
  protected readonly start = computed(() => {
    const options = this.proposal()?.days.flatMap(({ times }) => times);
    return options?.find(({ value }) => value === this.params.get('start'))?.value;
  });

  protected readonly frequencyText = computed(() => {
    const name = this.proposal()?.frequencyName;
    return name ? ` - ${translate(name)}` : '';
  });
  protected readonly startText = computed(() => {
    const start = this.start();
    if (!start) return translate('Select Time');
    return translate('{date} at {time}', {
      date: formatDateTime(start, 'ddd MMM d'),
      time: formatDateTime(start, 'h:mma'),
    });
  });

  /** Such as "This cancels the job on Tue Jan 5 11:00am." Empty unless the request replaces a job that still stands. */
  private readonly lossText = computed(() => {
    const ids = this.request.card()?.template_data.availability_request?.replaced_booking_ids ?? [];
    const [replaced, ...others] = ids.flatMap((bookingId) =>
      cardsOf({ bookingId }, this.request.cards.data() ?? []),
    );
    if (others.length) return translate('This cancels the current plan.');
    const when = replaced && formatDateTime(startOf(replaced), 'ddd MMM d h:mma');
    return when ? translate('This cancels the job on {when}.', { when }) : '';
  });

  protected choose(start: string): void {
    this.params.set({ start });
  }

  // Not awaited: otherwise the question's own buttons could not be pressed.
  protected readonly acceptTime = () => void this.askToBook();

  protected async decline(): Promise<void> {
    const isDeclined = await this.confirmService.confirm({
      title: 'Decline Proposal',
      body: 'You can no longer book it.',
      backText: 'Go Back',
      confirmText: 'Decline',
      isDestructive: true,
      confirmAction: () =>
        this.steps.create<unknown>(
          'decline',
          () => this.requests.rejectProCounterRequest(this.request.id, this.request.addressId),
          () => this.findAnswered(),
        ),
    });
    if (isDeclined) await this.showResult('Proposal Declined', '');
  }

  private async askToBook(): Promise<void> {
    const proposal = this.proposal();
    const [date, time] = this.start()?.split('T') ?? [];
    if (!proposal || !date || !time) return;
    const { isOnce, frequencyName, proName } = proposal;
    const service = `${serviceTitle(proposal.service)} ${isOnce ? '' : translate(frequencyName)}`.trim();
    const cents = proposal.days.find((day) => day.date === date)?.price;
    const values = { service, name: proName, price: cents ? formatCents(cents) : '' };
    const question = isOnce
      ? translate('Book a {service} with {name} for {price}?', values)
      : translate('Book a {service} with {name} for {price} per job?', values);
    const { id, addressId } = this.request;
    const otherCard = this.otherCard();

    const isAnswered = await this.confirmService.confirm({
      title: isOnce ? 'Book Job?' : 'Book Plan?',
      body: `${cents ? question : translate('Book a {service} with {name}?', values)} ${this.lossText()}`.trim(),
      backText: 'Go Back',
      confirmText: 'Book Now',
      // If another payment card is needed, the question closes, and the page below asks for it.
      confirmAction: async () => {
        if (otherCard?.isAsked() && !(await otherCard.save(addressId))) return;
        const booking = this.steps.create<unknown>(
          `${date}T${time}`,
          () => this.requests.acceptProCounterRequest(id, addressId, { date, time }),
          () => this.findAnswered(`${date}T${time}`),
        );
        await booking.catch(async (error: unknown) => {
          if (!(await otherCard?.askAfter(error))) throw error;
        });
      },
    });
    if (isAnswered && !otherCard?.isAsked())
      await this.showResult(
        isOnce ? 'Job Booked' : 'Plan Booked',
        translate('{service} Booked', { service }),
      );
  }

  /** Resolves with true if the request is gone and a job begins at `start`, if given. */
  private async findAnswered(start = ''): Promise<true | undefined> {
    const cards = await this.queries.fetch(this.schedule.fullCards(this.request.addressId), 0);
    const isBooked = cards.some((card) => startOf(card) === start);
    return !findProRequestCard(cards, this.request.id) && (!start || isBooked) ? true : undefined;
  }

  private showResult(header: string, body: string): Promise<void> {
    return this.panel.replacePage(this.params, 'success', {
      header,
      body,
      buttonRoute: this.wayToSchedule.path(),
    });
  }
}
