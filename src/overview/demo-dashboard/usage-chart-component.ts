import { Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { displayLanguage } from '~/core/translation/translation-service';

/** Per day, from Monday on. */
const ACTIONS = [120, 280, 220, 350, 290, 410, 380];
const GRID = [100, 200, 300, 400];
/** In the units of the drawing. */
const LEFT = 46;
const STEP = 42;
const yOf = (count: number) => 138 - count * 0.28;

const POINTS = ACTIONS.map((count, index) => ({ count, x: LEFT + index * STEP, y: yOf(count) }));

/** A sample week of the agents' actions. */
@Component({
  selector: 'app-usage-chart',
  imports: [TranslatePipe],
  template: `
    <svg
      viewBox="0 0 320 140"
      role="img"
      [attr.aria-label]="'Actions Used' | translate"
      (mouseleave)="pointedAt.set(null)"
    >
      @for (level of grid; track level.count) {
        <line x1="34" x2="312" [attr.y1]="level.y" [attr.y2]="level.y" />
        <text x="26" dy="4" text-anchor="end" [attr.y]="level.y">{{ level.count }}</text>
      }
      <path [attr.d]="curve" />
      @for (point of points; track point.x) {
        <text y="134" text-anchor="middle" [attr.x]="point.x">{{ weekdays()[$index] }}</text>
        <rect
          height="140"
          [attr.x]="point.x - step / 2"
          [attr.width]="step"
          (pointerenter)="pointedAt.set(point)"
        />
      }
      @if (pointedAt(); as point) {
        <circle r="5" [attr.cx]="point.x" [attr.cy]="point.y" />
      }
    </svg>
    @if (pointedAt(); as point) {
      <output>{{ '{count} actions' | translate: { count: point.count } }}</output>
    }
  `,
  styleUrl: './usage-chart-component.scss',
})
export class UsageChartComponent {
  protected readonly step = STEP;
  protected readonly points = POINTS;
  protected readonly grid = GRID.map((count) => ({ count, y: yOf(count) }));
  /** The curve is level at each point, so that it never swings beyond one. */
  protected readonly curve = POINTS.map(({ x, y }, index) => {
    const before = POINTS[index - 1];
    return before ? `C${x - STEP / 2} ${before.y} ${x - STEP / 2} ${y} ${x} ${y}` : `M${x} ${y}`;
  }).join('');
  protected readonly weekdays = computed(() => {
    const format = new Intl.DateTimeFormat(displayLanguage(), { weekday: 'short' });
    // Starts with 1 January 2024, a Monday.
    return ACTIONS.map((_, index) => format.format(new Date(2024, 0, 1 + index)));
  });
  protected readonly pointedAt = signal<(typeof POINTS)[number] | null>(null);
}
