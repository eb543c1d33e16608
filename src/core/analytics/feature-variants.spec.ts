import { TestBed } from '@angular/core/testing';
import { FeatureVariants } from './feature-variants';
import { PosthogService } from './posthog-service';

it('stays with the first variant that a device was given', async () => {
  localStorage.clear();
  const answers = [null, 'dont-show', 'other'];
  const posthog = {
    waitForIdentification: vi.fn(),
    waitForFlags: vi.fn(),
    getFeatureFlag: () => answers.shift(),
  };
  TestBed.configureTestingModule({ providers: [{ provide: PosthogService, useValue: posthog }] });
  const variants = TestBed.inject(FeatureVariants);
  const seen = [];
  for (let visit = 0; visit < 3; visit++) seen.push(await variants.resolve('STAR_RATING_FILTER'));
  expect(seen).toEqual(['control', 'dont-show', 'dont-show']);
});
