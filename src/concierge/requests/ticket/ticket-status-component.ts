import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Says whose turn it is. Empty for a finished ticket. */
@Component({
  selector: 'app-ticket-status',
  imports: [TranslatePipe],
  template: `
    @if (status() === 'waiting_on_vesk') {
      <i class="body-inline">{{ 'Waiting on VESK' | translate }}</i>
    } @else if (status() === 'waiting_on_customer') {
      <i class="body-inline"
        ><b>{{ 'Waiting on You' | translate }}</b></i
      >
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    i {
      font-style: italic;
    }
  `,
})
export class TicketStatusComponent {
  readonly status = input<string>();
}
