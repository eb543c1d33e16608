import type { ApplicationConfig } from '@angular/core';
import { provideZonelessChangeDetection } from '@angular/core';
import { provideRouter, withRouterConfig } from '@angular/router';
import { APP_ROUTES, LEGACY_REDIRECTS } from './app-routes';

export const appConfig: ApplicationConfig = {
  providers: [
    provideZonelessChangeDetection(),
    provideRouter([...APP_ROUTES, ...LEGACY_REDIRECTS], withRouterConfig({ onSameUrlNavigation: 'reload' })),
  ],
};
