import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { Viewer } from '~/core/session/viewer';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Shows its content once the account has a property: without one, a new checklist could not be opened. */
@Component({
  selector: 'app-needs-property',
  imports: [ButtonComponent, TextComponent],
  template: `
    @if (hasNone()) {
      <div class="fields">
        <vesk-text class="text-center" body="Please add your properties before setting up checklists." />
        <vesk-button class="primary full-width" type="button" text="Add Property" [action]="addProperty" />
      </div>
    } @else {
      <ng-content />
    }
  `,
  styles: ':host { display: block; }',
})
export class NeedsPropertyComponent {
  private readonly panel = inject(RightSidePanelService);
  private readonly viewer = inject(Viewer);
  private readonly client = inject(ClientService);

  private readonly properties = query(() => this.client.properties);
  protected readonly hasNone = computed(() => {
    const properties = this.properties.data();
    return properties ? !properties.length : this.viewer.hasProperties() === false;
  });

  protected readonly addProperty = () => this.panel.navigateTo('add-property');
}
