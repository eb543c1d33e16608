import { oldVersion } from './old-version';

const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko)';
const PHONE = 'AppleWebKit/605.1.15 (KHTML, like Gecko)';

it.each([
  [`${MAC} Version/15.6.1 Safari/605.1.15`, 'Safari 15.6.1'],
  [`${MAC} Version/16.0 Safari/605.1.15`, null],
  [`${MAC} Chrome/140.0.0.0 Safari/537.36`, null],
  [
    `Mozilla/5.0 (iPhone; CPU iPhone OS 15_6_1 like Mac OS X) ${PHONE} CriOS/120.0 Mobile/15E148 Safari/604.1`,
    'iOS 15.6.1',
  ],
  [
    `Mozilla/5.0 (iPhone; CPU iPhone OS 17_2 like Mac OS X) ${PHONE} Version/17.2 Mobile/15E148 Safari/604.1`,
    null,
  ],
])('finds in %s: %s', (userAgent, version) => {
  expect(oldVersion(userAgent)).toBe(version);
});
