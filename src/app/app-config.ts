import { Location } from '@angular/common';
import type { ApplicationConfig } from '@angular/core';
import { provideZonelessChangeDetection } from '@angular/core';
import { provideRouter, RouteReuseStrategy, withRouterConfig } from '@angular/router';
import { PageLocation } from '~/core/navigation/page-location';
import { APP_ROUTES, LEGACY_REDIRECTS } from './app-routes';
import { CustomRouteReuseStrategy } from './custom-route-reuse-strategy';

export const appConfig: ApplicationConfig = {
  providers: [
    provideZonelessChangeDetection(),
    provideRouter(
      [...APP_ROUTES, ...LEGACY_REDIRECTS],
      // "computed" leaves the values of a history entry alone when a guard refuses a navigation.
      withRouterConfig({ onSameUrlNavigation: 'reload', canceledNavigationResolution: 'computed' }),
    ),
    { provide: Location, useClass: PageLocation },
    { provide: RouteReuseStrategy, useExisting: CustomRouteReuseStrategy },
  ],
};
