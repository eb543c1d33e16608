import { Injectable, inject } from '@angular/core';
import { Loading } from '~/core/loading/loading';
import { ModalService } from '~/core/modal/modal-service';
import type { Question } from './question';

/**
 * Asks before acting. The question stays until the action has succeeded, so that nobody has to begin anew:
 *
 *     const isSkipped = await this.confirmService.confirm({
 *       title: 'Skip Job?',
 *       body: 'This will cancel the job (does not affect other jobs).',
 *       confirmText: 'Skip Job',
 *       isDestructive: true,
 *       confirmAction: () => this.jobs.skip(job.id),
 *     });
 *     if (isSkipped) this.util.showSuccess('Job skipped');
 */
@Injectable({ providedIn: 'root' })
export class ConfirmService {
  private readonly modals = inject(ModalService);
  private presses = 0;

  /** Resolves with whether the action was done; false if the person went back. */
  async confirm(question: Question): Promise<boolean> {
    return (await this.ask(question)) === true;
  }

  /** Like `confirm`, but the back button is an answer, too. Resolves with undefined if there was none. */
  choose(question: Question): Promise<boolean | undefined> {
    return this.ask({ ...question, bothLeadOn: true });
  }

  private async ask(question: Question & { bothLeadOn?: true }): Promise<boolean | undefined> {
    // Marks a failure of these texts as handled: the question itself shows it, once its code is loaded.
    void Promise.allSettled([question.body, question.blockNotice, question.reservationDateTime]);
    const press = ++this.presses;
    const [{ ConfirmComponent }] = await this.loadCode();
    // Asks only the newest question: keys could press other buttons meanwhile.
    if (press !== this.presses) return undefined;
    return this.modals.open<boolean>(ConfirmComponent, {
      label: question.title,
      params: { ...question },
      width: '420px',
      narrow: 'sheet',
      alert: 'confirm-body',
    });
  }

  /** Blocks the page, which the question is about, while the code loads. */
  @Loading()
  private loadCode() {
    return Promise.all([import('./confirm-component'), import('~/core/modal/modal-opener')]);
  }
}
