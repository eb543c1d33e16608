import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { NEW_SHOP, OTHER_SHOP, type WhereToOrderControls, whereToOrderItems } from './where-to-order';

/** Where to order an item: at a connected shop, at a shop whose login is asked for here, or anywhere else. */
@Component({
  selector: 'app-where-to-order',
  imports: [InputComponent, SelectComponent, TextareaComponent, TranslatePipe],
  template: `
    @let fields = controls();
    <vesk-select label="Where to order" [items]="options()" [form]="fields.whereToOrder" />
    @if (choice() === other) {
      <vesk-textarea
        label="Where to order details"
        errorMessage="Please fill in all the required fields."
        [form]="fields.whereToOrderOther"
      />
    } @else if (shopToConnect(); as shop) {
      <div>
        <h3 class="header-inline no-margin">{{ 'Add Restocking Integration' | translate }}</h3>
        <span class="secondary-body-inline">{{
          'Please provide the credentials for {shop}:' | translate: { shop }
        }}</span>
      </div>
      <vesk-input
        label="Username"
        autoComplete="off"
        errorMessage="Please enter a username"
        [form]="fields.conciergeLogin"
      />
      <vesk-input
        label="Password"
        type="password"
        autoComplete="new-password"
        errorMessage="Please enter a password"
        [form]="fields.conciergePassword"
      />
      <vesk-textarea
        label="Notes"
        errorMessage="Please fill in all the required fields."
        [form]="fields.conciergeNotes"
      />
    }
  `,
  host: { class: 'fields' },
})
export class WhereToOrderComponent {
  private readonly viewer = inject(Viewer);
  private readonly reservations = inject(GuestReservationsService);

  readonly controls = input.required<WhereToOrderControls>();
  /** The value of `whereToOrder`. */
  readonly choice = input.required<string>();

  protected readonly other = OTHER_SHOP;
  private readonly types = query(() => this.reservations.sourceTypes());
  private readonly sources = query(() => this.reservations.sources());
  protected readonly options = computed(() => {
    const sources = this.sources.data();
    const items = whereToOrderItems((sources && this.types.data()) ?? [], sources ?? []);
    return items.filter(({ value }) => !this.viewer.isMember() || !value.startsWith(NEW_SHOP));
  });
  protected readonly shopToConnect = computed(
    () =>
      this.choice().startsWith(NEW_SHOP) &&
      this.options().find(({ value }) => value === this.choice())?.viewValue,
  );
}
