import { addDays } from '~/core/format/days';
import { minutesOf, timeOf } from '~/core/format/times';
import type { BookingDetails } from '~/models/booking-details';
import type { SelectItem } from '~/models/select-item';
import { selectTimeOpts, timesEvery } from '../../shared/time-options';
import type { RequestWindow } from '../booking-payloads';
import { type PropertyClock, hasPassed } from './booking-days';

/** What decides which times a job request can have. */
export interface WindowRules {
  clock: PropertyClock;
  /** The duration of the chosen service in minutes. By default 60. */
  duration?: number;
  /** Rental accounts and those with private pros can choose any half hour. */
  isFlexible: boolean;
}

/** A window while the person chooses it. Missing parts are empty. */
export type WindowChoice = RequestWindow;

const FIRST_START = '08:00';
const USUAL_FINISH = '18:30';
const LAST_FINISH = '23:00';
/** How many minutes ahead a job of today must start. */
const NOTICE = 10;

/** The first possible start on a day, as "HH:mm". */
export function firstStart({ today, minutes }: PropertyClock, date: string): string {
  return date === today ? timeOf(minutes + NOTICE + 1) : '00:00';
}

/** The choices for the earliest start on a day. Empty if it is too late today. */
export function startTimes(
  { clock, duration = 60, isFlexible }: WindowRules,
  date: string,
): SelectItem<string>[] {
  const times = isFlexible ? selectTimeOpts() : timesEvery(90, FIRST_START, LAST_FINISH);
  const isOver = date && date < clock.today;
  return times.filter(
    ({ value }) =>
      !isOver && value >= firstStart(clock, date) && minutesOf(value) + duration <= minutesOf(LAST_FINISH),
  );
}

export function finishTimes(
  { duration = 60, isFlexible }: WindowRules,
  window: WindowChoice,
): SelectItem<string>[] {
  if (isFlexible) return selectTimeOpts();
  if (window.end_date_no_later_than > window.start_date_no_earlier_than)
    return selectTimeOpts('07:00', LAST_FINISH);
  const start = minutesOf(window.start_time_no_earlier_than || FIRST_START);
  return selectTimeOpts(timeOf(start + duration), LAST_FINISH);
}

/** When work should begin. Without a time ("HH:mm"), the usual one of the day applies. */
export interface WantedStart {
  date: string;
  time?: string;
}

/** The window to suggest first: on the wanted day, or on the next day if it is too late for the wanted one. */
export function firstWindow(
  rules: WindowRules,
  wanted: WantedStart = { date: rules.clock.today },
): WindowChoice {
  const day = wanted.date < rules.clock.today ? rules.clock.today : wanted.date;
  const from = (time: string) => startTimes(rules, day).find(({ value }) => value >= time)?.value;
  const first = (wanted.time && from(wanted.time)) || from(FIRST_START);
  const [date, start] = first ? [day, first] : [addDays(day, 1), FIRST_START];
  const isLate = minutesOf(start) + (rules.duration ?? 60) > minutesOf(USUAL_FINISH);
  return {
    start_date_no_earlier_than: date,
    start_time_no_earlier_than: start,
    end_date_no_later_than: date,
    end_time_no_later_than: isLate ? LAST_FINISH : USUAL_FINISH,
  };
}

/** The window of a requested job. Undefined for a job that was booked for a fixed time. */
export function requestedWindow(details: BookingDetails | undefined): RequestWindow | undefined {
  if (!details) return undefined;
  const { booking, service_type_details: service } = details;
  const window = {
    start_date_no_earlier_than: booking.start_date_no_earlier_than,
    start_time_no_earlier_than: booking.start_time_no_earlier_than,
    end_date_no_later_than: booking.end_date_no_later_than,
    end_time_no_later_than: booking.end_time_no_later_than,
  };
  const minutes = minutesOf(window.end_time_no_later_than) - minutesOf(window.start_time_no_earlier_than);
  const isWider =
    window.end_date_no_later_than > window.start_date_no_earlier_than ||
    minutes > service.duration_in_minutes;
  return isWider ? window : undefined;
}

/**
 * Suggests the window of the replaced work, or the rest if it has begun: its end may be when the next guests arrive. If
 * the rest is too short, begins at the wanted start.
 */
export function formerWindow(
  rules: WindowRules,
  former: RequestWindow | undefined,
  wanted?: WantedStart,
): WindowChoice {
  if (!former) return firstWindow(rules, wanted);
  const { start_date_no_earlier_than: date, start_time_no_earlier_than: time, ...end } = former;
  if (!hasPassed(rules.clock, date, time)) return former;
  const rest = { ...firstWindow(rules), ...end };
  return hasRoom(rest, rules.duration) ? rest : firstWindow(rules, wanted);
}

