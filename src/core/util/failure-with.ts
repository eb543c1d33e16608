import { errorMessage } from '../http/api-error';
import { translate } from '../translation/translation-service';

/**
 * A sentence of ours with the failure's own in its place `{message}`, both translated. Empty as `errorMessage()` is when
 * the session has ended, so that no half sentence is left.
 */
export function failureWith(sentence: string, error: unknown, fallback?: string): string {
  const message = translate(errorMessage(error, fallback));
  return message && translate(sentence, { message });
}
