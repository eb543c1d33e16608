import { proHomepage } from './job-links';

it.each([
  ['pros/ann', 'https://site.example/pros/ann'],
  ['//evil.example/../a b?c#d', 'https://site.example/evil.example/a%20b%3Fc%23d'],
  ['%2e%2e/@evil', 'https://site.example/%252e%252e/%40evil'],
  ['..', null],
  [null, null],
])("a pro's suffix %s stays under the site", (suffix, address) => {
  expect(proHomepage('https://site.example/', suffix)).toBe(address);
});
