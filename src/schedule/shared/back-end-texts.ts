import { translateDateNames } from '~/core/format/date-names';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { titleCase } from '~/core/format/title-case';
import { translate } from '~/core/translation/translation-service';
import type { CustomerDataEvent } from '~/models/customer-data-event';
import type { Plan } from '~/models/plan';

// The back end writes these sentences in English, each with its own names and times. The functions here translate
// them. An unknown sentence stays as it is, so that no sentence is half translated.

type PlanTexts = Pick<Plan, 'formatted_plan_with_weekdays_and_times'>;

/** Translates sentences such as "Every week on Tuesday at 11:00am". */
export function planText({ formatted_plan_with_weekdays_and_times: text }: PlanTexts): string {
  const times = [...text.matchAll(/(?:on (\w+) )?at (\d\S*)/g)];
  const english = text.slice(0, times[0]?.index).trim();
  const rhythm = translate(english);
  const isWhole = text === [english, times.map(([part]) => part).join(' and ')].join(' ').trim();
  if (rhythm === english || !isWhole) return text;
  const days = times.map(([, day, time = '']) =>
    day ? translate('{day} at {time}', { day: translateDateNames(day), time }) : time,
  );
  return days.length ? translate('{rhythm}: {days}', { rhythm, days: days.join(', ') }) : rhythm;
}

/** "Every Week On Tuesday At 11:00am". A translation keeps its own capitals. */
export function planTitle(plan: PlanTexts): string {
  const text = planText(plan);
  return text === plan.formatted_plan_with_weekdays_and_times ? titleCase(text) : text;
}

/** "Booked by Noah Lindqvist on Dec 30 at 3:00pm". */
export function bookedLines(events: readonly CustomerDataEvent[] = []): string[] {
  return events
    .filter(({ event }) => event.name === 'zolentra_service.booking.created')
    .map(({ text, happened_at }) => {
      const [, name] = /^Booked by (.+)/.exec(text) ?? [];
      return translate('{event} on {date} at {time}', {
        event: name ? translate('Booked by {name}', { name }) : translate(text),
        date: formatDateTime(happened_at, 'MMM d', 'local'),
        time: formatDateTime(happened_at, 'h:mma', 'local'),
      });
    });
}
