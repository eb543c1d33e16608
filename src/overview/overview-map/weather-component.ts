import { Component, computed, input } from '@angular/core';
import type { WeatherKind } from './weather-kind';

const COUNTS: Record<WeatherKind, number> = { rain: 35, snow: 50, fog: 5 };

/** The rain, snow or fog over a place of the map. */
@Component({
  selector: 'app-weather',
  template: `
    @for (piece of pieces(); track $index) {
      <i
        [style.left.%]="piece.left"
        [style.width.px]="piece.size"
        [style.height.px]="piece.size"
        [style.animation-delay.s]="piece.delay"
      ></i>
    }
  `,
  styleUrl: './weather-component.scss',
  host: { '[class]': 'kind()', 'aria-hidden': 'true' },
})
export class WeatherComponent {
  readonly kind = input.required<WeatherKind>();

  protected readonly pieces = computed(() => {
    const kind = this.kind();
    return Array.from({ length: COUNTS[kind] }, (_, index) => ({
      left: kind === 'fog' ? undefined : Math.random() * 100,
      size: kind === 'snow' ? 2.6 + Math.random() * 5.4 : undefined,
      // Negative delays: the weather is in full course at once.
      delay: { rain: index * -0.017, snow: Math.random() * -8, fog: index * -1.6 }[kind],
    }));
  });
}
