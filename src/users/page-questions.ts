import { inject, signal } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { Question } from '~/shell/confirm/question';
import { UserRoles } from './roles/user-roles';
import { UserService } from './shared/user-service';

/** Asks the questions of a page, and keeps why the last action failed. Create it where `inject()` works. */
export class PageQuestions {
  private readonly confirmService = inject(ConfirmService);
  private readonly roles = inject(UserRoles);
  private readonly users = inject(UserService);
  private readonly viewer = inject(Viewer);

  readonly error = signal('');

  /** The question closes even if the action fails. True if the action ran, and neither failed nor returned false. */
  async ask(question: Question, action: () => Promise<unknown>): Promise<boolean> {
    this.error.set('');
    let isDone = false;
    await this.confirmService.confirm({
      ...question,
      confirmAction: async () => {
        try {
          isDone = (await action()) !== false;
        } catch (error) {
          this.error.set(errorMessage(error));
        }
      },
    });
    return isDone;
  }

  /**
   * The question also names API keys and notification addresses that stop working, except for homes and employers,
   * which have hardly any.
   */
  deleteUser(id: number, { body, ...question }: Question & { body: string }): Promise<boolean> {
    const hasMore = !['regular', 'employer'].includes(this.viewer.accountType() ?? '');
    const more = translate(
      'API keys that they created stop working, and so do notification addresses that they added as a group manager.',
    );
    return this.ask({ ...question, body: hasMore ? `${body} ${more}` : body, isDestructive: true }, () =>
      this.users.deleteUser(id),
    );
  }

  /**
   * Takes a user off their last group, which makes them an admin. This question stays after a failure: by then the
   * group may be gone from the page, and with it the way to finish.
   */
  async leaveLastTeam(
    userId: number,
    teamId: number,
    body: Pick<Question, 'body' | 'bodyMarkdown'>,
  ): Promise<void> {
    this.error.set('');
    await this.confirmService.confirm({
      title: 'Change to Admin?',
      ...body,
      confirmAction: () => this.roles.fulfil(userId, { to: 'leaveLastTeam', teamId }),
    });
  }

  async leaveTeam(userId: number, teamId: number, question: Question): Promise<void> {
    await this.ask(question, () => this.roles.fulfil(userId, { to: 'leaveTeam', teamId }));
  }
}
