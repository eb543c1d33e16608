// Styles for strokes: the package leaves them to the page, whose styles have no effect inside a picture.
const STROKES =
  '<style>.ionicon{stroke:black}.ionicon-fill-none{fill:none}.ionicon-stroke-width{stroke-width:32px}</style>';

/** An icon of the package "ionicons" as the address of a picture. */
export function glyphDrawing(glyph: string): string {
  return glyph.replace(/<svg[^>]*>/, `$&${STROKES}`);
}
