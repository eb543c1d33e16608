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

/** Scrolls a page that was made anew to where it stood. What it shows may come a moment later. */
export function restoreScrollTop(frame: Element, top: number): void {
  const end = performance.now() + 2000;
  let reached = 0;
  const scroll = () => {
    const scroller = scrollerOf(frame);
    // From the first turn of the wheel on, the person decides.
    if (scroller.scrollTop !== reached) return;
    scroller.scrollTop = top;
    reached = scroller.scrollTop;
    if (reached < top - 1 && performance.now() < end) requestAnimationFrame(scroll);
  };
  if (top) requestAnimationFrame(scroll);
}

/** The page's scroll wrapper; a page without one is scrolled by its frame. */
function scrollerOf(frame: Element): Element {
  return frame.querySelector('.page-scroller') ?? frame;
}
