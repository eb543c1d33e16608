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

  /** Asks a question of which both answers lead on. Resolves with undefined if the person gave none. */
  choose(question: Question): Promise<boolean | undefined> {
    return this.ask({ ...question, bothLeadOn: true });
  }

  private async ask(question: Question & { bothLeadOn?: true }): Promise<boolean | undefined> {
    // A text may fail before the question's code is loaded. The question itself shows that failure later.
    void Promise.allSettled([question.body, question.reservationDateTime]);
    const press = ++this.presses;
    const [{ ConfirmComponent }] = await this.loadCode();
    // Buttons could still be pressed by keyboard meanwhile. The newest press counts.
    if (press !== this.presses) return undefined;
    return this.modals.open<boolean>(ConfirmComponent, {
      label: question.title,
      params: { ...question },
      width: '420px',
      narrow: 'sheet',
      alert: 'confirm-body',
    });
  }

  /** The page stays as it is while the code loads: the question is about it. */
  @Loading()
  private loadCode() {
    return Promise.all([import('./confirm-component'), import('~/core/modal/modal-opener')]);
  }
}
