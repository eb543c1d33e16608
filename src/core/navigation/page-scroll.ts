/**
 * Notes how far everything inside was scrolled, and returns what puts it back:
 * browsers forget it when elements leave the document.
 */
export function rememberScroll(frame: Element): () => void {
  const scrolled = [frame, ...frame.querySelectorAll('*')]
    .filter((element) => element.scrollTop || element.scrollLeft)
    .map((element) => ({ element, top: element.scrollTop, left: element.scrollLeft }));
  return () => {
    for (const { element, top, left } of scrolled) element.scrollTo({ top, left, behavior: 'instant' });
  };
}

/** How far the page in this frame is scrolled as a whole. */
export function scrollTopOf(frame: Element): number {
  return scrollerOf(frame).scrollTop;
}

/** How far it is scrolled sideways, as a wide grid is. */
export function scrollLeftOf(frame: Element): number {
  return scrollerOf(frame).scrollLeft;
}

/** Scrolls a page that was made anew to where it stood. What it shows may come a moment later. */
export function restoreScrollTop(frame: Element, top: number): void {
  restore(frame, 'scrollTop', top);
}

export function restoreScrollLeft(frame: Element, left: number): void {
  restore(frame, 'scrollLeft', left);
}

function restore(frame: Element, axis: 'scrollTop' | 'scrollLeft', place: number): void {
  const end = performance.now() + 2000;
  let reached = 0;
  const scroll = () => {
    const scroller = scrollerOf(frame);
    // From the first turn of the wheel on, the person decides.
    if (scroller[axis] !== reached) return;
    scroller[axis] = place;
    reached = scroller[axis];
    if (reached < place - 1 && performance.now() < end) requestAnimationFrame(scroll);
  };
  if (place) requestAnimationFrame(scroll);
}

/** The page's scroll wrapper; a page without one is scrolled by its frame. */
function scrollerOf(frame: Element): Element {
  return frame.querySelector('.page-scroller') ?? frame;
}
