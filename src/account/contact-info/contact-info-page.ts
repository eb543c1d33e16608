/*
 * Fills a form from two reads, the settings and the account record, and sends back only what was
 * changed. `contactOf` merges both reads into one value of the form's shape, and `Submission` gets
 * that value with the form to work out the changes. Saving sends them, passes the saved e-mail
 * address to analytics and reads the account record, then shows the success page.
 */
import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { ConvertFirstComponent } from '~/auth/shared/convert-first-component';
import { PosthogService } from '~/core/analytics/posthog-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { PageParams } from '~/core/navigation/page-params';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import type { ClientSettings } from '~/models/client-settings';
import type { MeRecord } from '~/models/me-record';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { billEmailOf } from '../shared/bill-email';
import { ClientService } from '../shared/client-service';
import { NameFieldsComponent } from '../shared/name-fields-component';

/**
 * Leaves out the account type, so the changes sent from this form are not meant to carry it.
 */
type Contact = Omit<ClientSettings['profile'], 'account_type'>;

const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** Changes how to reach the person and the account. */
@Component({
  selector: 'app-contact-info-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ConvertFirstComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    FormDirective,
    InputComponent,
    InputInternationalPhoneComponent,
    LoadErrorComponent,
    NameFieldsComponent,
    PageComponent,
    PrefetchDirective,
  ],
  templateUrl: './contact-info-page.html',
})
export class ContactInfoPage {
  private readonly client = inject(ClientService);
  protected readonly viewer = inject(Viewer);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly analytics = inject(PosthogService);

  protected readonly isGuest = inject(AuthState).isGuest;
  /**
   * Only admins see the field, and only for a rental or an account of the type `company`.
   */
  protected readonly showCompanyName = computed(
    () => this.viewer.isAdmin() && (this.viewer.isRental() || this.viewer.accountType() === 'company'),
  );

  private readonly settings = query(() => this.client.settings);
  private readonly me = query(() => this.client.me);
  protected readonly reads = together(this.settings, this.me);

  /**
   * The names match those in `Contact`, since the changes go out as the profile without renaming.
   */
  protected readonly form = new FormGroup({
    account_name: text(),
    first_name: text(Validators.required, CustomValidators.notBlank),
    last_name: text(Validators.required, CustomValidators.notBlank),
    email: text(Validators.required, CustomValidators.validateEmail),
    alt_email: text(Validators.required, CustomValidators.validateEmail),
    phone: text(Validators.required),
  });
  /**
   * Undefined until both reads are there, so the form is never compared with half a contact.
   */
  protected readonly contact = computed(() => {
    const [settings, me] = [this.settings.data(), this.me.data()];
    return settings && me && contactOf(settings, me);
  });
  protected readonly submission = new Submission(this.form, this.contact);

  protected readonly save = this.submission.action(async (changes) => {
    // Without changes there is no request, but the success page still follows.
    if (Object.keys(changes).length) await this.send(trimmed(changes));
    await this.panel.replacePage(this.params, 'success', {
      header: 'Contact Info Saved',
      buttonText: 'Ok',
      buttonRoute: 'more',
    });
  });

  constructor() {
    // Passed as a function: the changes are worked out when asked for, not now, when the reads may
    // not have arrived.
    keepEntered(this.form, () => this.submission.changes());
  }

  private async send(changes: Partial<Contact>): Promise<void> {
    // Undefined if the address for bills was not changed, and spreading `undefined` adds nothing.
    // A new phone number alone sends just `profile`; a new `alt_email` goes into both `profile`
    // and `invoices`.
    const { alt_email } = changes;
    const { profile } = await this.client.saveClientSettings({
      profile: changes,
      // The e-mail address for bills is also saved in `invoices`, where `billEmailOf` reads it.
      ...(alt_email && { invoices: { alt_email } }),
    });
    // Takes the address from the answer, as `changes` holds it only if it was edited.
    this.analytics.setUserProperties({ email: profile.email });
    // Updates the names in the menu. The save has worked, even if this read fails.
    await this.client.getMe().catch(() => undefined);
  }
}

/**
 * Takes the address for bills from `billEmailOf` and not straight from the profile, because it
 * depends on the account record as well.
 */
function contactOf(settings: ClientSettings, me: MeRecord): Contact {
  const { first_name, last_name, phone, email, account_name } = settings.profile;
  return { first_name, last_name, phone, email, account_name, alt_email: billEmailOf(settings, me) };
}
