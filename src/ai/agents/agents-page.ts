import { Component } from '@angular/core';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';

/** Has no content: each agent is reached from the page of its work, and from "More". */
@Component({
  selector: 'app-agents-page',
  imports: [BottomNavComponent, PageHeaderComponent, ScrollWrapperComponent],
  template: `
    <vesk-page-header title="Agents" canGoBack customBack="more" noBackWhenWide />
    <app-scroll-wrapper isfullWidthContent desktopWidthContent="large" />
    <vesk-bottom-nav activeRoute="/more" />
  `,
})
export class AgentsPage {}
