import { Component, inject, input } from '@angular/core';
import { WindowService } from '~/core/window/window-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { isSamplePortal } from './is-sample-portal';

/** The frame of a page of fixed texts. In the sample portal it has no tabs, and a heading only on phones. */
@Component({
  selector: 'app-tour-frame',
  imports: [BottomNavComponent, PageHeaderComponent, ScrollWrapperComponent, WrapperComponent],
  template: `
    @if (!isSample || !window.isDesktopRes) {
      <vesk-page-header [title]="heading()" />
    }
    <app-scroll-wrapper desktopWidthContent="large" [isfullWidthContent]="!isSample">
      <vesk-wrapper isPrimaryLayer class="extra-top-padding">
        <div class="fields"><ng-content /></div>
      </vesk-wrapper>
    </app-scroll-wrapper>
    @if (!isSample) {
      <vesk-bottom-nav />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class TourFrameComponent {
  protected readonly window = inject(WindowService);
  protected readonly isSample = isSamplePortal();

  readonly heading = input.required<string>();
}
