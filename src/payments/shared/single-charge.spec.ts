import { EnvironmentInjector, createEnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { AccountBillingService } from './account-billing-service';
import { SingleCharge } from './single-charge';

it('charges once for each thing that is paid, even if neither an answer nor the list arrived', async () => {
  const arrived: { id: number; amount: number }[] = [];
  let isOnline = true;
  const fetch = () => (isOnline ? Promise.resolve([...arrived]) : Promise.reject(new Error('offline')));
  const billing = { provide: AccountBillingService, useValue: { customerCharges: { fetch } } };
  const openWindow = () => TestBed.resetTestingModule().configureTestingModule({ providers: [billing] });
  openWindow();
  const payOn = async (
    page: string,
    failing?: 'request' | 'answer',
    values = new PageParams(),
    amount = 5000,
  ) => {
    const params = { provide: PageParams, useValue: values };
    const injector = createEnvironmentInjector([params], TestBed.inject(EnvironmentInjector));
    const charge = runInInjectionContext(injector, () => new SingleCharge(() => ({ name: page })));
    const paying = charge.send(amount, async () => {
      const made = { id: arrived.length, amount };
      if (failing !== 'request') arrived.push(made);
      isOnline = !failing;
      if (failing) throw new Error('offline');
      return made;
    });
    await (failing ? expect(paying).rejects.toThrow() : paying);
    isOnline = true;
    return arrived.length;
  };

  expect(await payOn('cabin', 'answer')).toBe(1);
  expect(await payOn('loft')).toBe(2);
  expect(await payOn('cabin')).toBe(2);
  // A charge that never arrived is not confused with a payment made elsewhere.
  expect(await payOn('cabin', 'request')).toBe(2);
  expect(await payOn('loft')).toBe(3);
  expect(await payOn('cabin')).toBe(4);
  // A payment in another window, or before a reload, is not taken for the missing charge.
  const kept = new PageParams();
  expect(await payOn('cabin', 'request', kept)).toBe(4);
  openWindow();
  expect(await payOn('loft')).toBe(5);
  openWindow();
  expect(await payOn('cabin', undefined, kept)).toBe(6);
  // People who come back in a new window don't pay again.
  expect(await payOn('cabin', 'answer')).toBe(7);
  openWindow();
  expect(await payOn('cabin')).toBe(7);
  // Another sum paid in between makes no difference.
  expect(await payOn('cabin', 'answer')).toBe(8);
  expect(await payOn('cabin', undefined, undefined, 2000)).toBe(9);
  expect(await payOn('cabin')).toBe(9);
  // On the same page, another sum is only charged at the second press.
  const open = new PageParams();
  expect(await payOn('cabin', 'answer', open, 55600)).toBe(10);
  await expect(payOn('cabin', undefined, open, 4000)).rejects.toThrow('Your earlier $556 went through.');
  expect(arrived).toHaveLength(10);
  expect(await payOn('cabin', undefined, open, 4000)).toBe(11);

  // If the device is full, the person is told, and can pay.
  const alert = vi.spyOn(TestBed.inject(UtilService), 'showAlert').mockResolvedValue('cancel');
  const write = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  expect(await payOn('cabin').finally(() => write.mockRestore())).toBe(12);
  expect(alert).toHaveBeenCalled();
});
