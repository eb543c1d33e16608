let context: CanvasRenderingContext2D | null | undefined;
const widths = new Map<string, number>();

/** How wide a text gets, in px, without laying out the page. `font` as in CSS. */
export function textWidth(text: string, font: string): number {
  const key = `${font} ${text}`;
  let width = widths.get(key);
  if (width === undefined) {
    context ??= document.createElement('canvas').getContext('2d');
    if (!context) return 0;
    context.font = font;
    width = context.measureText(text).width;
    widths.set(key, width);
  }
  return width;
}
