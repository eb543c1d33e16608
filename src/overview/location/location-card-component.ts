import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import type { Query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { WeatherIconPipe } from '~/ui-kit/layout/pipes/weather-icon-pipe';
import type { LocationData } from '../location-data';
import type { PropertyCodes } from '../property-codes';
import { LocationFactsComponent } from './location-facts-component';
import { locationFacts } from './location-facts';
import { LOCATION_KINDS, type LocationKind } from './location-kind';
import { LocationModalComponent } from './location-modal-component';

/** What is known of the place around a property, and what can be requested there. */
@Component({
  selector: 'app-location-card',
  imports: [
    CardComponent,
    ImageComponent,
    LocationFactsComponent,
    LocationModalComponent,
    PillButtonComponent,
    TranslatePipe,
    WeatherIconPipe,
  ],
  templateUrl: './location-card-component.html',
  styleUrl: './location-card-component.scss',
})
export class LocationCardComponent {
  protected readonly windowService = inject(WindowService);

  readonly propertyName = input.required<string>();
  readonly place = input.required<Query<LocationData>>();
  readonly codes = input.required<Query<PropertyCodes>>();
  /** The kind whose facts are open. */
  readonly kind = model<LocationKind | null>(null);

  protected readonly conditions = computed(() => this.place().data()?.attributes?.weather?.data?.conditions);
  protected readonly topics = computed(() =>
    (Object.keys(LOCATION_KINDS) as LocationKind[]).map((kind) => ({
      kind,
      ...LOCATION_KINDS[kind],
      facts: locationFacts(kind, this.place().data(), this.codes().data()),
      isLoading: this.place().pending() || (kind === 'ordinances' && this.codes().pending()),
    })),
  );
  protected readonly open = computed(() => this.topics().find(({ kind }) => kind === this.kind()));

  private readonly factsHeader = viewChild('factsHeader');
  /** The kind just opened. Its facts scroll into sight, unlike facts that stay open from the property before. */
  private readonly pressed = signal<LocationKind | null>(null);

  constructor() {
    const card = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.pressed() && this.factsHeader()) card.scrollIntoView({ block: 'nearest' });
    });
  }

  protected toggle(kind: LocationKind): void {
    this.kind.update((open) => (open === kind ? null : kind));
    this.pressed.set(this.kind());
  }
}
