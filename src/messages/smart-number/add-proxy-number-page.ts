import { Component, computed, inject, viewChild } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { SmartNumberComponent } from './smart-number-component';

/** Shows or creates a smart number, and says how it works. Parameter: `type`, "pro" or "guest". */
@Component({
  selector: 'app-add-proxy-number-page',
  imports: [PageComponent, SmartNumberComponent, TextComponent],
  templateUrl: './add-proxy-number-page.html',
  styles: `
    app-smart-number {
      margin-top: 10px;
    }
    section {
      display: grid;
      gap: 6px;
      margin-top: 20px;
    }
  `,
})
export class AddProxyNumberPage {
  private readonly type = inject(PageParams).get<string>('type');
  private readonly block = viewChild(SmartNumberComponent);

  protected readonly isPro = this.type === 'pro';
  protected readonly title = computed(() => {
    if (this.block()?.isOld()) return this.isPro ? 'Your Pro Smart Number' : 'Your Guest Smart Number';
    return this.isPro ? 'Create Pro Smart Number' : 'Create Guest Smart Number';
  });

  constructor() {
    if (!this.type) void inject(CustomNavController).navigateRoot('overview');
  }
}
