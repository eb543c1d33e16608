import { TestBed } from '@angular/core/testing';
import { VeskStorage } from './vesk-storage';

describe('VeskStorage', () => {
  const minute = 60_000;
  let storage: VeskStorage;

  beforeEach(() => {
    localStorage.clear();
    vi.useFakeTimers({ toFake: ['Date'], now: 10 * minute });
    storage = TestBed.inject(VeskStorage);
  });
  afterEach(() => vi.useRealTimers());

  it('keeps a value until its expiry has passed', async () => {
    await storage.save('draft', { text: 'Hello' }, 11 * minute);
    vi.setSystemTime(11 * minute);
    expect(await storage.retrieve('draft')).toEqual({ text: 'Hello' });
    vi.setSystemTime(11 * minute + 1);
    expect(await storage.retrieve('draft')).toBeNull();
  });

  it('forgets an old expiry once the value is saved without one', async () => {
    await storage.save('draft', 1, 11 * minute);
    await storage.delete('draft');
    await storage.save('draft', 2);
    vi.setSystemTime(12 * minute);
    expect(await storage.retrieve('draft')).toBe(2);
  });

  it('trusts the account record only with an expiry', async () => {
    await storage.save('me', { id: 1 });
    expect(await storage.retrieve('me')).toBeNull();
  });

  it('leaves nothing but the theme when it is cleared', async () => {
    await storage.save('draft', 1);
    localStorage.setItem('customer_id', '7');
    localStorage.setItem('vesk_theme_mode', 'dark');
    await storage.clear();
    expect(await storage.retrieve('draft')).toBeNull();
    expect({ ...localStorage }).toEqual({ vesk_theme_mode: 'dark' });
  });
});
