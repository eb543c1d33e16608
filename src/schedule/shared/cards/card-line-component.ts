import { booleanAttribute, Component, input } from '@angular/core';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/**
 * The head of a card: an icon, a heading, and a line for each element of its content. It may stand inside a button.
 *
 *     <app-card-line icon="assets/img/calendar-link.svg" [heading]="'Check In' | translate"><span>4:00pm</span></app-card-line>
 */
@Component({
  selector: 'app-card-line',
  imports: [ImageComponent],
  template: `
    <span class="icon">
      <vesk-image
        class="no-margin"
        width="20"
        [class.searching]="searching()"
        [src]="icon() || 'assets/img/mop.png'"
      />
    </span>
    <span class="lines">
      <b>{{ heading() }}</b>
      <ng-content />
    </span>
  `,
  styleUrls: ['../../cards/cards.scss', './card-line-component.scss'],
})
export class CardLineComponent {
  readonly icon = input<string | null>();
  /** Already translated. */
  readonly heading = input.required<string | null | undefined>();
  /** Whether the icon moves. */
  readonly searching = input(false, { transform: booleanAttribute });
}
