import { translate } from '~/core/translation/translation-service';
import { COPY_FAILED } from '~/core/util/copy-mark';
import { writeToClipboard } from '~/core/util/write-to-clipboard';
import type { ConfirmService } from '~/shell/confirm/confirm-service';

/** Shows unsaved words once more, to be copied: others have deleted what they were written for. */
export function offerToCopy(confirmService: ConfirmService, title: string, words: string): void {
  void confirmService.confirm({
    title,
    body: `${translate('You can still copy what you wrote:')}\n\n${words}`,
    backText: 'Close',
    confirmText: 'Copy',
    confirmAction: async () => {
      if (!(await writeToClipboard(words).catch(() => false))) throw new Error(COPY_FAILED);
    },
  });
}
