/*
 * Shows a draft's title and steps with the components used for published workflows, below a notice
 * about who may change them. The steps are read from the draft's `latestVersion`, not from its
 * editable cards, and appear only if the draft also has a trigger. The catalogues of types come
 * along with the opened workflow. The component has no outputs or handlers.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { PublishedActionComponent } from '../workflow-page/published-action-component';
import { PublishedTriggerComponent } from '../workflow-page/published-trigger-component';
import type { OpenedWorkflow } from './workflow-opening';

/** The draft for group managers, who may read it but not change it. */
@Component({
  selector: 'app-draft-view',
  imports: [AlertComponent, PublishedActionComponent, PublishedTriggerComponent, TranslatePipe],
  template: `
    @let draft = opened().draft;
    <div class="stack">
      <vesk-alert class="blue-background">{{
        'Only owners and admins can change workflows.' | translate
      }}</vesk-alert>
      <h2 class="header-inline">{{ draft.title() }}</h2>
      @if (draft.trigger() && draft.latestVersion; as version) {
        <app-published-trigger [trigger]="version.workflow_version_trigger" [types]="opened().triggerTypes" />
        @for (action of version.workflow_version_actions; track $index) {
          <app-published-action
            [version]="version"
            [action]="action"
            [position]="$index + 1"
            [types]="opened().actionTypes"
          />
        }
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .stack {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }
    h2 {
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class DraftViewComponent {
  /**
   * Required, so the template reads it without a null check; the parent must have an opened
   * workflow before it draws this view.
   */
  readonly opened = input.required<OpenedWorkflow>();
}
