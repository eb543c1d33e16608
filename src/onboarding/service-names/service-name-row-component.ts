import { Component, effect, input, untracked } from '@angular/core';
import { FormControl } from '@angular/forms';
import { customNameOf } from '~/account/shared/service-name-component';
import type { RequiredTeamService } from '~/booking/shared/service-option';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';

/** A service's original name, the field for the account's own, and the button that saves it. */
@Component({
  selector: 'app-service-name-row',
  imports: [ButtonComponent, InputComponent],
  template: `
    <span>{{ service().original_name }}</span>
    <div>
      <vesk-input icon="assets/svg/create.svg" placeholder="Enter custom name (optional)" [form]="name" />
      <vesk-button text="Save" [action]="saveName" />
    </div>
  `,
  styleUrl: './service-name-row-component.scss',
  host: { role: 'group', '[attr.aria-label]': 'service().original_name' },
})
export class ServiceNameRowComponent {
  protected readonly name = new FormControl('', { nonNullable: true });

  readonly service = input.required<RequiredTeamService>();
  readonly save = input.required<(service: RequiredTeamService, name: string) => Promise<void>>();

  protected readonly saveName = () => this.save()(this.service(), this.name.value);

  constructor() {
    effect(() => {
      const stored = customNameOf(this.service());
      if (this.name.pristine) untracked(() => this.name.setValue(stored));
    });
  }
}
