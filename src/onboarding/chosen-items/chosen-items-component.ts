import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PLAIN_ICON } from '~/inventory/shared/item-rows';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { ChosenItem, ChosenItems } from './chosen-items';

/** A line for each chosen item. */
@Component({
  selector: 'app-chosen-items',
  imports: [CardComponent, ImageComponent, TranslatePipe],
  template: `
    @if (list().all()?.length) {
      <vesk-card class="card-button-only">
        <ul>
          @for (item of list().all(); track item) {
            <li class="line">
              <vesk-image width="20" [src]="item.icon || plainIcon" [fallback]="plainIcon" />
              <span class="name body-inline">
                {{ item.name }}
                <span class="counts helper-inline">{{ countsOf(item) }}</span>
              </span>
              @if (!list().isCreated(item)) {
                <vesk-image
                  src="assets/svg/close-outline.svg"
                  [label]="'Remove {name}' | translate: { name: item.name }"
                  (action)="list().remove(item)"
                />
              }
            </li>
          }
        </ul>
      </vesk-card>
    }
  `,
  styleUrl: './chosen-items-component.scss',
})
export class ChosenItemsComponent {
  readonly list = input.required<ChosenItems>();

  protected readonly plainIcon = PLAIN_ICON;

  protected countsOf({ current, min, max }: ChosenItem): string {
    const counts = [
      current && translate('Current: {count}', { count: current }),
      min && translate('Min: {count}', { count: min }),
      max && translate('Max: {count}', { count: max }),
    ].filter(Boolean);
    return counts.length ? `(${counts.join(' / ')})` : '';
  }
}
