import { inject } from '@angular/core';
import { ConfirmService } from './confirm-service';

/** Provided as `DISCARD_QUESTION`: returns a function that asks before it discards changes. */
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
