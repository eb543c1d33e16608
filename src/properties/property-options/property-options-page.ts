import { Component, DestroyRef, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { endPartnerFlow, isInPartnerFlow } from '~/auth/shared/partner-offer';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { query } from '~/core/data/query';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CameraProvider } from '~/core/media/camera-provider';
import type { PickedFile } from '~/core/media/picked-file';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import type { ClientSettings } from '~/models/client-settings';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { AccessIntroComponent } from '../access-notes/access-intro-component';
import { AccessNotes } from '../shared/access-notes/access-notes';
import { AccessNotesComponent } from '../shared/access-notes/access-notes-component';
import { DeletePropertyService } from '../delete-property-service';
import { PropertyMissingComponent } from '../shown-property/property-missing-component';
import { ShownProperty } from '../shown-property/shown-property';

/** A message, for example from a chat, that is offered as the note on how to get in. */
interface AccessMessage {
  message: string;
  files?: { file: PickedFile }[];
}

const CANNOT_DELETE = {
  icon: 'alert-circle',
  header: 'Cannot Delete Property',
  body: 'This address has scheduled jobs. Please cancel the jobs for this property before deleting this property.',
  buttonText: 'Ok',
  buttonRoute: 'more',
} satisfies SuccessPageParams;

/**
 * What a pro needs to reach, enter and leave a property. Parameters: those of `ShownProperty`, and:
 *
 * - After a booking: `isNormalBookingFlow`, with `isJobRequest` if a pro has still to accept. The page then asks for
 *   the person's e-mail and phone, too.
 * - To edit the property: `hasLockDevicesIntegrated`, `howToGetInParams`.
 */
@Component({
  selector: 'app-property-options-page',
  imports: [
    AccessIntroComponent,
    AccessNotesComponent,
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    InputInternationalPhoneComponent,
    PropertyMissingComponent,
    RowComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  templateUrl: './property-options-page.html',
})
export class PropertyOptionsPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  protected readonly deletion = inject(DeletePropertyService);
  private readonly analytics = inject(AnalyticsService);
  private readonly camera = inject(CameraProvider);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly lifetime = inject(DestroyRef);
  protected readonly inPanel = inject(IN_PANEL);

  protected readonly isBooking = this.params.get<boolean>('isNormalBookingFlow') === true;
  protected readonly title = this.findTitle();
  protected readonly hasSmartLock = this.params.get<boolean>('hasLockDevicesIntegrated') === true;
  /** Partners have already asked for e-mail and phone. */
  protected readonly asksForContact = this.isBooking && !this.isPartnerFlow();

  protected readonly property = new ShownProperty();
  private readonly settings = query(() => (this.asksForContact ? this.client.settings : null));

  protected readonly notes = new AccessNotes(this.property.data);
  protected readonly contact = new FormGroup({
    email: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.validateEmail],
    }),
    phone: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly submission = new Submission(this.contact, () => this.settings.data()?.profile);

  constructor() {
    if (!this.asksForContact) this.contact.disable();
    if (this.isBooking) this.reportPurchase();
    else void this.offerMessage();
  }

  protected readonly save = this.submission.action(async (contact) => {
    const id = this.property.id();
    if (!id) return;
    await this.notes.save(id, this.notes.fields.changes());
    // Saves one by one, so that a taken e-mail address does not stop the phone number.
    for (const [name, value] of Object.entries(contact)) await this.saveContact({ [name]: value });
    if (this.lifetime.destroyed || (this.isBooking && this.wayToSchedule.returnToTask())) return;
    await this.navCtrl.navigateForward(overviewPath(id));
  });

  /** A failure does not stop `save`: the notes are saved, and after a booking this page has no other way out. */
  private readonly saveContact = pressAction((profile: Partial<ClientSettings['profile']>) =>
    this.client.saveClientSettings({ profile }),
  );

  protected async deleteProperty(): Promise<void> {
    const property = this.property.data();
    if (property?.plans?.length) return this.panel.navigateTo('success', CANNOT_DELETE);
    if (!property || !(await this.deletion.deleteProperty(property))) return;
    if (await this.deletion.wasTheLast()) await this.panel.navigateTo('add-property', {}, { only: true });
    else await this.navCtrl.navigateForward('more');
  }

  private findTitle(): string {
    if (!this.isBooking) return 'Edit Property';
    return this.params.get<boolean>('isJobRequest') ? 'Job Requested!' : "You're Scheduled!";
  }

  /** Keeps the answer for a reload, since the first call forgets the partner. */
  private isPartnerFlow(): boolean {
    const isPartnerFlow = this.params.get<boolean>('isPartnerFlow') ?? isInPartnerFlow();
    this.params.set({ isPartnerFlow });
    endPartnerFlow();
    return isPartnerFlow;
  }

  private reportPurchase(): void {
    if (this.params.get<boolean>('isReported')) return;
    this.params.set({ isReported: true });
    this.analytics.trackFirstPurchase();
  }

  private async offerMessage(): Promise<void> {
    const offer = this.params.get<AccessMessage>('howToGetInParams');
    if (!offer) return;
    const answer = await this.util.showAlert(
      'Alert',
      'We will paste your message to "How to Get In" input, this action will overwrite the current message. Should we proceed?',
      false,
      [
        { text: 'Cancel', role: 'cancel' },
        { text: 'Yes', role: 'confirm' },
      ],
    );
    this.params.set({ howToGetInParams: undefined });
    if (answer !== 'confirm') return;
    const { home_access: access } = this.notes.form.controls;
    access.setValue(offer.message);
    access.markAsDirty();
    const file = offer.files?.[0]?.file;
    if (file) this.notes.photos.access.append([await this.camera.getSquaredImage(file)]);
  }
}
