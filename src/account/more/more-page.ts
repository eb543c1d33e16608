import { Component, computed, inject } from '@angular/core';
import { SaveProgressComponent } from '~/auth/shared/save-progress-component';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { environment } from '~/core/environment/environment';
import { EventsService } from '~/core/events/events-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { WebhooksService } from '~/integrations/shared/webhooks/webhooks-service';
import { PropertyNeed } from '~/properties/shared/property-need';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { readProfile } from '~/shell/side-menu/menu-profile';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AiLoaderComponent } from '~/ui-kit/layout/ai-loader/ai-loader-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { MissingPhoneComponent } from '../missing-phone-component';
import { BackupTimesService } from '../shared/backup-times-service';
import { ClientService } from '../shared/client-service';
import { Farewell } from '../shared/farewell';
import {
  accountTypeLines,
  backupTimeLines,
  chargeLines,
  contactLines,
  languageLines,
  notificationLines,
} from '../summaries';
import { GettingStartedCardComponent } from './getting-started-card-component';
import { type MoreEntry, moreCards } from './more-cards';

/** Brings people back to this page, by the back arrow and after a success. */
const WAY_BACK = { backPage: 'more', successRoute: 'more' };

/** Links to everything that has no place in the menu, and logs out. */
@Component({
  selector: 'app-more-page',
  imports: [
    AiLoaderComponent,
    BottomNavComponent,
    CardButtonComponent,
    CardComponent,
    GettingStartedCardComponent,
    ImageComponent,
    LoadErrorComponent,
    MissingPhoneComponent,
    PrefetchDirective,
    RowComponent,
    SaveProgressComponent,
    ScrollWrapperComponent,
    TextComponent,
    PageHeaderComponent,
    WrapperComponent,
  ],
  templateUrl: './more-page.html',
  styleUrl: './more-page.scss',
})
export class MorePage {
  private readonly client = inject(ClientService);
  private readonly backupTimes = inject(BackupTimesService);
  private readonly webhooksService = inject(WebhooksService);
  private readonly panel = inject(RightSidePanelService);
  private readonly authState = inject(AuthState);
  private readonly navCtrl = inject(CustomNavController);
  private readonly events = inject(EventsService);
  private readonly propertyNeed = inject(PropertyNeed);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  protected readonly farewell = inject(Farewell);
  private readonly windowService = inject(WindowService);

  private readonly me = query(() => this.client.me);
  private readonly settings = query(() => this.client.settings);
  protected readonly reads = together(this.me, this.settings);
  private readonly properties = query(() => this.client.properties);
  private readonly hasSummaries = computed(
    () => !!this.viewer.role() && this.viewer.accountType() !== 'employer',
  );
  private readonly backup = query(() => (this.hasSummaries() ? this.backupTimes.settings : null));
  private readonly webhooks = query(() =>
    this.hasSummaries() && this.viewer.isAdmin() ? this.webhooksService.webhooks : null,
  );

  /** Read from this device, so that the page offers "Logout" before anything has loaded. */
  protected readonly profile = computed(() => readProfile(this.viewer));

  protected readonly cancellation = { label: 'Cancellation Options', target: 'cancellation-options' };

  protected readonly columns = computed(() => {
    const { isDesktopRes: isDesktop } = this.windowService;
    const referralCode = this.me.data()?.customer_account.referral_code;
    return moreCards({ ...this.profile(), isDesktop, referralCode, helpCenter: environment.help_center })
      .map((cards) => cards.filter(({ entries, code }) => entries.length > 0 || code))
      .filter((cards) => cards.length > 0);
  });

  /** The present settings, by the path of the page that changes them. */
  protected readonly summaries = computed((): Partial<Record<string, string[]>> => ({
    // Guests have made-up contact details, so none are shown.
    'contact-info': this.authState.isGuest() ? [] : contactLines(this.me.data(), this.settings.data()),
    'edit-language': languageLines(),
    'account-type': accountTypeLines(this.profile().accountType),
    'payment-settings': chargeLines(this.settings.data()),
    'backup-times': backupTimeLines(this.backup.data()?.times),
    'account-notifications': notificationLines(this.webhooks.data()),
  }));

  protected readonly isPhoneMissing = computed(() => {
    const settings = this.settings.data();
    return settings !== undefined && !settings.profile.phone && !this.authState.isGuest();
  });

  protected async open({ target, values, isMainPage, withoutProperty }: MoreEntry): Promise<void> {
    if (withoutProperty && this.properties.data()?.length === 0)
      await this.propertyNeed.tell(withoutProperty);
    else if (isAddress(target)) await this.util.openUrl(target);
    else if (isMainPage) await this.navCtrl.navigateForward(target, { backPage: 'more' });
    else await this.panel.navigateTo(target, { ...values, ...WAY_BACK }, { only: true });
  }

  protected search(): void {
    this.events.publish('global-search:open');
  }
}

function isAddress(target: string): boolean {
  return /^https?:/.test(target);
}
