import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { Opener } from '../property-actions';
import type { Tone } from '../tone';

/** One line of the panel: an icon in its tone, what it is, and a tag. It is a button where it leads somewhere. */
@Component({
  selector: 'app-panel-row',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <span class="icon {{ tone() }}"><vesk-image class="no-margin" width="18" [src]="icon()" /></span>
    <span class="texts">
      <span class="title">{{ title() }}</span>
      <span class="text">{{ text() }}</span>
    </span>
    @if (tag()) {
      <span class="tag {{ tone() }}">{{ tag() | translate }}</span>
    }
    <ng-content />
    @if (opens(); as open) {
      <vesk-image class="no-margin chevron" src="assets/svg/chevron-forward.svg" />
      <button type="button" [attr.aria-label]="title()" (click)="open()"></button>
    }
  `,
  styleUrl: './panel-row-component.scss',
})
export class PanelRowComponent {
  readonly icon = input.required<string>();
  readonly title = input.required<string>();
  readonly text = input('');
  readonly tag = input('');
  readonly tone = input<Tone | null>(null);
  readonly opens = input<Opener>(null);
}
