import { Component, inject } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { DialogFrameComponent } from './dialog-frame-component';

/** A modal that offers help with an advanced setup. */
@Component({
  selector: 'vesk-advanced-setup',
  imports: [ButtonComponent, DialogFrameComponent, TranslatePipe],
  template: `
    <app-dialog-frame title="Schedule a Free Advanced Setup Call">
      @if (offersCall) {
        <vesk-button class="secondary" type="button" text="Schedule Call" [action]="scheduleCall" />
      } @else {
        <p class="no-margin">{{ 'This link cannot be opened.' | translate }}</p>
      }
    </app-dialog-frame>
  `,
})
export class AdvancedSetupComponent {
  private readonly util = inject(UtilService);

  protected readonly offersCall = !!environment.web_site;
  protected readonly scheduleCall = () => this.util.openUrl(`${environment.web_site}/demo`);
}
