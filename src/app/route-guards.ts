import { Injector, type Type, inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type CanActivateFn,
  type GuardResult,
  Router,
  type RouterStateSnapshot,
} from '@angular/router';
import { MeService } from '~/account/shared/me-service';
import { AuthGuard } from '~/core/navigation/auth-guard';
import { MenuCloseGuard } from '~/core/navigation/menu-close-guard';
import type { GuardName, PageRoute } from '~/core/navigation/page-route';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { MenuOpenGuard } from '~/shell/side-menu/menu-open-guard';
import { EmployerRedirectGuard } from './redirects/employer-redirect-guard';

interface Guard {
  canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): GuardResult | Promise<GuardResult>;
}

/** The guards of the route table. The rarer ones are loaded when a route asks for them. */
const GUARDS: Record<GuardName, () => Type<Guard> | Promise<Type<Guard>>> = {
  MenuOpenGuard: () => MenuOpenGuard,
  MenuCloseGuard: () => MenuCloseGuard,
  AuthGuard: () => AuthGuard,
  EmployerRedirectGuard: () => EmployerRedirectGuard,
  BookingRedirectGuard: () =>
    import('./redirects/booking-redirect-guard').then((file) => file.BookingRedirectGuard),
  CreateAccountGuard: () =>
    import('~/auth/create-account/create-account-guard').then((file) => file.CreateAccountGuard),
  PartnerCodeGuard: () => import('~/auth/partner/partner-code-guard').then((file) => file.PartnerCodeGuard),
  GuestAccountGuard: () => import('~/auth/guest-account-guard').then((file) => file.GuestAccountGuard),
  AddIntegrationGuard: () =>
    import('~/integrations/authorization/add-integration-guard').then((file) => file.AddIntegrationGuard),
};

/** The guards of a route, in their order. Every guard runs, even if an earlier one refuses. */
export function canActivate({ guards, data }: PageRoute): CanActivateFn[] {
  const named = guards.map((name) => lazyGuard(GUARDS[name]));
  return data.admins === undefined ? named : [...named, forAdmins(data.admins)];
}

function forAdmins(nextPath: string): CanActivateFn {
  return async () => {
    const [router, viewer, me] = [inject(Router), inject(Viewer), inject(MeService)];
    // A new device must read the role first.
    if (inject(AuthState).signedIn() && !viewer.role()) await me.load().catch(() => undefined);
    return !viewer.isMember() || router.parseUrl(nextPath);
  };
}

function lazyGuard(load: () => Type<Guard> | Promise<Type<Guard>>): CanActivateFn {
  return async (route, state) => {
    const injector = inject(Injector);
    return injector.get(await load()).canActivate(route, state);
  };
}
