import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { addDays } from '~/core/format/days';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { pageProperty } from '~/pros/shared/page-property';
import { hasPrivatePro } from '~/pros/shared/pro-filters';
import { ProsService } from '~/pros/shared/pros-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import type { BookJobParams } from '../../shared/book-job-params';
import { categoryKeyOf, findService } from '../../shared/service-option';
import { getJobTimeItems } from '../../shared/time-options';
import type { RequestTimeBlock } from '../booking-payloads';
import { mayRepeatInPlaceOf } from '../choosing/replaced-job';
import { offeredDays } from '../day-ranges/day-ranges';
import { FREQUENCIES, type Frequency, getAmountFrequency } from '../frequencies';
import { type NamedPro, SEARCH_AGENT, isPrivatePro } from '../pro-choice';
import { ProChoicesService } from '../pro-choices-service';
import { clockAt, formatDateForAPI, hasPassed } from '../times/booking-days';
import type { RangeRules } from '../times/range-rules';
import {
  type WantedStart,
  type WindowChoice,
  type WindowRules,
  firstStart,
  formerWindow,
  requestedWindow,
  shownWindow,
} from '../times/window-rules';
import {
  type JobStart,
  type ProList,
  type ProValue,
  type Tab,
  comingStarts,
  defaultPro,
  isOnList,
  originalOf,
  originalTimeOf,
  replacedBy,
  selectInitialProAndTab,
} from './starting-choices';

/** What the person has chosen. For the rest, the page's presets apply. */
interface Chosen extends Partial<ProList> {
  tab?: Tab;
  pro?: ProValue;
  /** The pro who was chosen on the other tab. */
  otherPro?: ProValue;
  serviceKey?: string;
  frequency?: Frequency;
  starts?: WantedStart[];
  /** When a start was last chosen, in ms. */
  startsAt?: number;
  window?: WindowChoice;
  days?: RequestTimeBlock[];
}

const USUAL_TIME = '11:00';

/** The choices on the select-category page, kept among its values, and the options for them. */
export class CategoryChoices {
  private readonly params = inject(PageParams);
  private readonly prosService = inject(ProsService);
  private readonly proChoices = inject(ProChoicesService);
  private readonly schedule = inject(ScheduleService);
  private readonly viewer = inject(Viewer);

  readonly opened = this.params.all() as BookJobParams;
  readonly original = originalOf(this.opened);
  private readonly originalTime = originalTimeOf(this.opened.originalJobData?.originalTime);
  readonly replaced = replacedBy(this.opened);
  /** The job that the new work replaces, or the only job of a moved plan. */
  readonly movedBookingId = this.replaced?.bookingId ?? this.opened.movedPlan?.bookingId;
  private readonly mayRepeat = mayRepeatInPlaceOf(this.replaced?.bookingId);
  readonly movedBooking = query(() =>
    this.movedBookingId ? this.schedule.booking(this.movedBookingId) : null,
  );
  private readonly currentId = this.viewer.propertyId();
  /** The property of the plan, if a whole plan is moved. */
  private readonly planAddressId = this.replaced?.planId && (this.opened.address?.id ?? this.currentId);
  readonly planCards = query(() => (this.planAddressId ? this.schedule.cards(this.planAddressId) : null));
  private readonly chosen = computed(() => this.params.get<Chosen>('chosen') ?? {});

  private readonly place = pageProperty();
  readonly properties = this.place.properties;
  readonly categories = query(() => this.prosService.serviceCategories);
  readonly pros = query(() => this.prosService.all);
  readonly load = together(this.properties, this.categories, this.pros, this.planCards);

  readonly property = computed(() => {
    const id = this.chosen().addressId ?? this.original?.originalAddress ?? this.opened.address?.id;
    return id
      ? this.properties.data()?.find((property) => property.id === id)
      : (this.place.property() ?? undefined);
  });
  readonly category = computed(() => {
    const id = this.chosen().categoryId ?? this.original?.serviceType ?? this.opened.categoryId;
    return this.categories.data()?.find((category) => category.id === id) ?? this.categories.data()?.[0];
  });
  /** Undefined until the data that the page starts with have loaded. */
  readonly list = computed((): ProList | undefined => {
    const [property, category] = [this.property(), this.category()];
    if (this.planAddressId && !this.planCards.data()) return undefined;
    return property && category && this.pros.data() && { addressId: property.id, categoryId: category.id };
  });

