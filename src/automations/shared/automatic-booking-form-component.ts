import { booleanAttribute, Component, computed, inject, input, signal, type Signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CardFirst } from '~/account/shared/autopilot/card-first';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { helpArticle } from '~/core/environment/help-article';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { FormDirective, sameEntries } from '~/core/forms/form-directive';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { getAutomaticBookingTimes, getCleaningOptions } from '../auto-schedule/auto-schedule-options';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { Address } from '~/models/address';
import type { SelectItem } from '~/models/select-item';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { GOALS_PAGE } from '~/onboarding/shared/steps/step-host';
import { AddressPricesService } from '~/properties/shared/address-prices-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { propertyTitle } from '~/properties/shared/property-names';
import { isNotDynamicSA } from '~/pros/shared/priority-list';
import { ProsService } from '~/pros/shared/pros-service';
import { WayToPros } from '~/pros/shared/way-to-pros';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { wayOn } from '~/shell/panel/way-on';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import {
  type AutoScheduleValues,
  MAX_DAYS_ITEMS,
  changeOf,
  checkTimeRange,
  daysPriorItems,
  integrationMessage,
  jobItemsOf,
  jobsList,
  nextJob,
  storedValues,
} from '../auto-schedule/auto-schedule-rules';
import { OthersPriceComponent } from '../auto-schedule/others-price-component';

const NO_JOB = 'Please select a job.';

/** The page's parameters that the form reads. */
export interface AutomaticBookingParams {
  cameFromAddIntegration?: boolean;
  /** The source that was just added. */
  integrationId?: number;
  /** If set, the success page leads back to the integrations. */
  cameFromIntegrations?: boolean;
  /** If set, the success page leads back to the goals of getting started. */
  cameFromGoals?: boolean;
}

