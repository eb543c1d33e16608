import { httpsAddress, pageOnSite } from './outside-addresses';

describe('addresses that come from others', () => {
  it.each([
    ['https://example.com/pros/1', 'https://example.com/pros/1'],
    ['http://example.com/pros/1', null],
    ['javascript:alert(1)', null],
    ['/pros/1', null],
    [undefined, null],
  ])('%s opens %s', (address, opened) => expect(httpsAddress(address)).toBe(opened));

  it.each([
    ['https://vesk.example', 'p/gus', 'https://vesk.example/p/gus'],
    ['https://vesk.example/', '//evil.example', 'https://vesk.example/evil.example'],
    ['https://vesk.example', '@evil.example', 'https://vesk.example/@evil.example'],
    ['https://vesk.example/pros', '../admin', null],
    ['https://vesk.example', null, null],
    ['', 'evil.example', null],
  ])('on "%s" the path %s is %s', (site, path, page) => expect(pageOnSite(site, path)).toBe(page));
});
