import { Component, computed, input, output } from '@angular/core';
import { PopupOverlayComponent } from '~/ui-kit/layout/popup-overlay/popup-overlay-component';
import { LocationFactsComponent } from './location-facts-component';
import type { LocationFact } from './location-facts';
import { LOCATION_KINDS, type LocationKind } from './location-kind';

/** The facts of one kind in a sheet, for narrow windows. Its host opens and closes it by the kind. */
@Component({
  selector: 'app-location-modal',
  imports: [LocationFactsComponent, PopupOverlayComponent],
  template: `
    <vesk-popup-overlay
      position="bottom"
      maxHeight="70vh"
      [isOpen]="type() !== null"
      [title]="title()"
      (closed)="closed.emit()"
    >
      @if (type(); as kind) {
        <app-location-facts
          [kind]="kind"
          [facts]="facts()"
          [propertyName]="propertyName()"
          (asked)="closed.emit()"
        />
      }
    </vesk-popup-overlay>
  `,
})
export class LocationModalComponent {
  readonly type = input.required<LocationKind | null>();
  readonly facts = input.required<readonly LocationFact[]>();
  readonly propertyName = input.required<string>();
  readonly closed = output();

  protected readonly title = computed(() => {
    const kind = this.type();
    return kind ? LOCATION_KINDS[kind].title : '';
  });
}