  private readonly initial = computed(() => {
    const list = this.list();
    return list && selectInitialProAndTab(this.opened, this.pros.data() ?? [], list);
  });
  readonly tab = computed(() => this.chosen().tab ?? this.initial()?.tab);
  readonly proValue = computed(() => {
    const { pro = this.initial()?.pro } = this.chosen();
    return pro ?? null;
  });
  private readonly wantedPro = computed(() => this.pros.data()?.find(({ id }) => id === this.proValue()));
  /** The chosen pro, if they are not on the property's list for this kind of work yet. */
  readonly unlistedPro = computed(() => {
    const [pro, list] = [this.wantedPro(), this.list()];
    return pro && list && !isOnList(pro, list) ? pro : undefined;
  });
  readonly pro = computed(() => {
    if (this.proValue() === 'all_my_pros') return SEARCH_AGENT;
    const pro = this.wantedPro();
    if (!pro || this.unlistedPro()) return undefined;
    return { kind: 'pro', id: pro.id, name: pro.first_name, private: pro.is_private } satisfies NamedPro;
  });
  readonly refusesAssignments = computed(
    () => this.tab() === 'assign' && this.pro() !== undefined && !isPrivatePro(this.pro()),
  );

  readonly offered = query(() => {
    const [pro, list] = [this.pro(), this.list()];
    if (!pro || !list || this.refusesAssignments()) return null;
    return this.proChoices.services(pro, list.addressId, list.categoryId);
  });
  readonly services = computed(() =>
    (this.offered.data() ?? []).filter(({ key }) => isPrivatePro(this.pro()) || !key.includes('turnover')),
  );
  readonly service = computed(() => {
    const services = this.services();
    const wanted =
      this.chosen().serviceKey ??
      this.original?.serviceKey ??
      this.opened.defaultBookingKey ??
      this.opened.movedPlan?.serviceKey ??
      '';
    return (
      findService(services, wanted) ??
      // Takes the same work with one pro, because this page can't ask two.
      findService(services, wanted.replace('turnover_', '')) ??
      // Moved work only takes another service if the person chooses another kind of work.
      services.find(({ key }) => !this.replaced || categoryKeyOf(key) !== categoryKeyOf(wanted))
    );
  });

  readonly frequencies = computed(() =>
    FREQUENCIES.toReversed()
      .filter((one) => one === 'once' || this.mayRepeat())
      .filter((one) => this.tab() === 'assign' || getAmountFrequency(one) === 1),
  );
  /** A moved plan repeats as before, unless the person chooses another frequency. */
  readonly frequency = computed(() => {
    const wanted = this.chosen().frequency ?? this.opened.movedPlan?.frequency;
    return this.frequencies().find((one) => one === wanted) ?? 'once';
  });

  private readonly clock = computed(() => clockAt(this.property()?.timezone));
  private readonly openedAt = Date.now();
  /** Stays the same at midnight: the day that the person has read must be sent, unless it has passed by now. */
  private readonly firstDay = computed(() => {
    const given = formatDateForAPI(this.opened.date);
    if (given) return given;
    const { today } = this.clock();
    const read = addDays(clockAt(this.property()?.timezone, this.openedAt).today, 1);
    return read < today ? addDays(today, 1) : read;
  });
  /** The plan's own days and times: people who only change the hour keep the days. */
  private readonly planStarts = computed(() =>
    comingStarts(this.planCards.data() ?? [], this.replaced, this.clock(), this.opened.movedPlan?.frequency),
  );
  private readonly openedStart = computed(() => {
    const date = formatDateForAPI(this.original?.originalDate) || this.firstDay();
    const provided = getJobTimeItems().find(({ viewValue }) => viewValue === this.opened.providedStartTime);
    const time = this.originalTime ?? provided?.value ?? (this.replaced && USUAL_TIME);
    return { date, time, isOver: hasPassed(this.clock(), date, time ?? this.usualTime(date)) };
  });
  private readonly firstStart = computed((): WantedStart => {
    const [next] = this.planStarts();
    if (next) return next;
    const { date, time, isOver } = this.openedStart();
    const isOffered = !time || getJobTimeItems().some(({ value }) => value === time);
    if (isOver && this.replaced) return this.nextStart();
    return { date: isOver && !this.opened.date ? addDays(date, 1) : date, time: isOffered ? time : '' };
  });
  private readonly allStarts = computed(() => {
    const planned = this.planStarts();
    return this.chosen().starts ?? [...planned, ...spread([this.firstStart()]).slice(planned.length)];
  });
  /** The starts of an assignment, one for each visit of a week. */
  readonly starts = computed(() =>
    this.allStarts()
      .slice(0, getAmountFrequency(this.frequency()))
      .map(({ date, time = this.usualTime(date) }): JobStart => ({ date, time })),
  );

