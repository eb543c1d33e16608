import { Component, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Query } from '~/core/data/query';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import type { Employee, EmployeeDetails } from '../employee';

/** What a page calls the two names, and says when one is missing. */
export type NameTexts = Record<'firstName' | 'lastName', { label: string; missing: string }>;

const nameControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] });

/** An employee's names and e-mail address. The page shows `submission.error()`. */
@Component({
  selector: 'app-employee-form',
  imports: [ButtonComponent, CardComponent, FormDirective, InputComponent],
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
    const { firstName, lastName, email } = this.form.getRawValue();
    await this.save()({ first_name: firstName, last_name: lastName, email });
  });
}
