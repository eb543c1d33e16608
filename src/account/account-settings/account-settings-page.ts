import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { WebhooksService } from '~/integrations/shared/webhooks/webhooks-service';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { MissingPhoneComponent } from '../missing-phone-component';
import { BackupTimesService } from '../shared/backup-times-service';
import { ClientService } from '../shared/client-service';
import {
  accountTypeLines,
  backupTimeLines,
  contactLines,
  languageLines,
  notificationLines,
} from '../summaries';

interface Entry {
  title: string;
  icon: string;
  path: string;
  /** The present settings, translated. */
  lines: string[];
}

/** Sums up the account's settings; each entry leads to the page that changes it. */
@Component({
  selector: 'app-account-settings-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    MissingPhoneComponent,
    PageComponent,
    PrefetchDirective,
    TextComponent,
  ],
  templateUrl: './account-settings-page.html',
  styles: `
    .line {
      display: block;
    }
  `,
})
export class AccountSettingsPage {
  private readonly client = inject(ClientService);
  private readonly backupTimes = inject(BackupTimesService);
  private readonly webhooksService = inject(WebhooksService);
  private readonly viewer = inject(Viewer);
  private readonly isGuest = inject(AuthState).isGuest;
  protected readonly navCtrl = inject(CustomNavController);

  private readonly me = query(() => this.client.me);
  private readonly settings = query(() => this.client.settings);
  private readonly webhooks = query(() => (this.viewer.isAdmin() ? this.webhooksService.webhooks : null));
  private readonly backup = query(() => (this.viewer.isAdmin() ? this.backupTimes.settings : null));
  protected readonly reads = together(this.me, this.settings, this.webhooks, this.backup);

  protected readonly entries = computed((): Entry[] =>
    [
      {
        title: 'Contact Info',
        icon: 'smartphone',
        path: 'contact-info',
        // Guests have made-up contact details, so none are shown.
        lines: this.isGuest() ? [] : contactLines(this.me.data(), this.settings.data()),
      },
      this.viewer.isAdmin() && {
        title: 'Account Notifications',
        icon: 'alert',
        path: 'account-notifications',
        lines: notificationLines(this.webhooks.data()?.filter((webhook) => !webhook.customer_account_team)),
      },
      {
        title: 'Account Type',
        icon: 'information-circle',
        path: 'account-type',
        lines: accountTypeLines(this.viewer.accountType()),
      },
      this.viewer.isAdmin() && {
        title: 'Default Backup Times',
        icon: 'clock',
        path: 'backup-times',
        lines: backupTimeLines(this.backup.data()?.times),
      },
      { title: 'Display Language', icon: 'planet-earth', path: 'edit-language', lines: languageLines() },
      {
        title: 'Edit Service Names for Me',
        icon: 'list-circle-outline',
        path: 'service-rename',
        lines: [translate('Customize how service names appear to you')],
      },
    ].filter((entry) => entry !== false),
  );

  protected readonly isPhoneMissing = computed(() => {
    const settings = this.settings.data();
    return !!settings && !settings.profile.phone && !this.isGuest();
  });

  protected readonly referralCode = computed(() => {
    const account = this.me.data()?.customer_account;
    return account?.account_type === 'rental' ? undefined : account?.referral_code;
  });
}
