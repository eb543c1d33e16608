import { Component, computed, inject } from '@angular/core';
import { controlOf } from '~/core/forms/control-of';
import { translate } from '~/core/translation/translation-service';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { BookChoices } from '../book-choices';
import { BookOrder } from '../book-order';
import { BookSteps } from '../book-steps';
import { StepButtonsComponent } from './step-buttons-component';

@Component({
  selector: 'app-location-step',
  imports: [LoadErrorComponent, SelectComponent, StepButtonsComponent],
  template: `
    @if (choices.properties.data()) {
      <vesk-select
        icon="assets/svg/location.svg"
        helperText="Location"
        [items]="items()"
        [form]="field"
        (optionChange)="choose($event)"
      />
    } @else {
      <vesk-load-error [query]="choices.properties" />
    }
    <app-step-buttons />
  `,
  styleUrl: './step.scss',
})
export class LocationStepComponent {
  private readonly steps = inject(BookSteps);
  private readonly order = inject(BookOrder);
  protected readonly choices = inject(BookChoices);

  protected readonly field = controlOf(() => this.choices.property()?.id);
  protected readonly items = computed(() => {
    const { properties, property, isReschedule } = this.choices;
    // Moved work stays at its property.
    const offered = properties.data()?.filter(({ id }) => !isReschedule() || id === property()?.id) ?? [];
    return offered.map(({ id, address_name, address1 }) => ({
      value: id,
      viewValue: address_name || address1 || translate('Address {id}', { id }),
      isName: true,
    }));
  });

  protected choose(id: number): void {
    this.choices.chooseProperty(id);
    this.order.forgetDeclinedCard();
    void this.steps.goNext();
  }
}
