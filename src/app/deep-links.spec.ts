import { deepLinkTarget } from './deep-links';

it.each([
  ['https://app.example/jobs/5?x=1', 'jobs/5?x=1'],
  ['https://app.example/#/jobs/5', 'jobs/5'],
  ['https://app.example/', 'login'],
  ['https://app.example', 'login'],
  ['https://app.example/?integrationType=a%2Fb&code=1%2B2%263', 'authorization/a%2Fb?code=1%2B2%263'],
  [
    'https://app.example/?integrationType=remotelock&state=s&code=c',
    'authorization/remotelock?state=s&code=c',
  ],
  ['app://authorization/hospitable?code=c&state=s', 'authorization/hospitable?code=c&state=s'],
  ['no address', null],
])('opens %s as %s', (link, path) => {
  expect(deepLinkTarget(link)).toBe(path);
});
