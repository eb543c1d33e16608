import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ServiceCardsComponent } from '../../../services/choosing/service-cards-component';
import { DynamicBookingFormComponent } from '../../../services/form/dynamic-booking-form-component';
import type { Frequency } from '../../../services/frequencies';
import { frequencyItems, getDisplayPriceForJob, getSavingsText } from '../../../services/prices/price-rules';
import type { ServiceOption } from '../../../shared/service-option';
import { BookChoices } from '../book-choices';
import { BookSteps } from '../book-steps';
import { ProSelectComponent } from './pro-select-component';
import { StepButtonsComponent } from './step-buttons-component';

@Component({
  selector: 'app-details-step',
  imports: [
    AlertComponent,
    DynamicBookingFormComponent,
    LoadErrorComponent,
    ProSelectComponent,
    ServiceCardsComponent,
    StepButtonsComponent,
    TranslatePipe,
  ],
  templateUrl: './details-step-component.html',
  styleUrl: './step.scss',
})
export class DetailsStepComponent {
  private readonly steps = inject(BookSteps);
  protected readonly choices = inject(BookChoices);

  protected readonly popular = computed(() =>
    this.choices.services().flatMap(({ key, title }) => (title.includes('2.5') ? key : [])),
  );
  protected readonly frequencies = computed(() => {
    const [service, prices] = [this.choices.service(), this.choices.terms.prices()];
    if (!service || !prices || this.choices.hidesFrequency()) return [];
    return frequencyItems(service, this.choices.isPrivate(), prices);
  });
  protected readonly savingsText = computed(() => {
    const [service, prices] = [this.choices.service(), this.choices.terms.prices()];
    const isChosen = this.choices.showsCards() && this.choices.frequency();
    return service && prices && isChosen ? getSavingsText(this.priced(service), prices) : '';
  });

  protected readonly priceOf = (service: ServiceOption): string => {
    const prices = this.choices.terms.prices();
    return prices ? getDisplayPriceForJob(this.priced(service), prices) : '';
  };

  protected selectService({ key }: ServiceOption): void {
    this.choices.chooseService(key);
    if (this.choices.hidesFrequency()) void this.steps.goNext();
  }

  protected selectFrequency(frequency: Frequency): void {
    this.choices.chooseFrequency(frequency);
    void this.steps.goNext();
  }

  private priced(service: ServiceOption) {
    return { service, frequency: this.choices.frequency() ?? null, isPrivate: this.choices.isPrivate() };
  }
}
