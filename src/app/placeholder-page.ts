import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';

/** Stands in for a page that isn't built yet. */
@Component({
  selector: 'app-placeholder-page',
  imports: [ButtonComponent, ImageComponent, TextComponent, TopNavComponent, WrapperComponent],
  template: `
    <vesk-top-nav canGoBack [title]="data()?.['title']" />
    <vesk-wrapper [isPrimaryLayer]="!inPanel()">
      <div class="note">
        <vesk-image src="assets/img/empty.svg" width="96px" />
        <vesk-text body="This page is still being built." />
        <vesk-button class="primary" text="Go to Overview" [action]="goToOverview" />
      </div>
    </vesk-wrapper>
  `,
  styles: `
    .note {
      display: grid;
      justify-items: center;
      gap: 16px;
      padding: 12vh 0;
      text-align: center;
    }
  `,
})
export class PlaceholderPage {
  private readonly navCtrl = inject(CustomNavController);

  protected readonly inPanel = inject(IN_PANEL);
  protected readonly data = toSignal(inject(ActivatedRoute).data);
  protected readonly goToOverview = () => this.navCtrl.navigateRoot('overview');
}
