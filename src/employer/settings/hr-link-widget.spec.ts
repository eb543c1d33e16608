import { TestBed } from '@angular/core/testing';
import { environment } from '~/core/environment/environment';
import { HrLinkWidget } from './hr-link-widget';

const scripts = () => [...document.querySelectorAll('script[src*="hr.example"]')];

function open(merge_link_script_url: string, onSuccess = vi.fn()) {
  Object.assign(environment, { merge_link_script_url });
  return TestBed.inject(HrLinkWidget).open('link-token', onSuccess);
}

afterEach(() => Object.assign(environment, { merge_link_script_url: '' }));

it('runs no script that does not come by https', async () => {
  await expect(open('http://hr.example/link.js')).rejects.toThrow('could not be opened');
  expect(scripts()).toEqual([]);
});

it("asks for the vendor's script again after a failure, and hands on its public token", async () => {
  const failing = open('https://hr.example/link.js');
  scripts()[0]?.dispatchEvent(new Event('error'));
  await expect(failing).rejects.toThrow('could not be opened');

  const onSuccess = vi.fn();
  const opening = open('https://hr.example/link.js', onSuccess);
  let finish: () => void;
  vi.stubGlobal('MergeLink', {
    initialize: (options: { linkToken: string; onSuccess: (token: string) => void }) =>
      (finish = () => options.onSuccess(`public for ${options.linkToken}`)),
    openLink: () => finish(),
  });
  scripts()[0]?.dispatchEvent(new Event('load'));
  await opening;
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith('public for link-token');
});
