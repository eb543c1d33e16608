import type { Options } from 'canvas-confetti';

/** A burst over everything. `origin` is in fractions of the window. Does nothing if the device wants less motion. */
export async function throwConfetti(burst: Options): Promise<void> {
  const { default: confetti } = await import('canvas-confetti');
  await confetti({ zIndex: 9999, disableForReducedMotion: true, ...burst });
}
