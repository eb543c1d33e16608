import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { translate } from '~/core/translation/translation-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { ToDosProvider } from './to-dos-provider';

/** Asks before jobs under way get another checklist: their pros' marks are lost with the old one. */
@Injectable({ providedIn: 'root' })
export class ListChange {
  private readonly confirmService = inject(ConfirmService);
  private readonly queries = inject(QueryClient);
  private readonly toDos = inject(ToDosProvider);

  /** Runs `write`, but asks first if to-dos of the jobs are done. Calls `keep` if the person declines. */
  async guard(jobIds: readonly number[], write: () => Promise<void>, keep = () => {}): Promise<void> {
    const jobs = jobIds.map((id) => this.queries.fetch(this.toDos.getToDosForPastJob(id), 0));
    const toDos = (await Promise.all(jobs)).flat().flatMap(({ todos }) => todos);
    const done = toDos.filter(({ performance }) => performance === 'performed').length;
    if (!done) return write();
    const question = this.confirmService.confirm({
      title: 'Change Checklist?',
      body: translate('The pro has done {done} of {all} to-dos. They will be lost.', {
        done,
        all: toDos.length,
      }),
      confirmText: 'Change Checklist',
      isDestructive: true,
      confirmAction: write,
    });
    // Not awaited: otherwise the question's own buttons could not be pressed.
    void question.then((isChanged) => isChanged || keep());
  }
}
