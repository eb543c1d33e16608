import { TranslationService } from '~/core/translation/translation-service';

// The tests' browser lays nothing out, so no element ever changes its size.
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};
// The tests' browser knows no colour scheme.
if (typeof window.matchMedia !== 'function') {
  Object.assign(window, {
    matchMedia: (media: string) =>
      Object.assign(new EventTarget(), {
        media,
        matches: false,
        // The toolkit's overlays still use these old names.
        addListener: () => undefined,
        removeListener: () => undefined,
      }),
  });
}

// On a busy machine, tests need more than the one second that Vitest waits by default.
const { waitUntil } = vi;
vi.waitUntil = (condition, options) =>
  waitUntil(condition, typeof options === 'number' ? options : { timeout: 10_000, ...options });
vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000 });

// Test files that run in the same worker share globals and the language.
afterAll(async () => {
  vi.waitUntil = waitUntil;
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
  sessionStorage.clear();
  await new TranslationService().notifyLanguageChange();
});
