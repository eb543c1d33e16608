import { Component, input } from '@angular/core';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { RoleChoice } from './role-choice';
import { ROLE_ITEMS } from './roles';

/** The fields of a `RoleChoice`. The content, which explains the roles, stands below the first field. */
@Component({
  selector: 'app-role-choice',
  imports: [InputComponent, SelectComponent, TextComponent],
  templateUrl: './role-choice-component.html',
  styles: `
    :host:empty {
      display: none;
    }
  `,
  host: { class: 'fields' },
})
export class RoleChoiceComponent {
  readonly choice = input.required<RoleChoice>();
  readonly firstTeamHeading = input.required<string>();

  protected readonly roleItems = ROLE_ITEMS;
}
