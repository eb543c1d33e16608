import { Component, inject, input } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageFinder } from '~/core/navigation/page-finder';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { NOT_GIVEN } from './property-need';

/** Shown while there is no property: offers to add one, or tells group managers who can give them one. */
@Component({
  selector: 'app-no-properties',
  imports: [AlertComponent, LoadErrorComponent, TextComponent, TranslatePipe],
  template: `
    @if (canAdd()) {
      <vesk-alert class="text-center">
        <div class="fields">
          <vesk-text [helper]="text()" />
          <vesk-text class="link" actionBody="Add Property" (action)="add()" />
        </div>
      </vesk-alert>
    } @else if (me.data(); as me) {
      <vesk-alert class="text-center">
        <p class="helper-inline">
          {{ notGiven | translate: { name: me.customer_account.name } }}
        </p>
      </vesk-alert>
    } @else {
      <vesk-load-error [query]="me" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin: 0;
    }
  `,
})
export class NoPropertiesComponent {
  private readonly panel = inject(RightSidePanelService);
  private readonly pages = inject(PageFinder);
  private readonly client = inject(ClientService);

  protected readonly notGiven = NOT_GIVEN;

  /** Tells people who can add a property what it is needed for. */
  readonly text = input('You have no properties yet.');

  protected readonly me = query(() => (this.canAdd() ? null : this.client.me));

  protected canAdd(): boolean {
    return this.pages.offers('add-property');
  }

  protected add(): void {
    void this.panel.navigateTo('add-property');
  }
}
