import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { type StepName, needsProperty } from '../onboarding-flow';
import { StepHost, stepHost } from './step-host';

/**
 * The frame of every step of getting started, and of the page of its goals. In the modal it shows only the step's
 * content, since the modal has its own header:
 *
 *     <app-step-frame step="addPros" title="Add Pros" titleInPanel="Add Your Pros">…</app-step-frame>
 *
 * If a step needs a property and there is none, the step that adds properties takes its place, however it was opened.
 */
@Component({
  selector: 'app-step-frame',
  imports: [LoadErrorComponent, NgTemplateOutlet, PageComponent],
  template: `
    <ng-template #content>
      @if (isReady()) {
        <div class="fields"><ng-content /></div>
      } @else {
        <vesk-load-error [query]="properties" />
      }
    </ng-template>
    @if (inModal) {
      <ng-container [ngTemplateOutlet]="content" />
    } @else {
      <app-page canGoBack [title]="title()" [titleInPanel]="titleInPanel()" [customBack]="customBack()">
        <ng-container [ngTemplateOutlet]="content" />
      </app-page>
    }
  `,
  // Has no box, since the bar and the scrolling body share the page's height.
  styles: ':host { display: contents; }',
  // Removes the attribute `title`, which would also be the browser's tooltip.
  host: { '[attr.title]': 'null' },
})
export class StepFrameComponent {
  readonly host = stepHost();
  private readonly client = inject(ClientService);
  private readonly panel = inject(RightSidePanelService);
  protected readonly inModal = inject(StepHost, { optional: true }) !== null;

  readonly title = input.required<string>();
  readonly titleInPanel = input<string>();
  /** The step in the frame, if it is one of `STEPS`. */
  readonly step = input<StepName>();
  /** The page to which the arrow leads, instead of the page before. */
  readonly customBack = input<string>();

  private readonly needsProperty = computed(() => needsProperty(this.step() ?? ''));
  protected readonly properties = query(() => (this.needsProperty() ? this.client.properties : null));
  protected readonly isReady = computed(() => !this.needsProperty() || !!this.properties.data()?.length);

  constructor() {
    effect(() => {
      // Runs again once the panel has closed: only then can a page below it be replaced.
      this.panel.isOpen();
      if (!this.needsProperty() || this.properties.data()?.length !== 0) return;
      untracked(() => void this.host.goOn('property', { redirectAfterProperty: this.step() }));
    });
  }
}
