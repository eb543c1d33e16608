import { errorMessage } from '../http/api-error';
import { translate } from '../translation/translation-service';

/**
 * A sentence with the failure's message in place of `{message}`, both translated. Empty if the session has ended, as
 * `errorMessage()` is then, so that no half sentence is shown.
 */
export function failureWith(sentence: string, error: unknown, fallback?: string): string {
  const message = translate(errorMessage(error, fallback));
  return message && translate(sentence, { message });
}
