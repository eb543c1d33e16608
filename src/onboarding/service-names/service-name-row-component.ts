import { Component, input } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { customNameOf } from '~/account/shared/service-name-component';
import type { RequiredTeamService } from '~/booking/shared/service-option';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';

/** A service's original name, the field for the account's own name, and the button that saves it. */
@Component({
  selector: 'app-service-name-row',
  imports: [ButtonComponent, FormDirective, InputComponent],
  template: `
    <span>{{ service().original_name }}</span>
    <form [veskForm]="submission">
      <vesk-input icon="assets/svg/create.svg" placeholder="Enter custom name (optional)" [form]="name" />
      <vesk-button text="Save" [action]="saveName" />
    </form>
  `,
  styleUrl: './service-name-row-component.scss',
  host: { role: 'group', '[attr.aria-label]': 'service().original_name' },
})
export class ServiceNameRowComponent {
  readonly service = input.required<RequiredTeamService>();
  readonly save = input.required<(service: RequiredTeamService, name: string) => Promise<void>>();

  protected readonly name = new FormControl('', { nonNullable: true });
  protected readonly submission = new Submission(new FormGroup({ name: this.name }), () => ({
    name: customNameOf(this.service()),
  }));
  protected readonly saveName = this.submission.action(() => this.save()(this.service(), this.name.value));
}
