import { type Type, reflectComponentType } from '@angular/core';
import { firstValueFrom, from, throwError, timeout } from 'rxjs';
import { missingCode } from '../http/api-error';

/** Guards are named, not imported: each guard lives with its owner, and `app/route-guards.ts` collects them. */
export type GuardName =
  | 'MenuOpenGuard'
  | 'MenuCloseGuard'
  | 'AuthGuard'
  | 'EmployerRedirectGuard'
  | 'GuestAccountGuard'
  | 'CreateAccountGuard'
  | 'PartnerCodeGuard'
  | 'BookingRedirectGuard'
  | 'AddIntegrationGuard';

/** What a route tells its page and the root component. */
export interface PageData {
  /** The document's title and the page's name in analytics. */
  title?: string;
  /** If set, `vesk-top-nav` leaves out its back arrow, whatever the page says. */
  cantGoBack?: boolean;
  isEmployerPortal?: boolean;
  /** The gift code that the landing page applies if the path has none. */
  giftCode?: string;
  beta?: boolean;
  openSignIn?: boolean;
  /** The path that group managers get instead, if only the owner and admins may use the page. */
  admins?: string;
}

export interface PageOptions extends PageData {
  /** In the order in which the guards run. */
  guards?: GuardName[];
}

export interface PageRoute {
  path: string;
  guards: GuardName[];
  data: PageData;
  /** Missing if a guard always opens another page. */
  loadComponent?: () => Promise<Type<unknown>>;
}

/** How long a page's code may take, in ms. On a dead connection, a browser would wait for it without end. */
const CODE_LIMIT = 60_000;
/** How long the next try takes: it joins the request that hangs, so it only checks for an answer. */
const HANGING_CODE_LIMIT = 1000;

const DEFAULT_GUARDS: GuardName[] = ['MenuOpenGuard', 'AuthGuard'];

/**
 * A page of the application: `page('my-pros', () => import('./my-pros/my-pros-page'))`. Without options, the title is
 * made from the path, and the page is for signed-in people and shows the menu.
 */
export function page(path: string, load: () => Promise<object>, options?: PageOptions): PageRoute {
  let limit = CODE_LIMIT;
  const giveUp = () => {
    limit = HANGING_CODE_LIMIT;
    return throwError(missingCode);
  };
  const loadInTime = () => firstValueFrom(from(load()).pipe(timeout({ first: limit, with: giveUp })));
  return { ...passage(path, options), loadComponent: async () => componentOf(await loadInTime()) };
}

/** An address without a page: its guard always opens another address. */
export function passage(path: string, options: PageOptions = {}): PageRoute {
  const { guards = DEFAULT_GUARDS, title = titleOf(path), ...data } = options;
  return { path, guards, data: title ? { title, ...data } : data };
}

/** Finds the component in a page's file. The file exports only one, so that routes don't have to name it. */
function componentOf(module: object): Type<unknown> {
  const [component, ...others] = Object.values(module).filter(isComponent);
  if (!component || others.length) {
    throw new Error(
      `The file of a page exports one component, not ${component ? others.length + 1 : 'none'}`,
    );
  }
  return component;
}

function isComponent(value: unknown): value is Type<unknown> {
  return typeof value === 'function' && reflectComponentType(value as Type<unknown>) !== null;
}

/** Turns "more/past-jobs" into "Past Jobs", and "onboarding/importCSV" into "Import CSV". */
function titleOf(path: string): string {
  const segments = path.split('/').filter((segment) => !segment.startsWith(':'));
  const words = (segments.at(-1) ?? '').split(/-|(?<=[a-z])(?=[A-Z])/);
  return words
    .map((word, index) =>
      index > 0 && ['of', 'on', 'or'].includes(word) ? word : word.charAt(0).toUpperCase() + word.slice(1),
    )
    .join(' ');
}
