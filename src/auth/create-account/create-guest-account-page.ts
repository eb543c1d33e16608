import { Component, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { HistoryEntry } from '~/core/navigation/history-entry';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { failureText } from '../shared/failure-text';
import { GuestAccountService } from '../shared/guest-account-service';
import { SignUpState } from '../shared/sign-up-state';

/** Creates a guest account for visitors whose link lets them look around at once. The root component shows the logo. */
@Component({ selector: 'app-create-guest-account-page', template: '' })
export class CreateGuestAccountPage {
  private readonly guests = inject(GuestAccountService);
  private readonly signUp = inject(SignUpState);
  private readonly util = inject(UtilService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly entry = inject(HistoryEntry);
  private readonly params = inject(PageParams);

  constructor() {
    void inject(PageFinder).prefetch('overview');
    this.keepPro();
    void this.createAccount();
  }

  private async createAccount(): Promise<void> {
    const type = this.params.get<string>('accountType');
    try {
      await this.guests.ensureAccount(type === 'rental' || type === 'company' ? type : 'regular');
      if (this.params.get('hkId')) await this.navCtrl.navigateRoot('add-first-property/private');
      else if (await this.navCtrl.navigateRoot('overview')) this.entry.beginGuestVisit();
    } catch (error) {
      console.error('Failed to create guest account:', error);
      this.util.showError(failureText(error, 'Something went wrong. Please try again.'));
      // The Overview asks what the account is for, and then tries again to create it.
      await this.navCtrl.navigateRoot('overview');
    }
  }

  private keepPro(): void {
    const hkId = this.params.get<number>('hkId');
    if (hkId === undefined) return;
    const name = (key: string) => this.params.get<string>(key) ?? '';
    this.signUp.keepPro({ hkId, proName: name('proName'), proTeamName: name('proTeamName') });
  }
}
