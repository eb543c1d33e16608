import { translate } from '~/core/translation/translation-service';
import type { CalendarJob } from '~/models/calendar-job';

/** What kind of work a job is, in a word or two: "Cleaning", "Pool cleaning". */
export function serviceText({ service_category: category }: Pick<CalendarJob, 'service_category'>): string {
  const words = category === 'regular_cleaning' ? 'cleaning' : category.replaceAll('_', ' ');
  return translate(words.charAt(0).toUpperCase() + words.slice(1));
}
