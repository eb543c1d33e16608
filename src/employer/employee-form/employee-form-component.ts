import { Component, computed, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Query } from '~/core/data/query';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { translate } from '~/core/translation/translation-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import type { Employee, EmployeeDetails } from '../employee';

/** The labels of the two names, and the message if one is missing. */
export type NameTexts = Record<'firstName' | 'lastName', { label: string; missing: string }>;

const nameControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] });

/** An employee's names and e-mail address. The page shows `submission.error()`. */
@Component({
  selector: 'app-employee-form',
  imports: [ButtonComponent, CardComponent, FormDirective, InputComponent, RadioButtonComponent],
  template: `
    <form class="fields" [veskForm]="submission">
      <vesk-card>
        <div class="fields">
          @for (name of names; track name) {
            <vesk-input
              isName
              icon="assets/svg/person-circle.svg"
              autoComplete="off"
              [label]="texts()[name].label"
              [errorMessage]="texts()[name].missing"
              [form]="form.controls[name]"
            />
          }
          <vesk-input
            label="Email *"
            icon="assets/svg/mail.svg"
            type="email"
            autoComplete="off"
            errorMessage="Please enter a valid email"
            [form]="form.controls.email"
          />
          @if (asksWho()) {
            <vesk-radio-button
              label="Is this another person?"
              [items]="answers"
              [form]="form.controls.isSamePerson"
            />
          }
        </div>
      </vesk-card>
      <vesk-button class="primary" [text]="buttonText()" [action]="submit" />
    </form>
  `,
})
export class EmployeeFormComponent {
  readonly employee = input<Query<Employee>>();
  readonly texts = input.required<NameTexts>();
  readonly buttonText = input.required<string>();
  readonly save = input.required<(details: EmployeeDetails) => Promise<void>>();

  protected readonly names = ['firstName', 'lastName'] as const;
  protected readonly form = new FormGroup({
    firstName: nameControl(),
    lastName: nameControl(),
    email: new FormControl('', { nonNullable: true, validators: CustomValidators.validateEmail }),
    isSamePerson: new FormControl<boolean | null>(null),
  });
  protected readonly answers = [
    { value: false, viewValue: 'Yes, they get what is left of the credit' },
    { value: true, viewValue: 'No, the credit stays where it is' },
  ];

  private readonly email = toSignal(this.form.controls.email.valueChanges, { initialValue: '' });
  protected readonly asksWho = computed(() => {
    const { is_customers_email, source_user_email } = this.employee()?.data() ?? {};
    const email = this.email().trim().toLowerCase();
    return !!is_customers_email && !!email && email !== source_user_email?.toLowerCase();
  });

  readonly submission = new Submission(this.form, () => {
    const employee = this.employee()?.data();
    return (
      employee && {
        firstName: employee.source_user_first_name,
        lastName: employee.source_user_last_name,
        email: employee.source_user_email,
      }
    );
  });

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
  }

  protected readonly submit = this.submission.action(async () => {
    const employee = this.employee();
    if (employee) await this.submission.renew(employee);
    const { firstName, lastName, email, isSamePerson } = this.form.getRawValue();
    const asksWho = this.asksWho();
    if (asksWho && isSamePerson === null)
      throw new Error(translate('Please say whether this is another person.'));
    await this.save()({
      first_name: firstName,
      last_name: lastName,
      email,
      ...(asksWho && { is_same_person: isSamePerson }),
    });
  });
}
