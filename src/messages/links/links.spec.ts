import { TestBed } from '@angular/core/testing';
import { ApiError } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import { linkifyText } from '~/ui-kit/elements/text/linkify-text';
import { extractPaymentLinkUuid } from '../shared/links/action-links';
import { ADD_PAYMENT_METHOD, type SharedLink } from '../shared/links/shared-link';
import { SharedLinkService } from '../shared/links/shared-link-service';
import { enrichLinks } from './enrich-links';

const OWN = location.origin;
const link = (action_type: string, expired: boolean, first_name = ''): SharedLink => ({
  shared_link_data: { action_type, expired, customer: { first_name } },
});
const cache = new Map([
  ['a1', link(ADD_PAYMENT_METHOD, false)],
  ['a2', link(ADD_PAYMENT_METHOD, true, '<b>Ann')],
  ['a3', link('sign_contract', false)],
]);

it.each([
  [`${OWN}/my-pro/7/claim-job/9`, 'button', 'View Pro', null],
  [`${OWN}/claim-job/9`, 'button', 'View Job', null],
  [`${OWN}/my-pro/abc`, 'link', null, null],
  [`${OWN}/shared-link/ABC`, 'link', null, null],
  [`${OWN}/shared-link/a0`, 'nothing', '', 'a0'],
  [`${OWN}/shared-link/a1`, 'nothing', '', 'a1'],
  [`${OWN}/shared-link/a2`, 'note', 'Add Payment Method for <b>Ann (Expired)', null],
  [`${OWN}/shared-link/a3`, 'button', 'Sign Contract', null],
  ['https://evil.test/my-pro/7', 'link', null, null],
  [`https://evil.test/${location.host}/shared-link/a1`, 'link', null, null],
  [`${OWN}@evil.test/shared-link/a1`, 'link', null, null],
])('%s is shown as a %s', (address, kind, label, formFor) => {
  const shown = Object.assign(document.createElement('div'), {
    innerHTML: enrichLinks(linkifyText(address), cache),
  });
  const kinds = { button: 'a.action-link', link: 'a', note: '.action-link-inactive' };
  expect(Object.entries(kinds).find(([, selector]) => shown.querySelector(selector))?.[0] ?? 'nothing').toBe(
    kind,
  );
  expect(shown.textContent).toBe(label ?? address);
  expect(extractPaymentLinkUuid(`Please see ${address}.`, cache)).toBe(formFor);
});

it('asks for a shared link once at a time, again after a failure, and never again for an unknown link', async () => {
  const get = vi
    .fn()
    .mockRejectedValueOnce(new ApiError('', 500, 500, {}))
    .mockRejectedValueOnce(new ApiError('', 404, 404, {}));
  TestBed.configureTestingModule({ providers: [{ provide: HttpClientService, useValue: { get } }] });
  const links = TestBed.inject(SharedLinkService);
  for (let round = 0; round < 3; round++) {
    links.fetchAndCache('a9');
    links.fetchAndCache('a9');
    await new Promise((resolve) => setTimeout(resolve));
  }
  expect(get).toHaveBeenCalledTimes(2);
  expect(enrichLinks(linkifyText(`${OWN}/shared-link/a9`), links.cacheSignal())).toContain(
    'Not Found (Expired)',
  );
});
