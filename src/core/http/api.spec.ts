import { api } from './api';

describe('api', () => {
  it.each([
    [api`jobs/${'5/cancel?x=1#y'}/notes`, 'jobs/5%2Fcancel%3Fx%3D1%23y/notes'],
    [api`metadata?keys[]=${['a&b', 'c']}`, 'metadata?keys[]=a%26b,c'],
    [api`jobs?${{ page: 0, until: null, ids: [], text: 'a b' }}`, 'jobs?page=0&text=a%20b'],
    [api`jobs?${{ 'filters[period[start]]': '[a]' }}`, 'jobs?filters[period[start]]=%5Ba%5D'],
    [api`jobs?${{ until: undefined }}`, 'jobs'],
  ])('builds %s', (address, expected) => expect(address).toBe(expected));

  it('refuses a value that would lead to another address', () => {
    expect(() => api`jobs/${'..'}/notes`).toThrow();
    expect(api`jobs?text=${'..'}`).toBe('jobs?text=..');
  });
});
