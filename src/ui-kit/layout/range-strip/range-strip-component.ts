import {
  afterNextRender,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { type CellRange, nextRange } from './next-range';

export interface RangeCell {
  key: string;
  lines: string[];
}

/** A strip of cells that moves sideways, in which a range is chosen. The date and the time scroller are built on it. */
@Component({
  selector: 'vesk-range-strip',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './range-strip-component.html',
  styleUrl: './range-strip-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class RangeStripComponent {
  readonly label = input.required<string>();
  readonly icon = input.required<string>();
  readonly cells = input.required<RangeCell[]>();
  readonly start = input<string | null>(null);
  readonly end = input<string | null>(null);
  readonly rangeChanged = output<CellRange>();

  protected readonly range = linkedSignal<CellRange>(() => ({ start: this.start(), end: this.end() }));
  protected readonly canScrollLeft = signal(false);
  protected readonly canScrollRight = signal(true);
  /** The cell that the Tab key reaches. From there, the arrow keys go on. */
  protected readonly tabStop = signal(0);

  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  constructor() {
    const observer = new ResizeObserver(() => this.updateArrows());
    afterNextRender(() => observer.observe(this.track().nativeElement));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  protected isInRange(key: string): boolean {
    const { start, end } = this.range();
    return start !== null && key >= start && key <= (end ?? start);
  }

  protected select(key: string, index: number): void {
    this.tabStop.set(index);
    this.range.update((range) => nextRange(range, key));
    this.rangeChanged.emit(this.range());
  }

  protected moveFocus(by: 1 | -1, event: Event): void {
    event.preventDefault();
    const index = Math.min(Math.max(this.tabStop() + by, 0), this.cells().length - 1);
    this.tabStop.set(index);
    (this.track().nativeElement.children[index] as HTMLElement | undefined)?.focus();
  }

  protected scroll(by: 1 | -1): void {
    const track = this.track().nativeElement;
    track.scrollBy({ left: by * track.clientWidth });
  }

  protected updateArrows(): void {
    const { scrollLeft, scrollWidth, clientWidth } = this.track().nativeElement;
    this.canScrollLeft.set(scrollLeft > 10);
    this.canScrollRight.set(scrollLeft < scrollWidth - clientWidth - 10);
  }
}
