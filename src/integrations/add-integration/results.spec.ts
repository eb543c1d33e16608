import type { Address } from '~/models/address';
import { stepAfterSync } from './results';

const home = (isOn: boolean | null) =>
  ({
    address_automatic_booking_setting: isOn === null ? null : { automatic_booking_enabled: isOn },
  }) as Address;

describe('after a rental system is connected', () => {
  it.each<[string, (boolean | null)[], boolean]>([
    ['nobody who does not use auto-schedule', [null, null, false], false],
    ['whoever uses it at some properties', [true, null], true],
    ['whoever has switched it off at one', [false, true], true],
    ['nobody who uses it everywhere', [true, true], false],
  ])('%s is led on to auto-schedule', (_who, settings, isLed) =>
    expect(!!stepAfterSync(settings.map(home))).toBe(isLed),
  );
});
