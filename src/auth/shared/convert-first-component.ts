import { Component, afterNextRender, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AuthModalService } from './auth-modal-service';

/**
 * Stands in the place of a form that would give a guest a real e-mail address. All guests share one password, so
 * whoever knows that address could sign in. The guest saves the account first, or leaves the page.
 *
 *     @if (isGuest()) { <app-convert-first /> } @else { … }
 */
@Component({ selector: 'app-convert-first', template: '' })
export class ConvertFirstComponent {
  private readonly authModal = inject(AuthModalService);
  private readonly authState = inject(AuthState);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);

  constructor() {
    afterNextRender(() => void this.ask());
  }

  private async ask(): Promise<void> {
    await this.authModal.openAuthModal('convert');
    if (this.authState.isGuest()) await this.panel.leavePage(this.params);
  }
}
