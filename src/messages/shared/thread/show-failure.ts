import { ApiError } from '~/core/http/api-error';
import type { UtilService } from '~/core/util/util-service';

/** A refused sign-in needs no word: the application signs out. */
export function showFailure(util: UtilService, error: unknown, text: string): void {
  if (!(error instanceof ApiError && error.status === 401)) util.showError(text);
}
