import { Component, input, output } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { DateTime } from 'luxon';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { isImmediate } from '~/maintenance/shared/task-words';
import type { ConciergeActionSuggestion } from '~/models/concierge-item';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';

const IMMEDIATE = 'Immediate';
const SCHEDULED = 'Scheduled';

/** Changes a step of an action plan. Without `step` it writes a new one, which is to be done at once. */
@Component({
  selector: 'app-step-form',
  imports: [
    ButtonComponent,
    DatepickerComponent,
    FormDirective,
    InputComponent,
    RadioButtonComponent,
    TextareaComponent,
  ],
  template: `
    <form class="fields" [veskForm]="submission">
      <vesk-input isName label="Title" icon="assets/svg/create.svg" [form]="form.controls.title" />
      <vesk-textarea
        label="Description"
        icon="assets/svg/document-text.svg"
        [form]="form.controls.description"
      />
      @if (step()) {
        <vesk-radio-button
          label="When should concierge do this?"
          [items]="timings"
          [form]="form.controls.scheduled"
        />
        @if (form.controls.scheduled.value !== immediate) {
          <vesk-datepicker
            label="Select date"
            icon="assets/svg/calendar.svg"
            errorMessage="Please select a date."
            noPastDates
            [form]="form.controls.date"
          />
        }
      }
      <div class="buttons">
        <vesk-button class="secondary" text="Save" [action]="save" />
        <vesk-button class="secondary" type="button" text="Cancel" [action]="cancel" />
      </div>
    </form>
  `,
  styles: `
    .buttons {
      display: flex;
      justify-content: flex-end;
      gap: 12px;
    }
  `,
})
export class StepFormComponent {
  readonly step = input<ConciergeActionSuggestion>();
  readonly saved = output<ConciergeActionSuggestion>();
  readonly cancelled = output();

  protected readonly immediate = IMMEDIATE;
  protected readonly timings = [
    { value: IMMEDIATE, viewValue: 'Immediately' },
    { value: SCHEDULED, viewValue: 'Scheduled for a date' },
  ];

  protected readonly form = new FormGroup({
    title: new FormControl('', { nonNullable: true }),
    description: new FormControl('', { nonNullable: true }),
    scheduled: new FormControl(IMMEDIATE, { nonNullable: true }),
    date: new FormControl<Date | null>({ value: null, disabled: true }, Validators.required),
  });
  protected readonly submission = new Submission(this.form, () => {
    const step = this.step();
    return step && { ...step, scheduled: isImmediate(step.scheduled) ? IMMEDIATE : SCHEDULED };
  });

  protected readonly save = this.submission.action(() => {
    // `value` leaves out a disabled date.
    const { title = '', description = '', date } = this.form.value;
    this.saved.emit({
      title,
      description,
      scheduled: date ? DateTime.fromJSDate(date).toFormat('yyyy-MM-dd') : IMMEDIATE,
    });
  });
  protected readonly cancel = () => this.cancelled.emit();

  constructor() {
    const { scheduled, date } = this.form.controls;
    scheduled.valueChanges.subscribe((timing) => (timing === SCHEDULED ? date.enable() : date.disable()));
  }
}
