import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { AccountMetadata } from '~/core/session/account-metadata';
import { Viewer } from '~/core/session/viewer';
import { ThemeService } from '~/core/theme/theme-service';
import { TranslationService } from '~/core/translation/translation-service';
import type { AccountType } from '~/models/account-type';
import type { MeRecord } from '~/models/me-record';
import { AboutThisPageService, INTRODUCED_PAGES_KEY } from '~/onboarding/shared/about-this-page-service';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { ClientService } from './client-service';

/** Brings the account to this device, with the language and look that the user has chosen on other devices. */
@Injectable({ providedIn: 'root' })
export class MeService {
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);
  private readonly metadata = inject(AccountMetadata);
  private readonly theme = inject(ThemeService);
  private readonly translations = inject(TranslationService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly aboutThisPage = inject(AboutThisPageService);
  private readonly viewer = inject(Viewer);

  private readonly preferences: QuerySource<null> = {
    key: ['preferences'],
    fetch: async () => {
      // If the user's preferences can't be read, those of the device stay.
      await this.applyPreferences().catch(() => undefined);
      return null;
    },
    age: 600_000,
  };

  /** Runs at a sign-in, and at every start while somebody is signed in. */
  async load(force = false): Promise<MeRecord> {
    const [record] = await Promise.all([
      this.client.getMe(force),
      this.queries.fetch(this.preferences, force ? 0 : undefined),
    ]);
    if (this.onboarding.isOfferedTo(record)) await this.followIntroductions().catch(() => undefined);
    return record;
  }

  /** For guards and menus: the account type, without a request if this device knows it. Empty if unknown. */
  async getAccType(): Promise<AccountType | ''> {
    const kept = this.viewer.accountType();
    if (kept) return kept;
    const record = await this.load().catch(() => undefined);
    return record?.customer_account.account_type ?? '';
  }

  private async applyPreferences(): Promise<void> {
    const wasDark = this.theme.isDarkMode();
    const entries = await this.metadata.getMetadata(['external.language', 'theme_mode', 'app_theme_variant']);
    const valueOf = (name: string) => entries.find(({ key }) => key === name)?.value;

    const mode = valueOf('theme_mode');
    // A mode that the person has chosen meanwhile is newer, and stays.
    if ((mode === 'dark' || mode === 'light') && wasDark === this.theme.isDarkMode()) {
      this.theme.setTheme(mode);
      localStorage.setItem('vesk_theme_user_set', 'true');
    }
    const variant = valueOf('app_theme_variant');
    if (variant) this.theme.restoreVariantFromMetadata(variant);
    const language = valueOf('external.language');
    if (language && language !== localStorage.getItem('language'))
      await this.translations.setLanguage(language);
  }

  private async followIntroductions(): Promise<void> {
    this.aboutThisPage.follow(await this.metadata.getValue(INTRODUCED_PAGES_KEY));
  }
}
