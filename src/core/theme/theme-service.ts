import { inject, Injectable, signal } from '@angular/core';
import { environment } from '../environment/environment';
import { AccountMetadata } from '../session/account-metadata';

export type ThemeMode = 'dark' | 'light';

const MODE = 'vesk_theme_mode';
const CHOSEN_BY_USER = 'vesk_theme_user_set';
const VARIANTS = ['control', 'light', 'system'] as const;

/** The experiment that decides with which look a device starts. */
export const APP_THEME_FLAG = environment.environment === 'production' ? 'app-theme' : 'app-theme-sandbox';
const VARIANT = `posthog_variant_${APP_THEME_FLAG}`;

const look = signal<ThemeMode>('dark');

/**
 * The address of a drawing that has colours for both looks. Without the look in the address, Safari would use the look
 * of the device.
 */
export function inLook(drawing: string): string {
  return `${drawing}#${look()}`;
}

/**
 * The dark or light look, as a class of the body. Until the user chooses one, an experiment decides: each device draws
 * a variant once, and the back end passes it on to the user's other devices.
 */
@Injectable({ providedIn: 'root' })
export class ThemeService {
  private readonly metadata = inject(AccountMetadata);

  constructor() {
    this.setTheme(startingMode());
  }

  isDarkMode(): boolean {
    return look() === 'dark';
  }

  /** Switches the look. The back end keeps the user's choice. */
  toggleTheme(): void {
    localStorage.setItem(CHOSEN_BY_USER, 'true');
    this.setTheme(this.isDarkMode() ? 'light' : 'dark');
    this.save('theme_mode', look());
  }

  setTheme(mode: ThemeMode): void {
    look.set(mode);
    document.body.classList.remove('dark-mode', 'light-mode');
    document.body.classList.add(`${mode}-mode`);
    localStorage.setItem(MODE, mode);
  }

  getAppThemeVariant(): string {
    return localStorage.getItem(VARIANT) ?? 'control';
  }

  reportVariantToPosthog(analytics: {
    capture: (event: string, properties: Record<string, unknown>) => unknown;
  }): void {
    analytics.capture('$feature_flag_called', {
      $feature_flag: APP_THEME_FLAG,
      $feature_flag_response: this.getAppThemeVariant(),
    });
  }

  /** Saves this device's variant of the experiment for the user. Call this once the account has been created. */
  saveVariantToMetadata(): void {
    this.save('app_theme_variant', this.getAppThemeVariant());
  }

  restoreVariantFromMetadata(variant: string): void {
    localStorage.setItem(VARIANT, variant);
  }

  private save(key: string, value: string): void {
    // If the back end cannot save the look, the device still keeps it.
    this.metadata.addMetadata(key, value).catch(() => undefined);
  }
}

function startingMode(): ThemeMode {
  if (localStorage.getItem(CHOSEN_BY_USER) === 'true') {
    return localStorage.getItem(MODE) === 'light' ? 'light' : 'dark';
  }
  const variant = localStorage.getItem(VARIANT) ?? drawVariant();
  const prefersLight = variant === 'system' && !window.matchMedia('(prefers-color-scheme: dark)').matches;
  return variant === 'light' || prefersLight ? 'light' : 'dark';
}

function drawVariant(): string {
  const variant = VARIANTS[Math.floor(Math.random() * VARIANTS.length)] ?? 'control';
  localStorage.setItem(VARIANT, variant);
  return variant;
}
