import { afterNextRender, DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Readers who are this close to the end, in px, stay at the end. */
const AT_END = 20;

/**
 * Keeps the reader's place in an area that scrolls around one child, which grows at both ends. A reader at the end
 * stays there. Any other reader keeps the same `data-entry` in place, also while pictures above it load. Not every
 * browser does that by itself.
 */
@Directive({
  selector: '[appReadingPlace]',
  host: { style: 'overflow-anchor: none', '(scroll)': 'settle()' },
})
export class ReadingPlaceDirective {
  private readonly area = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Emits when the area has been scrolled or resized. */
  readonly moved = output<HTMLElement>();

  private top = 0;
  private end = 0;
  private anchor?: { entry: HTMLElement; top: number };
  private wasAway = false;

  constructor() {
    const sizes = new ResizeObserver(() => this.settle());
    afterNextRender(() => [this.area, ...this.area.children].forEach((element) => sizes.observe(element)));
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
  }

  toEnd(): void {
    this.area.scrollTop = this.area.scrollHeight;
    this.settle();
  }

  protected settle(): void {
    const { area, anchor } = this;
    // Notes that the page is out of the document, where the browser forgets how far it was scrolled.
    if (!area.clientHeight) {
      this.wasAway = true;
      return;
    }
    const top = this.wasAway ? this.top : area.scrollTop;
    const end = area.scrollHeight - area.clientHeight;
    if (end !== this.end || this.wasAway) {
      const readsAlong = top >= Math.min(end, this.end) - AT_END;
      const place =
        anchor?.entry.isConnected && !readsAlong ? top + anchor.entry.offsetTop - anchor.top : end;
      if (place !== area.scrollTop) area.scrollTop = place;
    }

    this.wasAway = false;
    this.top = area.scrollTop;
    this.end = end;
    const entries = [...area.querySelectorAll<HTMLElement>('[data-entry]')];
    const entry = entries.find(({ offsetTop }) => offsetTop >= this.top) ?? entries.at(-1);
    this.anchor = entry && { entry, top: entry.offsetTop };
    this.moved.emit(area);
  }
}
