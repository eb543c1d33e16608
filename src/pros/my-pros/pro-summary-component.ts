import { Component, input, model, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { NO_COLOR } from '~/core/util/hex-color';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import type { MyProsRow } from './my-pros-rows';

export type ChipList = 'Properties' | 'Services';

/** A pro in the list on a phone. */
@Component({
  selector: 'app-pro-summary',
  imports: [CardComponent, ImageComponent, InitialsIconComponent, TranslatePipe],
  templateUrl: './pro-summary-component.html',
  styleUrl: './pro-summary-component.scss',
})
export class ProSummaryComponent {
  readonly row = input.required<MyProsRow>();
  /** The lists that are shown whole. The page keeps this, since cards come and go while it scrolls. */
  readonly expanded = model<readonly ChipList[]>([]);
  readonly opened = output();

  protected readonly lists: ChipList[] = ['Properties', 'Services'];
  protected readonly jobs = ['Last Job', 'Next Job'] as const;
  protected readonly most = 5;
  protected readonly noColor = NO_COLOR;

  protected toggle(list: ChipList): void {
    this.expanded.update((lists) =>
      lists.includes(list) ? lists.filter((other) => other !== list) : [...lists, list],
    );
  }
}
