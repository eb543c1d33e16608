import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';

/** Asks which kind of automation to add. Parameter: `numberOfWorkflows`, which it passes on. */
@Component({
  selector: 'app-add-automation-page',
  imports: [
    ChoiceCardComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav title="Add Workflow" canGoBack />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        <div class="fields">
          <vesk-text class="text-center" body="What kind of workflow would you like to add?" />
          @if (viewer.isAdmin()) {
            <vesk-choice-card
              image="assets/img/workflow-complexity.svg"
              [name]="'Custom Workflow' | translate"
              (chosen)="goToAddCustomWorkflowPage()"
            >
              <vesk-text body="Trigger workflows based on any event." />
              <vesk-text
                helper="Example: When a job is completed, prepare an invoice in a particular format."
              />
            </vesk-choice-card>
          }
          <vesk-choice-card
            image="assets/img/automatic-booking.svg"
            [name]="'Auto-Schedule Workflow' | translate"
            (chosen)="goToAutomaticBookingPage()"
          >
            <vesk-text
              body="Automatically create job requests in between guests/tenants to get a turnover done."
            />
            <vesk-text
              helper="Example: Schedule a cleaning after a guest checks out before the next one checks in."
            />
          </vesk-choice-card>
        </div>
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
})
export class AddAutomationPage {
  protected readonly viewer = inject(Viewer);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  protected goToAddCustomWorkflowPage(): Promise<void> {
    const numberOfWorkflows = this.params.get('numberOfWorkflows');
    return this.panel.navigateTo('automations/workflow/new/start', { numberOfWorkflows });
  }

  protected goToAutomaticBookingPage(): Promise<void> {
    return this.panel.navigateTo('automatic-booking');
  }
}
