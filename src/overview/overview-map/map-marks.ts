import { textOf } from './mark-text';
import { placeLabels, type Side } from './place-labels';
import type { Position } from './placed-property';
import type { MapMark } from './property-groups';
import { textWidth } from './text-width';

export interface ShownMark extends MapMark {
  text: string;
  isSelected: boolean;
  /** On which side of the place the text stands; without room for it there is only a dot. */
  side?: Side;
  /** In px, with the text. */
  width: number;
}

export const MARK_HEIGHT = 34;
/** The width of a mark without its text. */
const FRAME = 37;
const MAX_TEXT = 150;
const FONT = '600 13px "Inter Variable"';

/** Finds room for the marks' texts, the larger groups first. If a property is selected, only its mark gets room. */
export function showMarks(
  marks: readonly MapMark[],
  selectedId: number | null,
  project: (position: Position) => { x: number; y: number },
  screen: { left: number; right: number },
  before: readonly ShownMark[] = [],
): ShownMark[] {
  const shown = marks.map((mark): ShownMark => {
    const text = textOf(mark);
    const width = FRAME + Math.min(MAX_TEXT, textWidth(text, FONT));
    return { ...mark, text, isSelected: mark.properties.some(({ id }) => id === selectedId), width };
  });
  const labelled = selectedId === null ? bySize(shown) : shown.filter(({ isSelected }) => isSelected);
  const sides = placeLabels(
    labelled.map(({ key, at, width }) => {
      const { x, y } = project(at);
      return { key, x, y, width, height: MARK_HEIGHT };
    }),
    screen,
    new Map(before.map(({ key, side }) => [key, side])),
  );
  return shown.map((mark) => ({ ...mark, side: sides.get(mark.key) }));
}

export function bySize(marks: readonly ShownMark[]): ShownMark[] {
  return [...marks].sort((a, b) => b.properties.length - a.properties.length);
}
