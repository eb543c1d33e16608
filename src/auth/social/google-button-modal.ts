import { Component, type ElementRef, afterNextRender, inject, viewChild } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { GoogleAccounts } from './google-accounts';

/** Holds the button that Google draws itself. The code that opened this modal closes it once Google has answered. */
@Component({
  selector: 'app-google-button-modal',
  imports: [ButtonComponent, TextComponent],
  template: `
    <vesk-text header="Sign in with Google" />
    <div #place></div>
    <vesk-button text="Cancel" type="button" [action]="cancel" />
  `,
  styles: ':host { display: grid; justify-items: center; gap: 20px; padding: 24px; }',
})
export class GoogleButtonModal {
  private readonly modal = inject(ModalRef);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  protected readonly cancel = () => this.modal.close();

  constructor() {
    const google = inject(PageParams).get<GoogleAccounts>('google');
    afterNextRender(() =>
      google?.renderButton(this.place().nativeElement, {
        theme: 'outline',
        size: 'large',
        text: 'signin_with',
        width: 280,
      }),
    );
  }
}
