import { Location } from '@angular/common';
import type { ApplicationConfig } from '@angular/core';
import { inject, provideAppInitializer, provideZonelessChangeDetection } from '@angular/core';
import { provideRouter, RouteReuseStrategy, withRouterConfig } from '@angular/router';
import { PageLocation } from '~/core/navigation/page-location';
import { TranslationService } from '~/core/translation/translation-service';
import { APP_ROUTES, LEGACY_REDIRECTS } from './app-routes';
import { CustomRouteReuseStrategy } from './custom-route-reuse-strategy';

export const appConfig: ApplicationConfig = {
  providers: [
    provideZonelessChangeDetection(),
    // The first screen is drawn in the language of the user.
    provideAppInitializer(() => inject(TranslationService).notifyLanguageChange()),
    provideRouter(
      [...APP_ROUTES, ...LEGACY_REDIRECTS],
      // "computed" leaves the values of a history entry alone when a guard refuses a navigation.
      withRouterConfig({ onSameUrlNavigation: 'reload', canceledNavigationResolution: 'computed' }),
    ),
    { provide: Location, useClass: PageLocation },
    { provide: RouteReuseStrategy, useExisting: CustomRouteReuseStrategy },
  ],
};
