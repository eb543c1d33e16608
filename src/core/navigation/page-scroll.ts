/**
 * Notes how far everything inside is scrolled, and returns a function that restores it: browsers forget it when
 * elements leave the document.
 */
export function rememberScroll(frame: Element): () => void {
  const scrolled = scrolledIn(frame).map((element) => ({
    element,
    top: element.scrollTop,
    left: element.scrollLeft,
  }));
  return () => {
    for (const { element, top, left } of scrolled) element.scrollTo({ top, left, behavior: 'instant' });
  };
}

/** How far a page and its parts are scrolled. Each part has a name that it gets again when the page is made anew. */
export type ScrollPlaces = Readonly<Record<string, { top: number; left: number }>>;

export function scrollPlaces(frame: Element): ScrollPlaces {
  return Object.fromEntries(
    scrolledIn(frame).map((element) => [
      nameOf(element, frame),
      { top: element.scrollTop, left: element.scrollLeft },
    ]),
  );
}

/** Scrolls a page that was made anew to where it stood. Its content may come a moment later. */
export function restoreScroll(frame: Element, places: ScrollPlaces): void {
  for (const [name, { top, left }] of Object.entries(places)) {
    restore(frame, name, 'scrollTop', top);
    restore(frame, name, 'scrollLeft', left);
  }
}

function restore(frame: Element, name: string, axis: 'scrollTop' | 'scrollLeft', place: number): void {
  const end = performance.now() + 2000;
  let reached = 0;
  const scroll = () => {
    const element = find(frame, name);
    // Stops once the person scrolls.
    if (element && element[axis] !== reached) return;
    if (element) {
      element[axis] = place;
      reached = element[axis];
    }
    if (reached < place - 1 && performance.now() < end) requestAnimationFrame(scroll);
  };
  if (place) requestAnimationFrame(scroll);
}

function scrolledIn(frame: Element): Element[] {
  return [frame, ...frame.querySelectorAll('*')].filter(
    ({ scrollTop, scrollLeft }) => scrollTop || scrollLeft,
  );
}

/**
 * The name of a part, such as ".page-scroller 0": its kind, and how many of that kind stand before it. The frame itself
 * has no name.
 */
function nameOf(element: Element, frame: Element): string {
  if (element === frame) return '';
  const [firstClass] = element.classList;
  const kind = firstClass ? `.${CSS.escape(firstClass)}` : element.localName;
  return `${kind} ${[...frame.querySelectorAll(kind)].indexOf(element)}`;
}

function find(frame: Element, name: string): Element | undefined {
  const [kind, index] = name.split(' ');
  return kind ? frame.querySelectorAll(kind)[Number(index)] : frame;
}
