const HUES = [
  ['Green', '#C6F1DC', '#72CB9B', '#41825D'],
  ['Yellow', '#F5E7A8', '#EFCE60', '#8E7023'],
  ['Orange', '#F9DFCB', '#F1A76E', '#B45821'],
  ['Red', '#F8D7D3', '#E7796D', '#B94335'],
  ['Purple', '#DED8FA', '#9C90E9', '#6B5EC0'],
  ['Blue', '#D0DFFC', '#679BF8', '#2C64DC'],
  ['Teal', '#CEECF9', '#81C1DD', '#3F7B98'],
  ['Lime', '#D9F0AF', '#9FC65B', '#637E33'],
  ['Pink', '#F6D2EA', '#D87AB8', '#A24D84'],
  ['Gray', '#DDDFE3', '#8790A0', '#646F84'],
] as const;

export const PALETTE_COLUMNS = 5;

/** The colours of properties, row by row: the first five hues light, medium and dark, then the others. */
export const COLOR_PALETTE = [0, PALETTE_COLUMNS].flatMap((start) =>
  [1, 2, 3].flatMap((shade) =>
    HUES.slice(start, start + PALETTE_COLUMNS).map((hue) => ({
      hue: hue[0],
      shade,
      color: hue[shade] as string,
    })),
  ),
);
