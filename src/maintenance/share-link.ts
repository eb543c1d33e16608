import { environment } from '~/core/environment/environment';
import { translate } from '~/core/translation/translation-service';
import type { UtilService } from '~/core/util/util-service';

/** Copies the back end's link to a task or a plan. */
export function copyShareLink(
  util: UtilService,
  path: string,
  toasts: { copied: string; failed: string },
): Promise<void> {
  const link = environment.api_secure + path;
  const byHand = translate('Failed to copy URL to clipboard. Please copy manually: {link}', { link });
  return util.copyToClipBoard(link, { ...toasts, byHand });
}
