import { Injectable, inject } from '@angular/core';
import { EventsService } from '~/core/events/events-service';
import { Leaving } from '~/core/navigation/leaving';
import { AuthState } from '~/core/session/auth-state';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { Question } from '~/shell/confirm/question';
import { ClientService } from './client-service';

/** The ways out of an account. Guests can't come back, so they are asked before they leave properties behind. */
@Injectable({ providedIn: 'root' })
export class Farewell {
  private readonly authState = inject(AuthState);
  private readonly client = inject(ClientService);
  private readonly leaving = inject(Leaving);
  private readonly events = inject(EventsService);
  private readonly confirmService = inject(ConfirmService);

  async logout(): Promise<void> {
    if (!(await this.leaving.leaveAll(() => true))) return;
    if (await this.mayLeave({ confirmText: 'Logout' })) this.events.publish('logout');
  }

  /** Resolves with whether the person leaves. Asks only if properties would be lost. */
  async mayLeave(question: Pick<Question, 'confirmText' | 'confirmAction'>): Promise<boolean> {
    if (!(await this.losesProperties())) return true;
    return this.confirmService.confirm({
      title: 'Leave Your Properties?',
      // The text doesn't say that all is lost: guests may have an account elsewhere.
      body: 'What you have added without an account will be gone.',
      isDestructive: true,
      ...question,
    });
  }

  /** Also true if the properties can't be read. */
  async losesProperties(): Promise<boolean> {
    if (!this.authState.isGuest() || this.authState.hasEnded()) return false;
    const properties = await this.client.getAddresses().catch(() => null);
    return properties?.length !== 0;
  }
}
