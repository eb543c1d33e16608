import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { OpenedProRequest } from '../shared/pro-request/opened-pro-request';

/** Stands in the place of a request that is being read, could not be read, or is gone. */
@Component({
  selector: 'app-missing-request',
  imports: [AlertComponent, LoadErrorComponent, TranslatePipe],
  template: `
    @if (request().isSettled()) {
      <vesk-alert class="text-center">{{ 'This request is no longer open.' | translate }}</vesk-alert>
    } @else {
      <vesk-load-error [query]="request().cards" />
    }
  `,
})
export class MissingRequestComponent {
  readonly request = input.required<OpenedProRequest>();
}
