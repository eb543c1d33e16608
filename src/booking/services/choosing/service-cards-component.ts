import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  TemplateRef,
  booleanAttribute,
  computed,
  contentChild,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SelectItem } from '~/models/select-item';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { uniqueFieldId } from '~/ui-kit/elements/form-field/unique-field-id';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { ServiceOption } from '../../shared/service-option';
import type { Frequency } from '../frequencies';
import { ChipChoiceComponent } from './chip-choice-component';

/**
 * Shows the services to choose from. The card of the chosen service also has its frequencies, and the page's
 * `#details`.
 *
 *     <app-service-cards [services]="list" [selected]="key()" [priceOf]="priceOf" (serviceChange)="choose($event)">
 *       <ng-template #details>…</ng-template>
 *     </app-service-cards>
 */
@Component({
  selector: 'app-service-cards',
  imports: [
    AlertComponent,
    ChipChoiceComponent,
    ImageComponent,
    NgTemplateOutlet,
    ServiceTitlePipe,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './service-cards-component.html',
  styleUrl: './service-cards-component.scss',
})
export class ServiceCardsComponent {
  readonly services = input.required<readonly ServiceOption[]>();
  /** The key of the chosen service. */
  readonly selected = input<string | null>();
  /** Returns markup, from `getDisplayPriceForJob`. Without it, the cards show no price. */
  readonly priceOf = input<((service: ServiceOption) => string) | null>();
  /** The frequencies of the chosen service. */
  readonly frequencies = input<readonly SelectItem<Frequency>[]>([]);
  readonly frequency = input<Frequency | null>();
  readonly frequencyColumns = input(2);
  /** The frequencies behind "More". */
  readonly rareFrequencies = input<readonly Frequency[]>([]);
  /** The choice after which the other cards are hidden behind "Show More Services". */
  readonly collapseAfter = input<'service' | 'frequency' | 'never'>('service');
  /** Whether all cards are shown until the next choice. */
  readonly expanded = model(false);
  readonly showImages = input(false, { transform: booleanAttribute });
  /** The keys of the services that are tagged as popular. */
  readonly popular = input<readonly string[]>([]);

  /** Emits only if another service is chosen. */
  readonly serviceChange = output<ServiceOption>();
  /** Emits for every press, even on the chosen frequency. */
  readonly frequencyChange = output<Frequency>();

  protected readonly details = contentChild('details', { read: TemplateRef });
  protected readonly name = uniqueFieldId();
  protected readonly showsAllFrequencies = signal(false);

  protected readonly listed = computed(() => {
    const chosen = this.services().filter(({ key }) => key === this.selected());
    const after = this.collapseAfter();
    const isOpen = this.expanded() || after === 'never' || (after === 'frequency' && !this.frequency());
    return isOpen || !chosen.length ? this.services() : chosen;
  });
  protected readonly listedFrequencies = computed(() =>
    this.frequencies().filter(
      ({ value }) =>
        this.showsAllFrequencies() || value === this.frequency() || !this.rareFrequencies().includes(value),
    ),
  );

  protected chooseService(service: ServiceOption): void {
    this.expanded.set(false);
    if (service.key !== this.selected()) this.serviceChange.emit(service);
  }

  protected chooseFrequency(frequency: Frequency): void {
    this.expanded.set(false);
    this.frequencyChange.emit(frequency);
  }
}
