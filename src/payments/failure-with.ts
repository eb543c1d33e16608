import { errorMessage } from '~/core/http/api-error';
import { translate } from '~/core/translation/translation-service';

/** A sentence of ours with the failure's own in its place `{message}`, both translated. */
export const failureWith = (sentence: string, error: unknown): string =>
  translate(sentence, { message: translate(errorMessage(error)) });
