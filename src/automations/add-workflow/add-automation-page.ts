import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';

/** Asks which kind of automation to add. Parameter: `numberOfWorkflows`, which it passes on. */
@Component({
  selector: 'app-add-automation-page',
  imports: [ChoiceCardComponent, PageComponent, TextComponent, TranslatePipe],
  template: `
    <app-page title="Add Workflow" canGoBack>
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
    </app-page>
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
