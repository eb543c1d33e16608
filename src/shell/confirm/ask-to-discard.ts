import { inject } from '@angular/core';
import { ConfirmService } from './confirm-service';

/** For `DISCARD_QUESTION`: returns a function that asks whether to discard the changes. */
export function askToDiscard(): (discard: () => unknown) => unknown {
  const confirmService = inject(ConfirmService);
  return (confirmAction) =>
    confirmService.confirm({
      title: 'Discard Changes?',
      backText: 'Keep Editing',
      confirmText: 'Discard',
      isDestructive: true,
      confirmAction,
    });
}
