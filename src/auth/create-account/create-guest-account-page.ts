import { Component, inject } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { HistoryEntry } from '~/core/navigation/history-entry';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { GuestAccountService } from '../guest-account-service';

/** Where links arrive that let a visitor look around at once. The root component covers it with the logo. */
@Component({ selector: 'app-create-guest-account-page', template: '' })
export class CreateGuestAccountPage {
  private readonly guests = inject(GuestAccountService);
  private readonly util = inject(UtilService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly entry = inject(HistoryEntry);
  private readonly params = inject(PageParams);

  constructor() {
    inject(PageFinder).prefetch('overview');
    this.keepPro();
    void this.createAccount();
  }

  private async createAccount(): Promise<void> {
    const type = this.params.get<string>('accountType');
    try {
      await this.guests.ensureAccount(type === 'rental' || type === 'company' ? type : 'regular');
      if (await this.navCtrl.navigateRoot('overview')) this.entry.beginGuestVisit();
    } catch (error) {
      this.util.showError(errorMessage(error));
      // There the visitor is asked what the account is for, and tries again with the answer.
      await this.navCtrl.navigateRoot('overview');
    }
  }

  /** The first property is created for the pro who sent the link, and the booking pages name them. */
  private keepPro(): void {
    for (const name of ['hkId', 'proName', 'proTeamName']) {
      const value = this.params.get<number | string>(name);
      if (value !== undefined) localStorage.setItem(name, String(value));
    }
  }
}
