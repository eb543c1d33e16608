import { Component, ViewEncapsulation } from '@angular/core';
import { loadingBarShown } from '~/core/loading/loading';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** The thin bar along the top of a page or header while something long runs in the background. */
@Component({
  selector: 'vesk-loading-bar',
  imports: [TranslatePipe],
  template: `
    @if (isShown()) {
      <div role="progressbar" [attr.aria-label]="'Loading...' | translate"></div>
    }
  `,
  styleUrl: './loading-bar-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class LoadingBarComponent {
  protected readonly isShown = loadingBarShown;
}
