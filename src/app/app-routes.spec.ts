import { globSync, readFileSync } from 'node:fs';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { moreCards } from '~/account/more/more-cards';
import { PageFinder } from '~/core/navigation/page-finder';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { HeaderProvider } from '~/shell/search/header-provider';
import { menuItems } from '~/shell/side-menu/menu-items';
import { APP_ROUTES, LEGACY_REDIRECTS, PAGE_ROUTES } from './app-routes';

/** The pages that open without a sign-in. */
const OPEN_TO_ALL = [
  '',
  'accepted-proposal',
  'add-direct-integration',
  'add-first-property',
  'add-first-property/:flowType',
  'add-property',
  'authorization/:integration',
  'beta',
  'book',
  'book-job',
  'book/:variant',
  'booking/:bookingId',
  'choose-property-to-book',
  'client-paid-bill/:uuid',
  'client-pending-bill/:uuid',
  'client/:client_hub_uuid',
  'component-showcase',
  'confirm-booking-payment',
  'create-account',
  'create-account-to-book',
  'create-account/:accountType',
  'create-account/:hkId/:proName/:proTeamName',
  'direct-integration-options',
  'edit-tip/:cleaningId/:homekeeperJobId',
  'employer-campaign',
  'employer-compliance',
  'employer-compliance/employer-compliance',
  'employer-employees',
  'employer-get-started',
  'employer-get-started/employer-get-started',
  'employer-integrations',
  'employer-integrations/employer-integrations',
  'fenwarple',
  'import-properties',
  'import-properties-csv',
  'jivo',
  'log-in-to-book',
  'login',
  'login/:token',
  'native-bridge-test',
  'nolvexa',
  'overview',
  'ovlu',
  'password-recovery/:token',
  'past-shared-job/:uuid',
  'payment',
  'pending-proposal/:proposalUuid',
  'property',
  'proposal/:proposalUuid',
  'quellbrisk',
  'r/:code',
  'reload',
  'rental-get-started',
  'select-category',
  'select-residential-booking-test',
  'shared-link/:uuid',
  'shared-link/add-payment-method',
  'success-no-auth',
  'tekra',
  'thumbnail/invoice/:invoiceUuId',
  'thumbnail/proposal/:proposalUuid',
  'uzo',
  'uzohomes',
];

/**
 * Finds the literal paths in calls that open a page, also `condition ? 'one' : 'another'`, and in attributes and
 * fields that name a page.
 */
const OPENED =
  /\b(?:navigate\w+|goBackTo|loadPage|offers|parseUrl|prefetch|replacePage|returnTo|signOut)\(\s*(?:[\w.]+, )?(?:[^`'(),]+\? )?'([^']*)'(?:\s*: '([^']*)')?|\b(?:activeRoute|backPage|buttonRoute|customBack|filePage|finishPage|integrationPage|nextBookingPage|prefetch|routerLink|successRoute)(?:="|: ')([^"']+)["']/g;

it('has every path once', () => {
  const paths = [...APP_ROUTES, ...LEGACY_REDIRECTS].map((route) => route.path);
  expect(paths.filter((path, index) => paths.indexOf(path) !== index)).toEqual([]);
});

it('asks for a sign-in on all other pages', () => {
  const open = PAGE_ROUTES.filter(({ guards }) => !guards.includes('AuthGuard')).map(({ path }) => path);
  expect(new Set(open)).toEqual(new Set(OPEN_TO_ALL));
});

it.each([
  ['', 'Overview'],
  ['properties', 'Properties'],
  ['onboarding/importCSV', 'Import CSV'],
  ['block-on-missing-fields', 'Block on Missing Fields'],
  ['dispute-resolution/:disputeItemId', 'Dispute'],
  ['proposal/:proposalUuid', 'Proposal'],
  ['reload', undefined],
])('gives "%s" the title %s', (path, title) => {
  expect(APP_ROUTES.find((route) => route.path === path)?.data?.['title']).toBe(title);
});

it('tries fixed paths before those with parameters', () => {
  const paths = APP_ROUTES.map((route) => route.path);
  expect(paths.indexOf('integrations/add-custom-field')).toBeLessThan(paths.indexOf('integrations/:type'));
});

it('finds the page of every route', async () => {
  const faults: string[] = [];
  for (const { path, loadComponent } of PAGE_ROUTES) {
    await loadComponent?.().catch((error) => faults.push(`${path}: ${error}`));
  }
  expect(faults).toEqual([]);
}, 180_000);

it('leads group managers on from every page for admins, in the panel too', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter(APP_ROUTES)] });
  TestBed.inject(AuthState).store('a', 'Bearer');
  const viewer = TestBed.inject(Viewer);
  const router = TestBed.inject(Router);
  const panel = TestBed.inject(RightSidePanelService);
  const forAdmins = PAGE_ROUTES.filter(({ data }) => data.admins !== undefined);
  for (const { path, data } of forAdmins) {
    const address = `/${path.replace(/:\w+/, 'normal')}`;
    viewer.remember({ user_role: 'member', accountType: 'rental' });
    await router.navigateByUrl(address);
    expect(router.url, path).toBe(`/${data.admins}`);
    await router.navigateByUrl('/more/account-settings');
    await panel.navigateTo(address);
    expect(panel.isOpen()).toBe(false);
    await vi.waitFor(() => expect(router.url, path).toBe(`/${data.admins}`));

    viewer.remember({ user_role: 'admin' });
    await router.navigateByUrl(address);
    expect(router.url).toBe(address);
  }
  expect(forAdmins).not.toEqual([]);
}, 180_000);

it('has a page for every link of the menus, of More and of the search', () => {
  TestBed.configureTestingModule({ providers: [provideRouter([...APP_ROUTES, ...LEGACY_REDIRECTS])] });
  const types = [null, 'rental', 'regular', 'company', 'realtor', 'employer'] as const;
  const readers = types.flatMap((accountType) =>
    (['owner', 'member'] as const).map((role) => ({ accountType, role, isBeta: true })),
  );
  const links = readers.flatMap((reader) => [
    ...menuItems(reader, '/employer-get-started').map(({ target }) => target),
    ...menuItems(reader, '/overview').map(({ target }) => target),
    ...[true, false]
      .flatMap((isDesktop) => moreCards({ ...reader, isDesktop, helpCenter: '' }).flat())
      .flatMap(({ entries }) => entries.map(({ target }) => target)),
  ]);
  links.push(...TestBed.inject(HeaderProvider).sectionsItems.map(({ link }) => link));
  const pages = TestBed.inject(PageFinder);
  expect([...new Set(links)].filter((link) => !pages.find(link))).toEqual([]);
});

it('has a page for every literal path that the code opens', () => {
  TestBed.configureTestingModule({ providers: [provideRouter([...APP_ROUTES, ...LEGACY_REDIRECTS])] });
  const pages = TestBed.inject(PageFinder);
  const files = globSync('src/**/*.{ts,html}', { exclude: ['src/**/*.spec.ts'] });
  const wrong = files.flatMap((file) =>
    [...readFileSync(file, 'utf8').matchAll(OPENED)]
      .flatMap(([, first, second, named]) => [first, second, named])
      .filter((path) => path !== undefined && !pages.find(path))
      .map((path) => `${file}: ${path}`),
  );
  expect(wrong).toEqual([]);
});
