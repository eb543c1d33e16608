import { TestBed } from '@angular/core/testing';
import { VeskStorage } from '../storage/vesk-storage';
import { LocationProvider } from './location-provider';

const device = vi.hoisted(() => ({ checkPermissions: vi.fn(), getCurrentPosition: vi.fn() }));
vi.mock('@capacitor/geolocation', () => ({ Geolocation: device }));

it('waits a moment until the person allows the location, and uses a later yes for the next photos', async () => {
  vi.useFakeTimers();
  const stored = new Map<string, unknown>();
  const storage = {
    save: async (key: string, value: unknown) => void stored.set(key, value),
    retrieve: async (key: string) => stored.get(key) ?? null,
  };
  TestBed.configureTestingModule({ providers: [{ provide: VeskStorage, useValue: storage }] });
  const provider = TestBed.inject(LocationProvider);

  device.checkPermissions.mockResolvedValue({ location: 'prompt' });
  let answer = (_position: object) => {};
  device.getCurrentPosition.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const found = vi.fn();
  void provider.get().then(found);
  await vi.advanceTimersByTimeAsync(5000);
  expect(found).toHaveBeenCalled();
  await provider.get();
  expect(device.getCurrentPosition).toHaveBeenCalledTimes(1);

  device.checkPermissions.mockResolvedValue({ location: 'granted' });
  device.getCurrentPosition.mockRejectedValue(new Error('No signal'));
  await provider.get();
  const reads = device.getCurrentPosition.mock.calls.length;
  expect(reads).toBeGreaterThan(1);
  // If a reading fails although it is allowed, the failure is kept for a while.
  await provider.get();
  expect(device.getCurrentPosition).toHaveBeenCalledTimes(reads);

  device.checkPermissions.mockResolvedValue({ location: 'prompt' });
  const coords = { latitude: 32.7, longitude: -117.1 };
  answer({ coords });
  await vi.advanceTimersByTimeAsync(0);
  expect(await provider.get()).toEqual(coords);
  vi.useRealTimers();
});
