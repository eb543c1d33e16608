import { Component } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** A fixed animation, shown while a plan is made. It does not follow the request. */
@Component({
  selector: 'app-plan-progress',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <i class="body-inline" role="status">{{ 'Generating Concierge Action Plan' | translate }}</i>
    @for (stage of stages; track stage) {
      <div class="stage" [style.--position]="$index">
        <vesk-image class="no-margin" src="assets/img/logo-chip.svg" width="24" />
        <i class="secondary-body-inline">{{ stage | translate }}</i>
      </div>
    }
  `,
  styleUrl: './plan-progress-component.scss',
})
export class PlanProgressComponent {
  protected readonly stages = [
    'Analyzing Task...',
    'Analyzing Similar Action Plans...',
    'Generating Action Plan...',
  ];
}
