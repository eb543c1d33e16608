import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import type { LocationData } from '../location-data';
import { PropertyActions } from '../property-actions';
import type { PropertyCodes } from '../property-codes';
import { LocationFactsComponent } from './location-facts-component';
import { type LocationFact, locationFacts } from './location-facts';
import { LOCATION_KINDS, type LocationKind } from './location-kind';
import { LocationModalComponent } from './location-modal-component';

/** What is known of the place around a property, and what can be asked for there. Nothing is shown without either. */
@Component({
  selector: 'app-location-card',
  imports: [
    CardComponent,
    LocationFactsComponent,
    LocationModalComponent,
    PillButtonComponent,
    TranslatePipe,
  ],
  template: `
    @if (kinds().length) {
      <vesk-card>
        <h2>{{ 'Around here' | translate }}</h2>
        <div class="kinds">
          @for (kind of kinds(); track kind.key) {
            <vesk-pill-button
              [image]="'assets/svg/' + kind.icon + '.svg'"
              [text]="kind.title"
              [selected]="kind.key === selected()"
              (buttonClick)="selected.set(kind.key === selected() ? null : kind.key)"
            >
              @if (kind.headline) {
                <strong>{{ kind.headline }}</strong>
              }
            </vesk-pill-button>
          }
        </div>
        @if (windowService.isDesktopRes) {
          @if (open(); as kind) {
            <app-location-facts [kind]="kind.key" [facts]="kind.facts" [propertyName]="propertyName()" />
          }
        } @else {
          <app-location-modal
            [type]="open()?.key ?? null"
            [facts]="open()?.facts ?? []"
            [propertyName]="propertyName()"
            (closed)="selected.set(null)"
          />
        }
      </vesk-card>
    }
  `,
  styleUrl: './location-card-component.scss',
})
export class LocationCardComponent {
  private readonly actions = inject(PropertyActions);
  protected readonly windowService = inject(WindowService);

  readonly propertyName = input.required<string>();
  readonly location = input<LocationData>();
  readonly codes = input<PropertyCodes>();

  protected readonly kinds = computed(() =>
    (Object.keys(LOCATION_KINDS) as LocationKind[])
      .map((key) => ({ key, ...LOCATION_KINDS[key], facts: this.factsOf(key) }))
      .map((kind) => ({ ...kind, headline: headlineOf(kind) }))
      .filter(({ facts }) => facts.length || this.actions.canAsk),
  );
  protected readonly selected = linkedSignal<string, LocationKind | null>({
    source: this.propertyName,
    computation: () => null,
  });
  protected readonly open = computed(() => this.kinds().find(({ key }) => key === this.selected()));

  private factsOf(kind: LocationKind): LocationFact[] {
    return locationFacts(kind, this.location(), this.codes());
  }
}

/** What is worth knowing without a press. */
function headlineOf({ facts }: { facts: LocationFact[] }): string {
  return facts.find(({ label }) => label === 'Temperature' || label === 'Pickup Day')?.value ?? '';
}
