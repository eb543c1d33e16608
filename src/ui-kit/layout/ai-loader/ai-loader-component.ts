import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';

const RADII = [7.7, 6.3, 5.6, 5.9, 7.9, 7.5, 3.9, 3.7, 5.5, 4.7, 5.1, 6.4, 7.2, 7.1, 4.8, 6.1, 7.0, 6.2, 5.4];
// The angle between neighbouring seeds of a sunflower spreads any number of dots evenly.
const GOLDEN_ANGLE = 137.5;
const REACH = 34;

const PARTICLES = RADII.map((radius, index) => ({
  radius: radius * 0.7,
  transform: `rotate(${index * GOLDEN_ANGLE}) translate(${REACH * Math.sqrt((index + 1) / RADII.length)})`,
}));

/** The orb that marks what AI does. All orbs on the screen move in step. */
@Component({
  selector: 'vesk-ai-loader',
  templateUrl: './ai-loader-component.html',
  styleUrl: './ai-loader-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    'aria-hidden': 'true',
    '[class.colored]': 'colored()',
    '[style.--now]': 'now',
  },
})
export class AiLoaderComponent {
  /** Whether the orb has colours and moves: the agent is on. */
  readonly colored = input(false, { transform: booleanAttribute });

  protected readonly particles = PARTICLES;
  // Starts each cycle where it would stand if it had run since the epoch.
  protected readonly now = `${-(Date.now() % 12_000)}ms`;
}
