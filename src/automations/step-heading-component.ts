import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/**
 * The head of a step's card: "Trigger" or "Action 2" with a menu (the content), and below it the step's icon and texts.
 */
@Component({
  selector: 'app-step-heading',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <div class="row place">
      @if (position(); as position) {
        <vesk-image class="no-margin" src="assets/img/check.svg" />
        <h2 class="header-inline">{{ 'Action {position}' | translate: { position } }}</h2>
      } @else {
        <vesk-image class="no-margin" src="assets/img/play.svg" />
        <h2 class="header-inline">{{ 'Trigger' | translate }}</h2>
      }
      <ng-content />
    </div>
    @if (name()) {
      <div class="row">
        <vesk-image class="no-margin" width="36" [src]="icon()" />
        <div>
          <b>{{ name() | translate }}</b>
          <div class="secondary-body-inline">{{ description() | translate }}</div>
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 10px;
    }
    .row {
      display: flex;
      align-items: center;
      gap: 10px;
      overflow-wrap: anywhere;
    }
    .place {
      min-height: 32px;
    }
    vesk-image {
      flex: none;
    }
    h2 {
      flex: 1;
      margin: 0;
    }
    b {
      font-size: 14px;
      font-weight: 600;
    }
  `,
})
export class StepHeadingComponent {
  /** The number of an action, from 1. The trigger has none. */
  readonly position = input<number>();
  readonly name = input<string>();
  readonly icon = input<string>();
  readonly description = input<string>();
}
