import { NgTemplateOutlet } from '@angular/common';
import type { ElementRef } from '@angular/core';
import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  contentChildren,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type { EmblaCarouselType } from 'embla-carousel';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { ImageGalleryDirective } from '../image-viewer/image-gallery-directive';
import { CarrouselDirective } from './carrousel-directive';

/** Photos or other blocks side by side, moved by swipes or by the buttons below them. */
@Component({
  selector: 'vesk-carrousel',
  imports: [ImageComponent, NgTemplateOutlet, TranslatePipe],
  hostDirectives: [ImageGalleryDirective],
  templateUrl: './carrousel-component.html',
  styleUrl: './carrousel-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[style.--slides]': 'slidesPerView()' },
})
export class CarrouselComponent {
  readonly slidesPerView = input(1);
  /** Photos always fill their slide, whatever is given here. */
  readonly scaleImages = input(false, { transform: booleanAttribute });
  /** The index of the first slide in view. */
  readonly slideIndexDidChange = output<number>();

  protected readonly slides = contentChildren(CarrouselDirective);
  protected readonly index = signal(0);
  /** The positions where the slider can stop. */
  protected readonly stops = signal<number[]>([]);

  private readonly viewport = viewChild.required<ElementRef<HTMLElement>>('viewport');
  private starting?: Promise<void>;
  protected slider?: EmblaCarouselType;
  private isDestroyed = false;

  constructor() {
    afterRenderEffect(() => {
      if (this.slides().length > 1) this.starting ??= untracked(() => this.start());
    });
    inject(DestroyRef).onDestroy(() => {
      this.isDestroyed = true;
      this.slider?.destroy();
    });
  }

  getActiveIndex(): number {
    return this.index();
  }

  /** Measures the slides again, after something changed them that the browser doesn't report. */
  updateSlider(): void {
    this.slider?.reInit();
  }

  /** Moves to a slide, even if it has only just been drawn. */
  async slideTo(index: number): Promise<void> {
    if (this.slides().length > 1) await (this.starting ??= this.start());
    this.updateSlider();
    this.slider?.scrollTo(index);
  }

  private async start(): Promise<void> {
    const { default: EmblaCarousel } = await import('embla-carousel');
    if (this.isDestroyed) return;
    const slider = EmblaCarousel(this.viewport().nativeElement, {
      align: 'start',
      breakpoints: { '(prefers-reduced-motion: reduce)': { duration: 0 } },
    });
    this.slider = slider;
    const showStops = () => {
      this.stops.set(slider.scrollSnapList());
      // Reads the index anew: another slide may be in view now.
      this.index.set(slider.selectedScrollSnap());
    };
    slider.on('reInit', showStops);
    slider.on('select', () => {
      this.index.set(slider.selectedScrollSnap());
      this.slideIndexDidChange.emit(this.index());
    });
    showStops();
  }
}
