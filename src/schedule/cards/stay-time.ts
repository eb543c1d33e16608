import { translate } from '~/core/translation/translation-service';

/** "Mon Mar 3 at 4:00pm", or only the date if the time is not known. */
export function stayTime(date: string, time: string | null): string {
  return time ? translate('{date} at {time}', { date, time }) : date;
}
