import { Component } from '@angular/core';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';

/** An empty page with a header. No screen leads here. */
@Component({
  selector: 'app-upsell-page',
  imports: [PageHeaderComponent, ScrollWrapperComponent, WrapperComponent],
  template: `
    <vesk-page-header title="Upsell" canGoBack noBackWhenWide customBack="more" />
    <app-scroll-wrapper isfullWidthContent><vesk-wrapper isPrimaryLayer /></app-scroll-wrapper>
  `,
})
export class UpsellPage {}
