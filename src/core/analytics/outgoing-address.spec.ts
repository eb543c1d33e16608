import { outgoingAddress, outgoingRecord } from './outgoing-address';

describe('outgoingAddress', () => {
  it.each([
    ['https://app.example/login/abc123?next=/jobs', 'https://app.example/login/:token?next=/jobs'],
    ['password-recovery/abc123', 'password-recovery/:token'],
    ['https://app.example/#/login/abc123', 'https://app.example/#/login/:token'],
    ['/authorization/calendar?state=1&code=abc%2F1', '/authorization/calendar?state=1&code=:code'],
    [
      'GET /api/v1/customer/sse?access_token=abc&x=1',
      'GET /api/v1/customer/sse?access_token=:access_token&x=1',
    ],
    [
      "Cannot match any routes. URL Segment: 'login/abc123'",
      "Cannot match any routes. URL Segment: 'login/:token'",
    ],
    ['/past-shared-job/0b8f6c1e-52d4-4f0a-9c3b-7e1d2a4f6b80?x=1', '/past-shared-job/:uuid?x=1'],
    ['/login', '/login'],
    ['/jobs/5?zipcode=90210', '/jobs/5?zipcode=90210'],
  ])('turns %s into %s', (address, expected) => expect(outgoingAddress(address)).toBe(expected));

  it('replaces secrets in every text and field name within a record', () => {
    const event = { seen: ['/login/abc'], at: new Date(0), pages: { '/login/abc': 1 } };
    expect(outgoingRecord(event)).toEqual({
      seen: ['/login/:token'],
      at: new Date(0),
      pages: { '/login/:token': 1 },
    });
  });
});
