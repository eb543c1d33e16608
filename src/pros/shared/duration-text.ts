/*
 * Splits a number of minutes into hours and minutes, and words each part for the current
 * translation.
 */
import { translate } from '~/core/translation/translation-service';

/** "1 hour 30 minutes"; null without a duration. */
export function parseDurationIntoHoursAndMintes(duration: number | null | undefined): string | null {
  // Zero is falsy, so it gives null just as a missing duration does.
  if (!duration) return null;
  const hours = Math.floor(duration / 60);
  const minutes = duration % 60;
  const hoursText = translate(hours === 1 ? '{hours} hour' : '{hours} hours', { hours });
  const minutesText = minutes === 1 ? translate('1 minute') : translate('{minutes} minutes', { minutes });
  return (hours > 0 ? `${hoursText} ` : '') + (minutes > 0 ? minutesText : '');
}
