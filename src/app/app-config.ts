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
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { followTime } from '~/core/format/current-time';
import { isMissingCode } from '~/core/http/api-error';
import { provideHttp } from '~/core/http/http-providers';
import { valuesOf } from '~/core/navigation/history-entry';
import { DISCARD_QUESTION } from '~/core/navigation/leaving';
import { NewDocument } from '~/core/navigation/new-document';
import { PageLocation } from '~/core/navigation/page-location';
import { SIGN_IN_HERE } from '~/core/session/sign-in-here';
import { TranslationService } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { NotificationsQueriesService } from '~/messages/notifications-queries-service';
import { provideProperties } from '~/properties/provide-properties';
import { askToDiscard } from '~/shell/confirm/ask-to-discard';
import { UNREAD_BADGE } from '~/shell/notification-bell/unread-badge';
import { APP_ROUTES, LEGACY_REDIRECTS } from './app-routes';
import { CustomRouteReuseStrategy } from './custom-route-reuse-strategy';
import { LenientUrlSerializer } from './lenient-url-serializer';
import { ReportingErrorHandler } from './reporting-error-handler';

const NOT_LOADED = 'This page could not be loaded.';

export const appConfig: ApplicationConfig = {
  providers: [
    provideZonelessChangeDetection(),
    { provide: ErrorHandler, useClass: ReportingErrorHandler },
    provideHttp(),
    provideProperties(),
    { provide: UNREAD_BADGE, useFactory: () => inject(NotificationsQueriesService).badge },
    { provide: SIGN_IN_HERE, useFactory: signInHere },
    { provide: DISCARD_QUESTION, useFactory: askToDiscard },
    // Loads the user's language before the first screen is drawn.
    provideAppInitializer(() => inject(TranslationService).notifyLanguageChange()),
    provideAppInitializer(followTime),
    provideRouter(
      [...APP_ROUTES, ...LEGACY_REDIRECTS],
      withRouterConfig({
        onSameUrlNavigation: 'reload',
        // Keeps the values of a history entry when a guard refuses a navigation.
        canceledNavigationResolution: 'computed',
        // A failed navigation resolves, too: `stayOnPage` has already shown the failure.
        resolveNavigationPromiseOnError: true,
      }),
      withNavigationErrorHandler(stayOnPage),
    ),
    { provide: Location, useExisting: PageLocation },
    { provide: UrlSerializer, useFactory: () => new LenientUrlSerializer() },
    { provide: RouteReuseStrategy, useExisting: CustomRouteReuseStrategy },
  ],
};

function signInHere() {
  const authModal = inject(AuthModalService);
  return () => authModal.signInHere();
}

/**
 * After an unknown address, keeps the shown page; at the start, opens the Overview. If code is missing, tries to open
 * the page in a new document.
 */
function stayOnPage(failure: NavigationError): RedirectCommand | undefined {
  const [router, util] = [inject(Router), inject(UtilService)];
  inject(ErrorHandler).handleError(failure.error);
  const isMissing = isMissingCode(failure.error);
  // If the visit's first page is missing, the root component says so.
  if (router.navigated || (isMissing && failure.id > 1)) {
    const { url } = router;
    const { state, replaceUrl } = router.currentNavigation()?.extras ?? {};
    const newDocument = inject(NewDocument);
    const isStillHere = () => router.url === url && !router.currentNavigation();
    const page = { path: failure.url, values: valuesOf(state) };
    void newDocument.open(failure.error, isStillHere, [page], replaceUrl).then((helps) => {
      if (!helps) util.showError(NOT_LOADED);
    });
  } else if (failure.url !== '/overview' && !isMissing) {
    return new RedirectCommand(router.parseUrl('/overview'));
  }
  return undefined;
}
