import { Component, type Signal, booleanAttribute, computed, inject, input } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { WindowService } from '~/core/window/window-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

export interface SummaryRow {
  /** Already translated. */
  text: string;
  /** Whether the text is markup, like a price. */
  markup?: boolean;
  /** The name of an icon, such as "calendar-outline". Without one, the row shows its number. */
  icon?: string;
}

/** Whether the page's `app-scroll-wrapper` shows a right column. Call it where `inject()` works. */
export function hasSideColumn(): Signal<boolean> {
  const windowService = inject(WindowService);
  const inPanel = inject(IN_PANEL);
  const inModal = inject(ModalRef, { optional: true }) !== null;
  return computed(() => windowService.isDesktopRes && !inPanel() && !inModal);
}

/**
 * Shows what has been chosen so far, with the button for the next step. Put it first in `app-scroll-wrapper`, where it
 * stays at the top, or use it as `rightColumn`. Content follows the button, unless it is marked `aboveButton`.
 *
 *     <app-running-summary [rows]="rows()" [price]="price()" buttonText="Review Booking" [action]="review" />
 */
@Component({
  selector: 'app-running-summary',
  imports: [ButtonComponent, ImageComponent],
  templateUrl: './running-summary-component.html',
  styleUrl: './running-summary-component.scss',
})
export class RunningSummaryComponent {
  readonly rows = input.required<readonly SummaryRow[]>();
  /** The translated heading of the side column. */
  readonly heading = input<string | null>();
  /** Markup, shown beside the rows. */
  readonly price = input<string | null>();
  /** Set it if the price contains words. */
  readonly smallPrice = input(false, { transform: booleanAttribute });
  readonly buttonText = input.required<string>();
  readonly action = input.required<() => unknown>();
  readonly disabled = input(false, { transform: booleanAttribute });
}
