import { Component, inject } from '@angular/core';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { AuthModalService } from './auth-modal-service';

/** Offers guests a full account on phones. On wide windows the side menu does. */
@Component({
  selector: 'app-save-progress',
  imports: [SmallButtonComponent, TranslatePipe],
  template: `
    @if (isGuest()) {
      {{ 'Save Your Progress:' | translate }}
      <vesk-small-button primary text="Sign In" (buttonClick)="createAccount()" />
    }
  `,
  styleUrl: './save-progress-component.scss',
})
export class SaveProgressComponent {
  private readonly authModal = inject(AuthModalService);
  protected readonly isGuest = inject(AuthState).isGuest;

  protected async createAccount(): Promise<void> {
    await this.authModal.openAuthModal('sign-up');
  }
}
