/** Stands in tables for the colour of a property that was given none; `vesk-tag` shows it in grey. */
export const NO_COLOR = '#1E2125';

/**
 * The colour when it is "#rrggbb" or "#rgb", else null. A stored colour goes through this before it becomes a style,
 * where any other text could load a picture from anywhere.
 */
export function hexColor(color: string | null | undefined): string | null {
  return color && /^#([\da-f]{3}|[\da-f]{6})$/i.test(color) ? color : null;
}
