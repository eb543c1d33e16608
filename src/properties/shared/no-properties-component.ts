import { Component, inject } from '@angular/core';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** For a page that needs a property, in an account that has none yet. */
@Component({
  selector: 'app-no-properties',
  imports: [AlertComponent, TextComponent],
  template: `
    <vesk-alert class="text-center">
      <div class="fields">
        <vesk-text helper="You have no properties yet." />
        <vesk-text class="link" actionBody="Add Property" (action)="add()" />
      </div>
    </vesk-alert>
  `,
  styles: ':host { display: block; }',
})
export class NoPropertiesComponent {
  private readonly panel = inject(RightSidePanelService);

  protected add(): void {
    void this.panel.navigateTo('property');
  }
}
