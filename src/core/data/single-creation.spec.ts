import { TestBed } from '@angular/core/testing';
import { PageParams } from '../navigation/page-params';
import { SingleCreation } from './single-creation';

it('finds the record of an unanswered creation, even if another creation got no answer since', async () => {
  TestBed.configureTestingModule({ providers: [{ provide: PageParams, useValue: new PageParams() }] });
  const made: { id: number; name: string }[] = [];
  let isOnline = true;
  const fetch = () => (isOnline ? Promise.resolve([...made]) : Promise.reject(new Error('offline')));
  const creation = TestBed.runInInjectionContext(
    () => new SingleCreation({ key: ['teams'], fetch, age: 0 }, ({ name }) => [name]),
  );
  const add = (name: string, isLost: boolean) =>
    creation.save([name], {
      create: async () => {
        made.push({ id: made.length, name });
        isOnline = !isLost;
        if (isLost) throw new Error('offline');
      },
    });

  for (const name of ['Coast', 'Hills']) {
    await expect(add(name, true)).rejects.toThrow('offline');
    isOnline = true;
  }
  for (const name of ['Coast', 'Hills']) await add(name, false);
  expect(made.map(({ name }) => name)).toEqual(['Coast', 'Hills']);
  await add('Coast', false);
  expect(made).toHaveLength(3);
});
