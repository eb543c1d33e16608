import { translate } from '~/core/translation/translation-service';

/** The longest name of a person or thing that the platform keeps, in characters. */
export const LONGEST_NAME = 200;

/** The message for a name that has reached the greatest length, or null. */
export function nameLimitReached(name: string): string | null {
  return name.length >= LONGEST_NAME
    ? translate('Please use at most {n} characters.', { n: LONGEST_NAME })
    : null;
}
