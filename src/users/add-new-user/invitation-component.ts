import { Component, computed, inject, input } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { COPY_FAILED, CopyMark } from '~/core/util/copy-mark';
import { UtilService } from '~/core/util/util-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Invites a new user. Their password is only in the copied text, never on the screen. */
@Component({
  selector: 'app-invitation',
  imports: [CardComponent, TextComponent, TranslatePipe],
  templateUrl: './invitation-component.html',
  styles: `
    p {
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
  host: { class: 'fields text-center' },
})
export class InvitationComponent {
  private readonly util = inject(UtilService);

  readonly name = input.required<string>();
  readonly password = input.required<string>();
  readonly isEmployerPortal = input.required<boolean>();

  protected readonly greeting = computed(() =>
    this.isEmployerPortal() ? 'I added you as an admin in VESK.' : 'I added you to my account in VESK.',
  );
  protected readonly link = `${environment.customer_portal}#/login`;
  protected readonly copied = new CopyMark();

  protected async copy(): Promise<void> {
    const lines = [
      translate(this.greeting()),
      translate('Click here to log in: {link}', { link: this.link }),
      translate('Use this password: {password}', { password: this.password() }),
    ];
    if (!(await this.copied.copy(lines.join('\r\n')))) this.util.showError(COPY_FAILED);
  }
}
