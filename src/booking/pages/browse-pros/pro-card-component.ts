import { Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { Tone } from '~/ui-kit/elements/image/picture';
import { BadgeComponent } from '~/ui-kit/layout/badge/badge-component';
import { type MarketplacePro, shortReview, starCount } from './marketplace-pro';

const BADGES = new Map<string, { label: string; tone: Tone }>([
  ['popular', { label: 'In high demand', tone: 'red' }],
  ['licensed', { label: 'Licensed pro', tone: 'amber' }],
  ['low_price', { label: 'Great value', tone: 'accent' }],
]);

/** Shows a pro of the partner marketplace: `<vesk-pro-card [pro]="pro" (selectedPro)="choose($event)" />`. */
@Component({
  selector: 'vesk-pro-card',
  imports: [BadgeComponent, ButtonComponent, CardComponent, ImageComponent, TranslatePipe],
  templateUrl: './pro-card-component.html',
  styleUrl: './pro-card-component.scss',
})
export class ProCardComponent<Pro extends MarketplacePro> {
  readonly pro = input.required<Pro>();
  readonly selectedPro = output<Pro>();

  protected readonly stars = computed(() => starCount(this.pro().rating));
  protected readonly badges = computed(() =>
    (this.pro().pills ?? []).flatMap((key) => BADGES.get(key) ?? []),
  );
  protected readonly shortReview = computed(() => shortReview(this.pro().featuredReview ?? ''));
  protected readonly isExpanded = signal(false);

  protected readonly select = () => this.selectedPro.emit(this.pro());
}
