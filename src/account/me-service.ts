/*
 * Loads the account record and the preferences side by side, and applies the preferences to this
 * device as part of their fetch. A failed record makes `load` fail, while failed preferences are
 * passed over. `getAccType` answers from the device first and falls back on `load`.
 */
import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { AccountMetadata } from '~/core/session/account-metadata';
import { ThemeService } from '~/core/theme/theme-service';
import { TranslationService } from '~/core/translation/translation-service';
import type { AccountType } from '~/models/account-type';
import type { MeRecord } from '~/models/me-record';
import { AboutThisPageService, INTRODUCED_PAGES_KEY } from '~/onboarding/about-this-page-service';
import { OnboardingProvider } from '~/onboarding/onboarding-provider';
import { ClientService } from './client-service';

/** By their names among the account's metadata. */
type Preferences = ReadonlyMap<string, string>;

/** Brings the account to this device: who is signed in, and the language and look that they chose elsewhere. */
@Injectable({ providedIn: 'root' })
export class MeService {
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);
  private readonly metadata = inject(AccountMetadata);
  private readonly theme = inject(ThemeService);
  private readonly translations = inject(TranslationService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly aboutThisPage = inject(AboutThisPageService);

  private readonly preferences: QuerySource<Preferences> = {
    key: ['preferences'],
    // Applying inside the fetch ties it to a real read: an answer from the cache does not
    // overwrite what was changed on this device since.
    fetch: async () => {
      const keys = ['external.language', 'theme_mode', 'app_theme_variant', INTRODUCED_PAGES_KEY];
      const entries = await this.metadata.getMetadata(keys);
      const preferences = new Map(entries.map(({ key, value }) => [key, value]));
      await this.apply(preferences);
      return preferences;
    },
    age: 600_000,
  };

  async load(force = false): Promise<MeRecord> {
    const [record, preferences] = await Promise.all([
      this.client.getMe(force),
      // The device keeps its language and look when the account's cannot be read.
      this.queries.fetch(this.preferences, force ? 0 : undefined).catch(() => undefined),
    ]);
    // Skipped if the preferences could not be read. `null` means that they were read but hold no
    // such entry, which is a different case.
    if (preferences && this.onboarding.isOfferedTo(record))
      this.aboutThisPage.follow(preferences.get(INTRODUCED_PAGES_KEY) ?? null);
    return record;
  }

  /** For guards and menus: from this device, without a request where possible. Empty while nobody knows. */
  async getAccType(): Promise<AccountType | ''> {
    const kept = localStorage.getItem('accountType') as AccountType | null;
    if (kept) return kept;
    // A failed read leads to the empty answer instead of an error.
    const record = await this.load().catch(() => undefined);
    return record?.customer_account.account_type ?? '';
  }

  private async apply(preferences: Preferences): Promise<void> {
    const mode = preferences.get('theme_mode');
    // Any other value, or none, leaves the device's mode and the stored mark as they are.
    if (mode === 'dark' || mode === 'light') {
      this.theme.setTheme(mode);
      localStorage.setItem('vesk_theme_user_set', 'true');
    }
    const variant = preferences.get('app_theme_variant');
    if (variant) this.theme.restoreVariantFromMetadata(variant);

    const language = preferences.get('external.language');
    // Stops if the account has no language or the device already keeps the same one, so no change
    // is announced for nothing.
    if (!language || language === localStorage.getItem('language')) return;
    // Stored before the call below, so that it finds the new language.
    localStorage.setItem('language', language);
    await this.translations.notifyLanguageChange();
  }
}
