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

it('has every page once, behind its guards', () => {
  const guardSets: Record<string, number> = {};
  for (const { guards } of PAGE_ROUTES) {
    const set = guards.join(', ');
    guardSets[set] = (guardSets[set] ?? 0) + 1;
  }
  expect(guardSets).toEqual({
    'MenuOpenGuard, AuthGuard': 263,
    MenuCloseGuard: 32,
    MenuOpenGuard: 15,
    'MenuCloseGuard, AuthGuard': 17,
    AuthGuard: 8,
    'MenuOpenGuard, EmployerRedirectGuard': 5,
    'MenuCloseGuard, GuestAccountGuard': 3,
    '': 3,
    'MenuCloseGuard, CreateAccountGuard': 2,
    'PartnerCodeGuard, MenuCloseGuard': 1,
    BookingRedirectGuard: 1,
    AddIntegrationGuard: 1,
  });
  const paths = [...APP_ROUTES, ...LEGACY_REDIRECTS].map((route) => route.path);
  expect(paths.filter((path, index) => paths.indexOf(path) !== index)).toEqual([]);
  expect(paths).toHaveLength(351 + 8);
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
  expect(forAdmins.length).toBeGreaterThan(40);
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
