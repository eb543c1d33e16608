import { TestBed } from '@angular/core/testing';
import { WindowService } from './window-service';

it('follows the width of the window once a resize has ended', () => {
  vi.useFakeTimers();
  const resize = (width: number) => {
    window.innerWidth = width;
    window.dispatchEvent(new Event('resize'));
  };
  window.innerWidth = 710;
  const service = TestBed.inject(WindowService);
  expect(service.isDesktopRes).toBe(false);
  resize(900);
  vi.advanceTimersByTime(200);
  resize(711);
  vi.advanceTimersByTime(299);
  expect([service.windowSize, service.isDesktopRes]).toEqual([710, false]);
  vi.advanceTimersByTime(1);
  expect([service.windowSize, service.isDesktopRes]).toEqual([711, true]);
  vi.useRealTimers();
});