  /** Whether the assigned time had already passed when it was chosen. Such work is only logged. */
  isLogged(): boolean {
    if (this.tab() !== 'assign' || this.replaced) return false;
    const then = clockAt(this.property()?.timezone, this.chosen().startsAt ?? this.openedAt);
    return this.starts().some(({ date, time }) => hasPassed(then, date, time));
  }

  readonly windowRules = computed((): WindowRules => ({
    clock: this.clock(),
    duration: this.service()?.duration,
    isFlexible: this.viewer.isRental() || hasPrivatePro(this.pros.data() ?? []),
  }));
  /** The window of an edited request, or of a job whose pro dropped out or did not come. */
  private readonly formerWindow = computed(() => {
    const isLost = this.replaced?.lacksPro || this.openedStart().isOver;
    return this.original?.originalWindow ?? (isLost ? requestedWindow(this.movedBooking.data()) : undefined);
  });
  readonly window = computed(() =>
    shownWindow(this.windowRules(), this.chosen().window, this.formerWindow(), {
      date: this.original || this.planStarts().length ? this.firstStart().date : this.firstDay(),
      time: this.originalTime,
    }),
  );

  readonly rangeRules = computed((): RangeRules => ({
    clock: this.clock(),
    duration: this.service()?.duration ?? 60,
    isPrivate: isPrivatePro(this.pro()),
  }));
  readonly days = computed(() => offeredDays(this.rangeRules(), this.chosen().days ?? []));

  selectTab(tab: Tab): void {
    if (tab === this.tab()) return;
    const { otherPro = null } = this.chosen();
    this.choose({ tab, pro: otherPro, otherPro: this.proValue() });
    if (!this.pro()) this.selectPro(tab === 'request' ? 'all_my_pros' : this.defaultPro());
  }

  changeList(change: Partial<ProList>): void {
    const list = this.list();
    if (change.addressId === list?.addressId || change.categoryId === list?.categoryId) return;
    this.choose(change);
    // A pro who is on the new list, too, stays chosen.
    if (this.pro()) return;
    this.selectPro(this.defaultPro() ?? (this.tab() === 'request' ? 'all_my_pros' : null));
  }

  selectPro(pro: ProValue): void {
    this.choose({ pro });
  }

  defaultPro(): number | null {
    const list = this.list();
    return list ? defaultPro(this.opened, this.pros.data() ?? [], list) : null;
  }

  selectFrequency(frequency: Frequency): void {
    // The days only change if the number of visits a week does.
    const isSpread = frequency !== this.frequency() && getAmountFrequency(frequency) > 1;
    this.choose({ frequency, ...(isSpread && { starts: spread(this.allStarts()) }) });
  }

  changeStart(index: number, change: Partial<JobStart>): void {
    const starts = this.allStarts().map((start, at) => (at === index ? { ...start, ...change } : start));
    this.choose({ starts, startsAt: Date.now() });
  }

  /**
   * The time for new work: the usual one or, if the day was chosen later on that day, the next free one. A job at a time
   * that has passed would only be logged. Empty if no time is left.
   */
  private usualTime(date: string): string {
    const then = clockAt(this.property()?.timezone, this.chosen().startsAt ?? this.openedAt);
    const from = firstStart(then, date);
    return getJobTimeItems().find(({ value }) => value >= USUAL_TIME && value >= from)?.value ?? '';
  }

  /** The first start for moved work, even today if time is left. Only new work can be logged in the past. */
  private nextStart(): JobStart {
    const window = formerWindow(this.windowRules(), this.formerWindow(), { date: this.firstDay() });
    return { date: window.start_date_no_earlier_than, time: window.start_time_no_earlier_than };
  }

  /** Also saves property, tab and pro, which a deleted property or an added pro would otherwise change. */
  choose(change: Chosen): void {
    const shown = { addressId: this.property()?.id, tab: this.tab(), pro: this.proValue() };
    this.params.set({ chosen: { ...this.chosen(), ...shown, ...change } });
  }
}

/** The other visits of a week start two and four days after the first. */
function spread(starts: readonly WantedStart[]): WantedStart[] {
  return [0, 1, 2].map((index) => ({ ...starts[index], date: addDays(starts[0]?.date ?? '', 2 * index) }));
}
