import { Injectable, inject } from '@angular/core';
import { GuestAccountService } from './guest-account-service';
import { AuthModalService } from './modal/auth-modal-service';

/** Before guests book, they say who they are. */
@Injectable({ providedIn: 'root' })
export class GuestAccountGuard {
  private readonly guests = inject(GuestAccountService);
  private readonly authModal = inject(AuthModalService);

  async canActivate(): Promise<boolean> {
    if (!(await this.guests.isGuest())) return true;
    await this.authModal.openAuthModal('sign-up-to-book');
    return !(await this.guests.isGuest());
  }
}
