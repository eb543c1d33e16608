import type { Options } from 'canvas-confetti';

/**
 * Throws confetti over everything, once. `origin` is in fractions of the window. Does nothing if the device asks for
 * less motion.
 */
export async function throwConfetti(burst: Options): Promise<void> {
  const { default: confetti } = await import('canvas-confetti');
  await confetti({ zIndex: 9999, disableForReducedMotion: true, ...burst });
}
