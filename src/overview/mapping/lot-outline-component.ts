import { Component, type ElementRef, input, output, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import type { Point } from './address-map-request';

/** How long a finger rests to finish the outline, in ms; the same number stands in the styles. */
const HOLD = 600;
/** Presses that lie closer together on the screen mean the same corner, in px. */
const SAME_PLACE = { mouse: 5, finger: 12 };

/**
 * A picture on which polygons are drawn: a drag makes the first line, each press a further corner, and a double click
 * or a held finger the last one. Points are pixels of the picture itself, at any shown size.
 */
@Component({
  selector: 'app-lot-outline',
  imports: [ButtonComponent, ErrorMessageComponent, TranslatePipe],
  template: `
    @if (hasFailed()) {
      <div class="fields">
        <vesk-error-message text="The satellite image could not be loaded." />
        <vesk-button class="secondary full-width" text="Try Again" (click)="hasFailed.set(false)" />
      </div>
    } @else {
      <img
        #picture
        id="map"
        [src]="src()"
        [alt]="'Satellite image' | translate"
        (load)="measure()"
        (error)="hasFailed.set(true)"
      />
    }
    @if (size(); as size) {
      <svg
        role="application"
        preserveAspectRatio="none"
        [class.resting]="isResting()"
        [attr.aria-label]="'Select Your Lot' | translate"
        [attr.viewBox]="'0 0 ' + size.join(' ')"
        (pointerdown)="press($event)"
        (pointermove)="move($event)"
        (pointerup)="release($event)"
        (pointercancel)="letGo()"
        (dblclick)="finish()"
        (contextmenu)="$event.preventDefault()"
      >
        @for (polygon of [outline(), draft()]; track $index) {
          <polygon [attr.points]="polygon.concat($last && polygon.length ? [pointer()] : []).join(' ')" />
          @for (corner of polygon; track $index) {
            <circle [attr.cx]="corner[0]" [attr.cy]="corner[1]" [attr.r]="size[0] / 80" />
          }
        }
      </svg>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      user-select: none;
      -webkit-touch-callout: none;
    }
    img {
      display: block;
      width: 100%;
      aspect-ratio: auto 1;
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-raised);
    }
    svg {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      cursor: crosshair;
      touch-action: none;
    }
    // The same colours in both looks: the lines lie on a photo.
    polygon,
    circle {
      fill: #41cab7;
      stroke: #fff;
      stroke-width: 2px;
      stroke-linejoin: round;
      vector-effect: non-scaling-stroke;
      pointer-events: none;
    }
    polygon {
      fill-opacity: 0.3;
    }
    // Shows that the finger has rested long enough.
    .resting polygon:last-of-type {
      fill-opacity: 0.65;
      transition: fill-opacity 0s 600ms;
    }
  `,
})
export class LotOutlineComponent {
  readonly src = input.required<string>();
  /** The finished polygon that is shown. */
  readonly outline = input.required<Point[]>();
  readonly drawn = output<Point[]>();

  private readonly picture = viewChild.required<ElementRef<HTMLImageElement>>('picture');
  protected readonly hasFailed = signal(false);
  protected readonly size = signal<Point | null>(null);
  protected readonly draft = signal<Point[]>([]);
  protected readonly pointer = signal<Point>([0, 0]);
  /** Whether a finger still rests where it came down, on what may be the last corner. */
  protected readonly isResting = signal(false);
  private pressed?: PointerEvent;

  protected measure(): void {
    const { naturalWidth, naturalHeight } = this.picture().nativeElement;
    this.size.set([naturalWidth, naturalHeight]);
  }

  protected press(event: PointerEvent): void {
    if (!event.isPrimary || event.button !== 0) return;
    (event.currentTarget as Element).setPointerCapture(event.pointerId);
    this.pressed = event;
    this.pointer.set(this.pointOf(event));
    if (this.draft().length) this.isResting.set(event.pointerType !== 'mouse');
    else this.addCorner(event);
  }

  protected move(event: PointerEvent): void {
    if (!event.isPrimary) return;
    this.pointer.set(this.pointOf(event));
    if (this.pressed && !this.isAt(event, this.pointOf(this.pressed))) this.isResting.set(false);
  }

  protected release(event: PointerEvent): void {
    if (event.pointerId !== this.pressed?.pointerId) return;
    this.addCorner(event);
    // Compares the events' times: on a busy device, a timer may run out before the end of a short tap is reported.
    if (this.isResting() && event.timeStamp - this.pressed.timeStamp >= HOLD) this.finish();
    else this.letGo();
  }

  protected letGo(): void {
    this.isResting.set(false);
    this.pressed = undefined;
  }

  protected finish(): void {
    const corners = this.draft();
    this.letGo();
    this.draft.set([]);
    if (corners.length > 1) this.drawn.emit(corners);
  }

  private addCorner(event: PointerEvent): void {
    if (this.draft().some((corner) => this.isAt(event, corner))) return;
    this.draft.update((corners) => [...corners, this.pointOf(event)]);
  }

  private isAt(event: PointerEvent, [x, y]: Point): boolean {
    const { clientWidth, naturalWidth } = this.picture().nativeElement;
    const [eventX, eventY] = this.pointOf(event);
    const distance = (Math.hypot(eventX - x, eventY - y) * clientWidth) / naturalWidth;
    return distance < SAME_PLACE[event.pointerType === 'mouse' ? 'mouse' : 'finger'];
  }

  /** The pointer's place in the picture, or the nearest point of its edge. */
  private pointOf({ clientX, clientY }: PointerEvent): Point {
    const picture = this.picture().nativeElement;
    const { left, top, width, height } = picture.getBoundingClientRect();
    const within = (share: number, pixels: number) => Math.min(pixels - 1, Math.max(0, share * pixels));
    return [
      within((clientX - left) / width, picture.naturalWidth),
      within((clientY - top) / height, picture.naturalHeight),
    ];
  }
}
