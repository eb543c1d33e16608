import { translate } from '~/core/translation/translation-service';

/** What somebody or something is called has at most as many characters as the platform keeps. */
export const LONGEST_NAME = 200;

/** What a field says once a name is that long. */
export function nameLimitReached(name: string): string | null {
  return name.length >= LONGEST_NAME
    ? translate('Please use at most {n} characters.', { n: LONGEST_NAME })
    : null;
}
