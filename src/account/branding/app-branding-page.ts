import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { type Attachment, AttachmentService, PHOTOS } from '~/core/media/attachment-service';
import { PickCancelled } from '~/core/media/file-picker-service';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ColorPickerComponent } from '~/ui-kit/elements/color-picker/color-picker-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ClientService } from '../shared/client-service';

const DEFAULT_COLOR = '#1D2125';
/** The back end's word for the default logo. */
const NIL = 'nil';

type LogoOption = typeof NIL | 'image';

const LOGO_OPTIONS: SelectItem<LogoOption>[] = [
  { value: NIL, viewValue: 'Default logo' },
  { value: 'image', viewValue: 'Upload image' },
];

/** Changes the colour and the logo of the account's menu. */
@Component({
  selector: 'app-app-branding-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ColorPickerComponent,
    ErrorMessageComponent,
    ForAdminsComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    RadioButtonComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './app-branding-page.html',
  styles: `
    .preview {
      width: 100%;
      max-height: 240px;
      object-fit: contain;
    }
    .attachment {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 6px;
      overflow-wrap: anywhere;
    }
  `,
})
export class AppBrandingPage {
  private readonly client = inject(ClientService);
  private readonly attachments = inject(AttachmentService);
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);

  protected readonly isAdmin = inject(Viewer).isAdmin;
  protected readonly logoOptions = LOGO_OPTIONS;
  protected readonly settings = query(() => this.client.settings);
  private readonly storedLogo = computed(() => {
    const logo = this.settings.data()?.white_label.logo;
    return logo && logo !== NIL ? logo : null;
  });

  protected readonly form = new FormGroup({
    color: new FormControl(DEFAULT_COLOR, {
      nonNullable: true,
      validators: [Validators.required, Validators.pattern(/^#[\da-f]{6}$/i)],
    }),
    logo: new FormControl<LogoOption>(NIL, { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form, () => {
    const background = this.settings.data()?.white_label.background;
    const logo: LogoOption = this.storedLogo() ? 'image' : NIL;
    return { color: background?.includes('#') ? background : DEFAULT_COLOR, logo };
  });
  protected readonly logoOption = toSignal(this.form.controls.logo.valueChanges, { initialValue: NIL });

  /** The logo that was uploaded on this page. Null if the logo was removed: saving then deletes it. */
  protected readonly logoAttachment = signal<Attachment | null | undefined>(undefined);
  protected readonly logoUrl = computed(() => {
    const attachment = this.logoAttachment();
    return attachment === undefined ? this.storedLogo() : (attachment?.url ?? null);
  });
  protected readonly logoError = signal('');

  protected readonly submit = this.submission.action(async ({ color: background, logo }) => {
    const isLogoChanged = logo !== undefined || this.logoAttachment() !== undefined;
    await this.client.saveClientSettings({
      white_label: {
        ...(background && { background }),
        ...(isLogoChanged && { logo: this.logoOption() === NIL ? NIL : this.logoUrl() }),
      },
    });
    // Updates menu and bars. The save has worked, even if this read fails.
    await this.client.getMe(true).catch(() => undefined);
    await this.panel.leavePage(this.params);
  });

  protected revertColor(): void {
    this.form.controls.color.markAsDirty();
    this.form.controls.color.setValue(DEFAULT_COLOR);
  }

  protected async addLogoAttachment(): Promise<void> {
    this.logoError.set('');
    try {
      this.logoAttachment.set(await this.attachments.addAttachment('concierge-attachments', PHOTOS));
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.logoError.set(errorMessage(error));
    }
  }

  protected removeLogo(): void {
    this.logoError.set('');
    this.logoAttachment.set(null);
  }
}
