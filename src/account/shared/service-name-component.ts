import { serviceTitle } from '~/core/format/service-title-pipe';
import { Component, computed, effect, input, untracked } from '@angular/core';
import { FormControl } from '@angular/forms';
import { filter } from 'rxjs';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import type { RequiredTeamService } from '~/booking/shared/service-option';
import { InputComponent } from '~/ui-kit/elements/input/input-component';

/** The account's own name for a service, empty if the service keeps its standard name. */
export function customNameOf({ name, original_name }: RequiredTeamService): string {
  return name && name !== original_name ? name : '';
}

/** A service's standard name, and a field for the account's own name. */
@Component({
  selector: 'app-service-name',
  imports: [InputComponent],
  template: `
    <span>{{ title() }}</span>
    <vesk-input isName label="Your Custom Name" icon="assets/svg/pencil.svg" [form]="name" />
  `,
  host: { role: 'group', '[attr.aria-label]': 'title()' },
})
export class ServiceNameComponent {
  protected readonly name = new FormControl('', { nonNullable: true });
  protected readonly title = computed(() => serviceTitle(this.service().original_name ?? ''));

  readonly service = input.required<RequiredTeamService>();
  readonly typed = outputFromObservable(this.name.valueChanges.pipe(filter(() => this.name.dirty)));

  constructor() {
    effect(() => {
      const stored = customNameOf(this.service());
      if (this.name.pristine) untracked(() => this.name.setValue(stored));
    });
  }
}
