import { EnvironmentInjector, createEnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PageParams } from '~/core/navigation/page-params';
import { SingleCharge } from './single-charge';

it('is made once for each thing that is paid, also where neither an answer nor the list came', async () => {
  const arrived: { id: number; amount: number }[] = [];
  let isOnline = true;
  const read = () => (isOnline ? Promise.resolve([...arrived]) : Promise.reject(new Error('offline')));
  const payOn = (page: string, isAnswered = true) => {
    const values = { provide: PageParams, useValue: new PageParams() };
    const injector = createEnvironmentInjector([values], TestBed.inject(EnvironmentInjector));
    const charge = runInInjectionContext(injector, () => new SingleCharge(() => ({ name: page, read })));
    return charge.send(5000, async () => {
      arrived.push({ id: arrived.length, amount: 5000 });
      isOnline = isAnswered;
      if (!isAnswered) throw new Error('offline');
    });
  };

  await expect(payOn('cabin', false)).rejects.toThrow();
  isOnline = true;
  await payOn('loft');
  expect(arrived).toHaveLength(2);
  await payOn('cabin');
  expect(arrived).toHaveLength(2);
});