function hasRoom(window: WindowChoice, duration = 60): boolean {
  const [first, last] = [window.start_date_no_earlier_than, window.end_date_no_later_than];
  const minutes = minutesOf(window.end_time_no_later_than) - minutesOf(window.start_time_no_earlier_than);
  return first < last || (first === last && minutes >= duration);
}

/**
 * The window after the person has changed a field. Values that no longer fit are cleared. On another day, hours that
 * nobody has changed become the first ones of that day.
 */
export function changeWindow(
  rules: WindowRules,
  window: WindowChoice,
  change: Partial<WindowChoice>,
): WindowChoice {
  const changed = { ...window, ...change };
  if (change.start_date_no_earlier_than && hasFirstHours(rules, window)) {
    const first = firstWindow(rules, { date: change.start_date_no_earlier_than });
    changed.start_time_no_earlier_than = first.start_time_no_earlier_than;
    changed.end_time_no_later_than = first.end_time_no_later_than;
  }
  if (
    change.start_date_no_earlier_than &&
    changed.end_date_no_later_than < change.start_date_no_earlier_than
  ) {
    changed.end_date_no_later_than = change.start_date_no_earlier_than;
  }
  if (!endsBeforeItStarts(changed)) return changed;
  if (!change.end_time_no_later_than) return { ...changed, end_time_no_later_than: '' };
  // Flexible accounts keep their times: the note of `getTimesErrorText` says that these don't fit.
  return rules.isFlexible ? changed : { ...changed, start_time_no_earlier_than: '' };
}

/** The window without the times that their lists don't offer. */
export function offeredWindow(rules: WindowRules, window: WindowChoice): WindowChoice {
  const offered = (times: SelectItem<string>[], time: string) =>
    times.some(({ value }) => value === time) ? time : '';
  const start = offered(
    startTimes(rules, window.start_date_no_earlier_than),
    window.start_time_no_earlier_than,
  );
  const started = { ...window, start_time_no_earlier_than: start };
  return {
    ...started,
    end_time_no_later_than: offered(finishTimes(rules, started), window.end_time_no_later_than),
  };
}

/** The window on a page: the person's choice, or else the window of the work that is replaced. */
export const shownWindow = (
  rules: WindowRules,
  chosen: WindowChoice | undefined,
  former: RequestWindow | undefined,
  wanted: WantedStart,
): WindowChoice => offeredWindow(rules, chosen ?? formerWindow(rules, former, wanted));

/** Whether the window can be sent. */
export function isCompleteWindow(window: WindowChoice): boolean {
  return Object.values(window).every(Boolean) && !endsBeforeItStarts(window);
}

/** Whether the search for new pros can't work with these hours. Only leads to a note. The days don't matter. */
export function isIssueWithSelectedTimes(window: WindowChoice, duration = 60): boolean {
  const { start_time_no_earlier_than: start, end_time_no_later_than: finish } = window;
  if (!start || !finish || start < FIRST_START || finish > LAST_FINISH) return true;
  return minutesOf(finish) - minutesOf(start) < needOf(duration).minutes;
}

/** The end of the note about unsuitable hours, in English. */
export function getTimesErrorText(duration = 60): string {
  return needOf(duration).text;
}

function needOf(duration: number): { minutes: number; text: string } {
  if (duration === 240) return { minutes: 330, text: '5.5 hours of time for a 4 hour job.' };
  if (duration === 150) return { minutes: 240, text: '4 hours of time for a 2.5 hour job.' };
  return { minutes: 150, text: '2.5 hours of time for a 1 hour job.' };
}

function hasFirstHours(rules: WindowRules, window: WindowChoice): boolean {
  const first = firstWindow(rules, { date: window.start_date_no_earlier_than });
  return (['start_time_no_earlier_than', 'end_time_no_later_than'] as const).every(
    (name) => first[name] === window[name],
  );
}

function endsBeforeItStarts(window: WindowChoice): boolean {
  if (!Object.values(window).every(Boolean)) return false;
  const start = `${window.start_date_no_earlier_than} ${window.start_time_no_earlier_than}`;
  return `${window.end_date_no_later_than} ${window.end_time_no_later_than}` <= start;
}

/** Markup in English, for a window that starts today. */
export const SAME_DAY_NOTE =
  '<b>Note:</b> You selected times today. If a pro accepts a time today <u>the price will be +50%.</u>';
