import { Component, inject } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';

/** Explains how to book a pro of the partner marketplace. Closes with true to open it. */
@Component({
  selector: 'app-next-steps-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <div class="column">
      <h2 class="header-inline question">{{ 'Next Steps' | translate }}</h2>
      <p>{{ '1. Book this pro through our partner, Thumbtack.' | translate }}</p>
      <p>
        {{
          '2. Message concierge with the job details, so we can track and follow up for you. Email {email} or in app.'
            | translate: { email }
        }}
      </p>
      <vesk-button class="primary full-width" type="button" text="Next" [action]="goToNext" />
    </div>
  `,
  styleUrl: '../small-page.scss',
  styles: `
    :host {
      display: block;
      padding: 20px 24px 24px;
    }
    vesk-button {
      margin-top: 10px;
    }
  `,
})
export class NextStepsModalComponent {
  private readonly modal = inject<ModalRef<boolean>>(ModalRef);

  protected readonly email = environment.concierge_email;
  protected readonly goToNext = () => this.modal.close(true);
}
