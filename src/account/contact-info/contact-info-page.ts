import { Component, effect, inject, signal, untracked } from '@angular/core';
import { type AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { PosthogService } from '~/core/analytics/posthog-service';
import { query } from '~/core/data/query';
import { CustomValidators } from '~/core/forms/custom-validators';
import { errorMessage } from '~/core/http/api-error';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import type { ClientSettings } from '~/models/client-settings';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ClientService } from '../client-service';

const text = (...rules: ((control: AbstractControl) => object | null)[]) =>
  new FormControl('', { nonNullable: true, validators: rules });
const name = ({ value }: AbstractControl<string>) => (value.trim().length < 2 ? { tooShort: true } : null);
const email = [Validators.required, CustomValidators.validateEmail];

/** How to reach the person and the account. */
@Component({
  selector: 'app-contact-info-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    InputComponent,
    InputInternationalPhoneComponent,
    LoadErrorComponent,
    LoaderComponent,
    PrefetchDirective,
    ScrollWrapperComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  templateUrl: './contact-info-page.html',
})
export class ContactInfoPage {
  private readonly client = inject(ClientService);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly analytics = inject(PosthogService);

  protected readonly settings = query(() => this.client.settings);
  protected readonly isMember = localStorage.getItem('user_role') === 'member';
  protected readonly submitted = signal(false);
  protected readonly error = signal('');
  protected readonly form = new FormGroup({
    account_name: text(),
    first_name: text(name),
    last_name: text(name),
    email: text(...email),
    alt_email: text(...email),
    phone: text(Validators.required),
  });

  constructor() {
    effect(() => {
      const settings = this.settings.data();
      if (settings) untracked(() => this.fill(settings));
    });
    // Bills follow the person's own address until they get one of their own.
    const { email: ownEmail, alt_email: billEmail } = this.form.controls;
    ownEmail.valueChanges.subscribe((address) => {
      if (billEmail.pristine && !this.settings.data()?.invoices.alt_email) billEmail.setValue(address);
    });
  }

  protected readonly save = async () => {
    this.submitted.set(true);
    this.error.set('');
    if (this.form.invalid) return;
    try {
      const profile = this.changes();
      const { alt_email } = profile;
      await this.client.saveClientSettings({ profile, ...(alt_email && { invoices: { alt_email } }) });
    } catch (error) {
      this.error.set(errorMessage(error));
      return;
    }
    this.analytics.setUserProperties({ email: this.form.controls.email.value });
    // Menus read the names from this device. The save has gone through in any case.
    await this.client.getMe().catch(() => undefined);
    await this.panel.replacePage(this.params, 'success', {
      header: 'Contact Info Saved',
      buttonText: 'OK',
      buttonRoute: 'more',
    });
  };

  /** Leaves alone what the person has typed. */
  private fill({ profile, invoices }: ClientSettings) {
    const shown = { ...profile, alt_email: invoices.alt_email || profile.email };
    for (const [name, control] of Object.entries(this.form.controls)) {
      if (control.pristine) control.reset(shown[name as keyof typeof this.form.controls] ?? '');
    }
  }

  /** Only what was typed: the rest may have been changed elsewhere since, or may not be this person's to change. */
  private changes(): Partial<ClientSettings['profile']> {
    const typed = Object.entries(this.form.controls).filter(([, control]) => control.dirty);
    return Object.fromEntries(typed.map(([name, control]) => [name, control.value.trim()]));
  }
}
