import { Component, inject } from '@angular/core';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/**
 * Holds the controls that change something for the whole account. The back end would refuse group managers, so they
 * read here who can change it:
 *
 *     <form [veskForm]="submission" admins>
 *       <vesk-input label="Name" [form]="form.controls.name" />
 *       <app-for-admins><vesk-button text="Save" [action]="save" /></app-for-admins>
 *     </form>
 */
@Component({
  selector: 'app-for-admins',
  imports: [TranslatePipe],
  template: `
    @if (!isMember()) {
      <ng-content />
    } @else {
      <p class="secondary-body-inline text-center">
        {{ 'Only owners and admins can change this.' | translate }}
      </p>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      margin: 4px 0;
    }
  `,
})
export class ForAdminsComponent {
  protected readonly isMember = inject(Viewer).isMember;
}
