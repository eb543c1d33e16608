import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { AuthModalService } from './auth-modal-service';

/**
 * Stands on a public page in place of what only a signed-in account may see. People sign in here and stay on the page:
 *
 *     <app-sign-in-first text="Please log into your VESK account to pay this bill." />
 */
@Component({
  selector: 'app-sign-in-first',
  imports: [ButtonComponent, CardComponent, TranslatePipe],
  template: `
    <vesk-card>
      <p>{{ text() | translate }}</p>
      <vesk-button class="primary full-width" type="button" text="Sign In" [action]="signIn" />
    </vesk-card>
  `,
  styles: `
    p {
      margin: 0 0 12px;
      text-align: center;
    }
  `,
})
export class SignInFirstComponent {
  private readonly authModal = inject(AuthModalService);

  readonly text = input.required<string>();
  readonly signedIn = output();

  protected readonly signIn = async () => {
    const tell = () => this.signedIn.emit();
    if (await this.authModal.signInHere(tell)) tell();
  };
}
