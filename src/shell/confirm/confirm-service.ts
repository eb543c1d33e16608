import { Injectable, inject } from '@angular/core';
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
  /** The answers that are awaited, by title. */
  private readonly open = new Map<string, Promise<boolean>>();

  /**
   * Resolves with whether the action was done; false when the person went back. Who has pressed twice while the page was
   * still reading what the question tells is asked once, and the second press does nothing.
   */
  async confirm(question: Question): Promise<boolean> {
    const { title } = question;
    const awaited = this.open.get(title);
    if (awaited) return awaited.then(() => false);
    const answer = this.ask(question).finally(() => this.open.delete(title));
    this.open.set(title, answer);
    return answer;
  }

  private async ask(question: Question): Promise<boolean> {
    const isDone = await this.modals.open<boolean>(
      import('./confirm-component').then((file) => file.ConfirmComponent),
      {
        label: question.title,
        params: { ...question },
        width: '420px',
        narrow: 'sheet',
        alert: 'confirm-body',
      },
    );
    return isDone === true;
  }
}
