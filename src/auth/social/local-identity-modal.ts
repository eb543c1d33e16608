import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { ModalRef } from '~/core/modal/modal-ref';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Stands in for Google and Apple on the local back end, which believes any name. */
@Component({
  selector: 'app-local-identity-modal',
  imports: [ButtonComponent, InputComponent, FormDirective, TextComponent],
  template: `
    <form [veskForm]="submission">
      <vesk-text header="Who are you?" />
      <vesk-text secondaryBody="This deployment runs on its own, so nobody checks who you are." />
      <vesk-input
        isName
        label="First Name"
        errorMessage="Please enter your first name."
        [form]="form.controls.given_name"
      />
      <vesk-input isName label="Last Name" [form]="form.controls.family_name" />
      <vesk-input
        label="Email"
        type="email"
        errorMessage="Please enter a valid email."
        [form]="form.controls.email"
      />
      <vesk-button class="primary full-width" text="Continue" [action]="submit" />
    </form>
  `,
  styles: 'form { display: grid; gap: 14px; padding: 24px; }',
})
export class LocalIdentityModal {
  private readonly modal = inject<ModalRef<string>>(ModalRef);

  protected readonly form = new FormGroup({
    given_name: new FormControl('', { nonNullable: true, validators: Validators.required }),
    family_name: new FormControl('', { nonNullable: true }),
    email: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.validateEmail],
    }),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly submit = this.submission.action(() => {
    const claims = { ...this.form.getRawValue(), sub: this.form.getRawValue().email };
    this.modal.close(`e30.${base64Url(JSON.stringify(claims))}.`);
  });
}

function base64Url(text: string): string {
  const bytes = String.fromCharCode(...new TextEncoder().encode(text));
  return btoa(bytes).replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
}
