/** The colour in tables for properties without a colour. `vesk-tag` shows it in grey. */
export const NO_COLOR = '#1E2125';

/**
 * The colour if it is "#rrggbb" or "#rgb", or else null. Check stored colours with this before using them as a style,
 * where any other text could load a picture from anywhere.
 */
export function hexColor(color: string | null | undefined): string | null {
  return color && /^#([\da-f]{3}|[\da-f]{6})$/i.test(color) ? color : null;
}
