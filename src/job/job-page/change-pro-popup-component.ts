import { Component, type OnInit, input, output } from '@angular/core';
import { Submission } from '~/core/forms/submission';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { BookingDetails } from '~/models/booking-details';
import type { Pro } from '~/models/pro';
import { NewProFieldsComponent } from '~/pros/shared/new-pro/new-pro-fields-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FormPopupComponent } from '~/ui-kit/elements/form-popup/form-popup-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { ProAssignment } from '../assign-pro/pro-assignment';

/** Gives the job to another pro, in a dialog that stays open as long as this component exists. */
@Component({
  selector: 'app-change-pro-popup',
  imports: [
    ErrorMessageComponent,
    FormPopupComponent,
    NewProFieldsComponent,
    RadioButtonComponent,
    SelectComponent,
    TranslatePipe,
  ],
  template: `
    @let controls = assignment.form.controls;
    <vesk-form-popup
      isOpen
      formType="custom"
      [header]="assignment.title()"
      [saveText]="assignment.buttonText()"
      [saveAction]="confirmChangePro"
      (cancelAction)="closed.emit()"
    >
      @if (assignment.replaced(); as names) {
        <p>{{ 'The new pro comes in the place of {names}.' | translate: { names } }}</p>
      }
      <vesk-radio-button
        label="What do you want to do?"
        [items]="assignment.choiceItems()"
        [form]="controls.existingOrNew"
      />
      @if (assignment.isNew()) {
        <app-new-pro-fields
          nameLabel="Their Name*"
          emailLabel="Their Email*"
          [form]="controls.contact"
          [submitted]="submission.submitted()"
        />
      } @else {
        <vesk-select
          label="Select Pro"
          icon="assets/svg/person.svg"
          [items]="assignment.proItems()"
          [form]="controls.privatePro"
          [submitted]="submission.submitted()"
        />
      }
      <vesk-error-message [text]="submission.error()" />
    </vesk-form-popup>
  `,
})
export class ChangeProPopupComponent implements OnInit {
  readonly booking = input.required<BookingDetails>();
  readonly privatePros = input.required<Pro[]>();
  readonly closed = output();

  protected readonly assignment = new ProAssignment(this.privatePros, this.booking);
  protected readonly submission = new Submission(this.assignment.form);
  protected readonly confirmChangePro = this.submission.action(async () => {
    await this.assignment.send(this.booking());
    this.closed.emit();
  });

  ngOnInit(): void {
    const [first] = this.booking().booking.current_job.homekeepers;
    const current = this.privatePros().find(({ id }) => id === first?.id);
    if (current && this.assignment.isChange()) this.assignment.form.controls.privatePro.setValue(current.id);
  }
}
