import { TranslationService } from '~/core/translation/translation-service';

// The tests' browser lays nothing out, so there is no size to observe.
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};
// Nor has it a colour scheme to ask for.
if (typeof window.matchMedia !== 'function') {
  Object.assign(window, {
    matchMedia: (media: string) =>
      Object.assign(new EventTarget(), {
        media,
        matches: false,
        // The toolkit's overlays still use the old names.
        addListener: () => undefined,
        removeListener: () => undefined,
      }),
  });
}

// A busy machine needs more than the second that Vitest waits by default.
const { waitUntil } = vi;
vi.waitUntil = (condition, options) =>
  waitUntil(condition, typeof options === 'number' ? options : { timeout: 10_000, ...options });
vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000 });

// The files that one worker runs share its globals and the language.
afterAll(async () => {
  vi.waitUntil = waitUntil;
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
  sessionStorage.clear();
  await new TranslationService().notifyLanguageChange();
});
