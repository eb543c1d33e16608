import type { Options } from 'canvas-confetti';

/** One burst over everything. `origin` is in fractions of the window. Nothing moves where the device asks for that. */
export async function throwConfetti(burst: Options): Promise<void> {
  const { default: confetti } = await import('canvas-confetti');
  await confetti({ zIndex: 9999, disableForReducedMotion: true, ...burst });
}
