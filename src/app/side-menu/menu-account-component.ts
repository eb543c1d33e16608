import { Component, computed, inject, input } from '@angular/core';
import { Farewell } from '~/account/shared/farewell';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { AuthState } from '~/core/session/auth-state';
import { ThemeService } from '~/core/theme/theme-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { MenuProfile } from '~/shell/side-menu/menu-profile';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';

const ROLES = { owner: 'Owner', admin: 'Admin', member: 'Group Manager' };

/** Shows who is signed in. A press opens the account's menu. */
@Component({
  selector: 'app-menu-account',
  imports: [ImageComponent, InitialsIconComponent, PrefetchDirective, SmallButtonComponent, TranslatePipe],
  templateUrl: './menu-account-component.html',
})
export class MenuAccountComponent {
  private readonly authModal = inject(AuthModalService);
  protected readonly farewell = inject(Farewell);
  private readonly panel = inject(RightSidePanelService);
  private readonly authState = inject(AuthState);
  protected readonly theme = inject(ThemeService);

  readonly profile = input.required<MenuProfile>();

  protected readonly signedIn = this.authState.signedIn;
  protected readonly needsSignIn = this.authState.isAnonymous;
  protected readonly name = computed(() => (this.needsSignIn() ? translate('Guest') : this.profile().name));
  protected readonly role = computed(() => {
    const { role } = this.profile();
    return role && !this.needsSignIn() ? ROLES[role] : '';
  });
  protected readonly signInText = computed(() => (this.signedIn() ? 'Create Account' : 'Sign In'));
  protected readonly accountPages = [
    { path: 'contact-info', label: 'Contact Info', icon: 'person' },
    { path: 'subscription', label: 'Subscription', icon: 'card' },
  ];

  protected async open(path: string): Promise<void> {
    await this.panel.navigateTo(path, {}, { only: true });
  }

  protected async signIn(): Promise<void> {
    await this.authModal.openAuthModal(this.signedIn() ? 'convert' : 'sign-in');
  }
}
