import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { CONCIERGE_TASK, getReplyTime } from '../../shared/tickets';
import { ownEmail } from '../own-email';

/** Says when and where the team will answer an item of this type, without the e-mail address if that can't be read. */
@Component({
  selector: 'app-reply-promise',
  imports: [TranslatePipe],
  template: `
    @if (isTask()) {
      {{ 'Our concierge will complete the task or reach out with any questions.' | translate }}
    } @else {
      <ng-content />
      {{ 'We expect to reply within {time}.' | translate: { time: time() } }}
      @if (email.data(); as email) {
        {{ 'We will reply both in the app and to your email {email}.' | translate: { email } }}
      } @else {
        {{ 'We will reply both in the app and to your email.' | translate }}
      }
    }
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }
  `,
  host: { class: 'secondary-body-inline' },
})
export class ReplyPromiseComponent {
  readonly type = input.required<string>();

  protected readonly email = ownEmail();
  protected readonly isTask = computed(() => this.type() === CONCIERGE_TASK);
  protected readonly time = computed(() => translate(getReplyTime(this.type())));
}