/** Sets whether and what auto-schedule books: for `property`, or with `cameFromOnboarding` for all properties. */
@Component({
  selector: 'vesk-automatic-booking-form',
  imports: [
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    FormsModule,
    ImageComponent,
    LoadErrorComponent,
    OthersPriceComponent,
    SelectComponent,
    TextComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './automatic-booking-form-component.html',
  styleUrl: './automatic-booking-form-component.scss',
})
export class AutomaticBookingFormComponent {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly prices = inject(AddressPricesService);
  private readonly reservations = inject(GuestReservationsService);
  private readonly pros = inject(ProsService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly cardFirst = inject(CardFirst);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly wayToPros = inject(WayToPros);
  private readonly navCtrl = inject(CustomNavController);
  private readonly inPanel = inject(IN_PANEL);
  protected readonly util = inject(UtilService);
  private readonly goOn = wayOn();
  protected readonly window = inject(WindowService);

  readonly property = input<Address>();
  readonly cameFromOnboarding = input(false, { transform: booleanAttribute });

  private readonly opened = this.params.all() as AutomaticBookingParams;
  private readonly id = computed(() => this.property()?.id ?? 0);
  private readonly properties = query(() => this.client.properties);
  private readonly priceTable = query(() => (this.id() ? this.prices.priceTable(this.id()) : null));
  /**
   * The property whose setting the form starts with. For all properties, this is one with auto-schedule on, so that
   * newer ones can get the same.
   */
  private readonly model = computed(() =>
    this.properties
      .data()
      ?.find(({ id, address_automatic_booking_setting: setting }) =>
        this.cameFromOnboarding() ? setting?.automatic_booking_enabled : id === this.id(),
      ),
  );
  private readonly setting = computed(() => this.model()?.address_automatic_booking_setting);
  private readonly services = query(() => {
    const id = this.id() || this.model()?.id;
    return id ? this.reservations.automaticBookingSettings(id) : null;
  });
  private readonly priorities = query(() =>
    this.id() ? this.pros.priorityList(CLEANING_CATEGORY_ID, this.id()) : null,
  );
  private readonly sources = query(() => (this.id() ? this.reservations.sources() : null));
  /** The goals to return to. People who come from a new integration may have none. */
  private readonly goals = query(() => (this.cameFromOnboarding() ? this.onboarding.goals : null));
  private readonly parts = [this.priceTable, this.services, this.priorities, this.sources];
  protected readonly reads = together(...this.parts);
  /** Whether all parts are read. The form for all properties does without some. */
  protected readonly loaded = computed(() =>
    this.parts.every(
      (part) => part.data() !== undefined || (this.cameFromOnboarding() && !part.pending() && !part.error()),
    ),
  );

  protected readonly jobItems = computed(() => {
    const services = this.services.data() ?? [];
    if (!this.cameFromOnboarding()) return jobItemsOf(this.priceTable.data() ?? [], services);
    const offered = getCleaningOptions();
    const booked = jobItemsOf([], services);
    return [...offered, ...booked.filter(({ value }) => !offered.some((item) => item.value === value))];
  });
  private readonly stored = computed(() => ({
    ...storedValues(this.setting(), this.services.data() ?? [], this.jobItems()),
    ...(this.cameFromOnboarding() && { automaticBooking: true }),
  }));
  /** The person's changes. They stay with the page while the person visits their integrations, pros or card. */
  private readonly changes = computed(() => this.params.get<Partial<AutoScheduleValues>>('autoSchedule'));
  protected readonly values = computed(() => {
    const values = { ...this.stored(), ...this.changes() };
    // Ignores other changes while auto-schedule is off.
    return values.automaticBooking ? values : { ...this.stored(), automaticBooking: false };
  });
  protected readonly isChanged = computed(() => !sameEntries(this.values(), this.stored()));

  protected readonly times = computed(() =>
    getAutomaticBookingTimes(this.values().startTime, this.values().endTime),
  );
  protected readonly numberDaysPriorToCheckInItems = computed(daysPriorItems);
  protected readonly maxDaysItems = MAX_DAYS_ITEMS;
  protected readonly jobsList = computed(() => jobsList(this.values().jobs, this.jobItems()));
  protected readonly timeRangeErrorMessage = computed(() => checkTimeRange(this.values()));
  private readonly refusal = computed(() => {
    const { automaticBooking, jobs } = this.values();
    return automaticBooking && jobs.includes('') ? NO_JOB : this.timeRangeErrorMessage();
  });
  /** The properties whose setting this save replaces. */
  private readonly replaced = computed(() =>
    (this.properties.data() ?? []).filter(({ id }) => this.cameFromOnboarding() || id === this.id()),
  );
  /** The property whose prices are named. Outside the US, no new pros are found. */
  protected readonly pricedProperty = computed(() =>
    this.replaced().find(({ country_code }) => country_code === 'US'),
  );
  private readonly movesJobs = this.hasBookedWhere(
    ({ startTime, endTime }, values) => startTime !== values.startTime || endTime !== values.endTime,
  );
  private readonly keepsOtherJobs = this.hasBookedWhere(({ jobs }, values) =>
    jobs.some((job) => !values.jobs.includes(job)),
  );
  /** Says how the save affects existing jobs and settings. */
  protected readonly effect = computed(() => {
    const values = this.values();
    if (!values.automaticBooking) return '';
    const n = this.replaced().length;
    const lines = [
      n > 1 &&
        translate(
          'Auto-schedule will be on at all {n} properties, also where it is off now. Their own settings are replaced.',
          { n },
        ),
      this.keepsOtherJobs() &&
        translate('Booked jobs and open job requests stay. You can skip them on the schedule.'),
      this.movesJobs() &&
        translate(
          'Jobs that do not fit these times may lose their pro. They are requested again, or cancelled where no time is left.',
        ),
    ];
    return lines.filter(Boolean).join(' ');
  });
  private readonly submitted = signal(false);
  protected readonly errorMessage = computed(() => (this.submitted() ? this.refusal() : ''));

  protected readonly title = computed(() => propertyTitle(this.property()));
  protected readonly integration = computed(() => {
    const sources = this.sources.data() ?? [];
    return (
      sources.find(({ id }) => id === this.opened.integrationId) ??
      sources.find(
        ({ address_id, addresses }) =>
          address_id === this.id() || addresses.some(({ id }) => id === this.id()),
      )
    );
  });
  protected readonly integrationMessage = computed(() => {
    const source = this.integration();
    return this.opened.cameFromAddIntegration && source ? integrationMessage(source) : '';
  });
  protected readonly proCount = computed(() => {
    const { approved = [], favorited = [] } = this.priorities.data() ?? {};
    return [...approved, ...favorited].filter(isNotDynamicSA).length;
  });

  protected readonly integrationsArticle = helpArticle('integrations');
  protected readonly maxDaysArticle = helpArticle('automatic-booking');

  protected readonly save = pressAction(async () => {
    this.submitted.set(true);
    // Reads the settings first, since they are saved whole.
    await Promise.all([this.properties.refetch(), this.services.refetch()]);
    if (this.refusal()) return;
    await this.send(this.values());
  });

  protected change(change: Partial<AutoScheduleValues>): void {
    this.params.set({ autoSchedule: { ...this.changes(), ...change } });
  }

  /** Makes an option of a time, because the lists may lack the stored one. */
  protected timeItem(time: string): SelectItem<string> {
    return { value: time, viewValue: formatDateTime(time, 'h:mma') };
  }

  protected chooseJob(position: number, key: string): void {
    this.change({ jobs: this.values().jobs.with(position, key) });
  }

  protected addAnotherJob(): void {
    const { jobs } = this.values();
    // Suggests the next service in the list, not counting the first job of a new setting.
    const from = this.setting()?.automatic_booking_enabled ? jobs.length : jobs.length - 1;
    this.change({ jobs: [...jobs, nextJob(jobs, this.jobItems(), from)] });
  }

  protected removeJob(position: number): void {
    this.change({ jobs: this.values().jobs.toSpliced(position, 1) });
  }

  protected goToIntegrations(): Promise<void> {
    return this.visit('integrations/all');
  }

  protected goToMyProSettings(): Promise<void> {
    return this.visit('pro-settings');
  }

  protected goToMyPros(property: Address): Promise<void> {
    this.addresses.setCurrentAddress(property);
    return this.visit(this.wayToPros.path(), { addressId: property.id });
  }

  /** Opens a page that needs the whole window. This closes the panel, so the form first gets a place in the history. */
  private async visit(path: string, values: PageValues = {}): Promise<void> {
    const backPage = `automatic-booking-property/${this.id()}`;
    if (this.inPanel()) await this.navCtrl.navigateForward(backPage, this.params.kept());
    await this.navCtrl.navigateForward(path, { ...values, backPage });
  }

  private async send(values: AutoScheduleValues): Promise<void> {
    const { automaticBooking: isOn } = values;
    const property = this.property();
    const properties = property ? [property] : await this.client.getAddresses();
    const ids = properties.map(({ id }) => id);
    const automaticBookingPayload = changeOf(values, this.jobItems(), ids);
    const successRoute = this.successRoute();
    const action = { type: 'automatic-booking', payload: { automaticBookingPayload }, successRoute } as const;
    if (isOn && !(await this.cardFirst.allows(action))) return;

    if (isOn || property) await this.reservations.updateManyAddressAutomaticBooking(automaticBookingPayload);
    else await this.switchOffAll(properties);
    if (isOn) void this.onboarding.markGoalAsCompleted('enableAutomaticBooking');
    // `properties` still has the old settings.
    const wasOn = properties.some((one) => one.address_automatic_booking_setting?.automatic_booking_enabled);
    const keptJobs = isOn || !wasOn ? '' : await this.keptJobs(properties);
    const offHeader = wasOn ? 'Auto-Schedule Disabled' : 'Auto-schedule is off';
    await this.goOn('success', {
      header: isOn ? 'Auto-Schedule Enabled' : offHeader,
      body: isOn
        ? 'It may take up to 5 minutes for job requests for your synced reservations to appear.'
        : keptJobs,
      buttonText: 'Ok',
      buttonRoute: successRoute,
    });
  }

  /** Whether auto-schedule has booked jobs at the properties where `isChanged` is true. Also true if they can't be read. */
  private hasBookedWhere(
    isChanged: (stored: AutoScheduleValues, values: AutoScheduleValues) => boolean,
  ): Signal<boolean> {
    const hasBooked = query(() => {
      const changed = this.replaced().filter(({ address_automatic_booking_setting: setting }) => {
        if (!setting) return false;
        const services = this.cameFromOnboarding() ? [setting] : (this.services.data() ?? []);
        return isChanged(storedValues(setting, services, this.jobItems()), this.values());
      });
      return changed.length ? this.reservations.hasBookedAt(changed.map(({ id }) => id)) : null;
    });
    return computed(() => hasBooked.data() ?? !!hasBooked.error());
  }

  /** Says how many jobs and requests stay after switching off. A request costs money once a pro takes it. */
  private async keptJobs(properties: readonly Address[]): Promise<string> {
    const counts = await Promise.all([
      this.comingJobs.bookedAt(properties),
      this.comingJobs.requestedAt(properties),
    ]).catch(() => null);
    if (!counts)
      return translate('Booked jobs and open job requests stay. You can skip them on the schedule.');
    const [n, open] = counts;
    const lines = [
      n && translate(n === 1 ? '1 booked job stays.' : '{n} booked jobs stay.', { n }),
      open &&
        translate(
          open === 1
            ? '1 job request stays open. You can skip it on the schedule.'
            : '{n} job requests stay open. You can skip them on the schedule.',
          { n: open },
        ),
    ];
    return lines.filter(Boolean).join(' ');
  }

  /** Switches auto-schedule off, and changes no other setting. */
  private async switchOffAll(properties: readonly Address[]): Promise<void> {
    const running = properties.flatMap(({ address_automatic_booking_setting: setting }) =>
      setting?.automatic_booking_enabled ? setting.id : [],
    );
    const change = { automatic_booking_enabled: false };
    await Promise.all(running.map((id) => this.reservations.updateAddressAutomaticBooking(change, id)));
  }

  private successRoute(): string {
    const cameFromGoals = this.cameFromOnboarding()
      ? this.goals.data()?.length !== 0
      : this.opened.cameFromGoals;
    if (cameFromGoals) return GOALS_PAGE;
    return this.opened.cameFromIntegrations ? 'integrations/all' : 'automations/summary';
  }
}
