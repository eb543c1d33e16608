import { Component, inject } from '@angular/core';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { CONCIERGE_TASK } from '../../shared/tickets';
import { HubSectionComponent } from './hub-section-component';

/** Shows the latest open actions and support requests, with the ways to add one and to the rules. */
@Component({
  selector: 'app-concierge-page',
  imports: [
    BottomNavComponent,
    HubSectionComponent,
    PageHeaderComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  template: `
    <vesk-page-header title="Concierge" />
    <app-scroll-wrapper isfullWidthContent>
      <vesk-wrapper class="extra-top-padding" [isPrimaryLayer]="!inPanel()">
        <div class="sections">
          <app-hub-section
            [type]="actionType"
            [heading]="'Actions' | translate"
            [help]="
              'Concierge actions are things you had us do on your behalf under your direction.' | translate
            "
            [emptyText]="'Nothing pending' | translate"
            addText="Add Action"
          >
            <vesk-small-button
              text="Rules"
              image="assets/img/settings-white.svg"
              (buttonClick)="goToRules()"
            />
          </app-hub-section>
          <app-hub-section
            [heading]="'Support Requests' | translate"
            [help]="
              'Support requests are account set up or troubleshooting requests from our team.' | translate
            "
            [emptyText]="'Nothing pending…' | translate"
            addText="Add Request"
          />
        </div>
      </vesk-wrapper>
    </app-scroll-wrapper>
    <vesk-bottom-nav activeRoute="/concierge" />
  `,
  styles: `
    .sections {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 400px), 1fr));
      align-items: start;
      gap: 28px;
      max-width: 1200px;
    }
  `,
})
export class ConciergePage {
  private readonly panel = inject(RightSidePanelService);
  protected readonly inPanel = inject(IN_PANEL);

  protected readonly actionType = CONCIERGE_TASK;

  protected goToRules(): Promise<void> {
    return this.panel.navigateTo('concierge-rules', { title: 'Concierge Rules' });
  }
}
