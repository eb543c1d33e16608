/** Every 16th pixel, of four bytes each. */
const STEP = 16 * 4;

/** How much two RGBA pictures of one size differ, from 0 to 1. */
export function frameDifference(before: Uint8ClampedArray, after: Uint8ClampedArray): number {
  let sum = 0;
  for (let pixel = 0; pixel < after.length; pixel += STEP) {
    for (let index = pixel; index < pixel + 3; index++) sum += Math.abs(after[index]! - before[index]!);
  }
  return sum / (Math.ceil(after.length / STEP) * 3 * 255);
}
