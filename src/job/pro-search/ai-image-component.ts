import { booleanAttribute, Component, input } from '@angular/core';

export type AiImageType = 'thinking' | 'waiting' | 'bid' | 'accepted' | 'canceled' | 'failed';

/** The corners of a seal: eleven points around (12, 12), the first at the top. */
const SEAL = Array.from({ length: 22 }, (_, corner) => {
  const [radius, angle] = [corner % 2 ? 8.2 : 10, (corner * Math.PI) / 11];
  return `${(12 + radius * Math.sin(angle)).toFixed(2)},${(12 - radius * Math.cos(angle)).toFixed(2)}`;
}).join(' ');

/** A moving picture for an automated request's state: `<vesk-ai-image type="bid" />`. All pictures move in step. */
@Component({
  selector: 'vesk-ai-image',
  templateUrl: './ai-image-component.html',
  styleUrl: './ai-image-component.scss',
  host: {
    'aria-hidden': 'true',
    '[class]': 'type()',
    '[class.ai-paused]': 'paused()',
    '[style.--size.px]': 'size()',
    '[style.--now.ms]': 'now',
  },
})
export class AiImageComponent {
  readonly type = input<AiImageType>('thinking');
  readonly size = input(20);
  readonly paused = input(false, { transform: booleanAttribute });

  protected readonly seal = SEAL;
  // Starts each animation as if it had run since the epoch, so that all are in step. Two minutes are a multiple of
  // every cycle.
  protected readonly now = -(Date.now() % 120_000);
}
