import { TestBed } from '@angular/core/testing';
import { AccountMetadata } from '../session/account-metadata';
import { ThemeService } from './theme-service';

const VARIANT = 'posthog_variant_app-theme-sandbox';
const addMetadata = vi.fn(() => Promise.reject(new Error('offline')));

function start(stored: Record<string, string>, { random = 0, prefersDark = false } = {}) {
  localStorage.clear();
  Object.assign(localStorage, stored);
  vi.spyOn(Math, 'random').mockReturnValue(random);
  vi.stubGlobal('matchMedia', () => ({ matches: prefersDark }));
  addMetadata.mockClear();
  TestBed.configureTestingModule({ providers: [{ provide: AccountMetadata, useValue: { addMetadata } }] });
  return TestBed.inject(ThemeService);
}

it.each<[Record<string, string>, { random?: number; prefersDark?: boolean }, string, string | null]>([
  [{}, { random: 0.1 }, 'dark', 'control'],
  [{}, { random: 0.5 }, 'light', 'light'],
  [{}, { random: 0.9 }, 'light', 'system'],
  [{}, { random: 0.9, prefersDark: true }, 'dark', 'system'],
  [{ [VARIANT]: 'blue' }, {}, 'dark', 'blue'],
  [{ vesk_theme_user_set: 'true' }, {}, 'dark', null],
  [{ vesk_theme_user_set: 'true', vesk_theme_mode: 'light', [VARIANT]: 'control' }, {}, 'light', 'control'],
])('starts with %o on a device with %o: %s', (stored, device, mode, variant) => {
  start(stored, device);
  expect(document.body.className).toBe(`${mode}-mode`);
  expect(localStorage.getItem('vesk_theme_mode')).toBe(mode);
  expect(localStorage.getItem(VARIANT)).toBe(variant);
  expect(addMetadata).not.toHaveBeenCalled();
});

it('keeps the choice of the user on the device and in the back end', () => {
  const theme = start({ [VARIANT]: 'control' });
  theme.toggleTheme();
  expect(theme.isDarkMode()).toBe(false);
  expect(document.body.className).toBe('light-mode');
  expect(localStorage).toMatchObject({ vesk_theme_mode: 'light', vesk_theme_user_set: 'true' });
  expect(addMetadata.mock.calls).toEqual([['theme_mode', 'light']]);
});
