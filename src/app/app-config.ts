import { Location } from '@angular/common';
import {
  type ApplicationConfig,
  ErrorHandler,
  inject,
  provideAppInitializer,
  provideZonelessChangeDetection,
} from '@angular/core';
import {
  type NavigationError,
  provideRouter,
  RedirectCommand,
  Router,
  RouteReuseStrategy,
  UrlSerializer,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';
import { provideHttp } from '~/core/http/http-providers';
import { valuesOf } from '~/core/navigation/history-entry';
import { NewDocument } from '~/core/navigation/new-document';
import { PageLocation } from '~/core/navigation/page-location';
import { TranslationService } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { NotificationsQueriesService } from '~/messages/notifications-queries-service';
import { provideProperties } from '~/properties/provide-properties';
import { UNREAD_BADGE } from '~/shell/notification-bell/unread-badge';
import { APP_ROUTES, LEGACY_REDIRECTS } from './app-routes';
import { CustomRouteReuseStrategy } from './custom-route-reuse-strategy';
import { LenientUrlSerializer } from './lenient-url-serializer';
import { ReportingErrorHandler } from './reporting-error-handler';

export const appConfig: ApplicationConfig = {
  providers: [
    provideZonelessChangeDetection(),
    { provide: ErrorHandler, useClass: ReportingErrorHandler },
    provideHttp(),
    provideProperties(),
    { provide: UNREAD_BADGE, useFactory: () => inject(NotificationsQueriesService).badge },
    // The first screen is drawn in the language of the user.
    provideAppInitializer(() => inject(TranslationService).notifyLanguageChange()),
    provideRouter(
      [...APP_ROUTES, ...LEGACY_REDIRECTS],
      withRouterConfig({
        onSameUrlNavigation: 'reload',
        // Leaves the values of a history entry alone when a guard refuses a navigation.
        canceledNavigationResolution: 'computed',
        // `stayOnPage` has told the failure.
        resolveNavigationPromiseOnError: true,
      }),
      withNavigationErrorHandler(stayOnPage),
    ),
    { provide: Location, useExisting: PageLocation },
    { provide: UrlSerializer, useFactory: () => new LenientUrlSerializer() },
    { provide: RouteReuseStrategy, useExisting: CustomRouteReuseStrategy },
  ],
};

/** An unknown address, or code that cannot be fetched now: the page shown stays. At the start there is none yet. */
function stayOnPage(failure: NavigationError): RedirectCommand | undefined {
  const router = inject(Router);
  inject(ErrorHandler).handleError(failure.error);
  if (router.navigated) {
    const { url } = router;
    const { state, replaceUrl } = router.currentNavigation()?.extras ?? {};
    const [util, newDocument] = [inject(UtilService), inject(NewDocument)];
    void newDocument.helps(failure.error).then((helps) => {
      if (!helps) util.showError('This page could not be loaded.');
      // The person may have gone on to another page meanwhile.
      else if (router.url === url && !router.currentNavigation())
        void newDocument.open([{ path: failure.url, values: valuesOf(state) }], replaceUrl);
    });
  } else if (failure.url !== '/overview') {
    return new RedirectCommand(router.parseUrl('/overview'));
  }
  return undefined;
}
