import { Component, input, output } from '@angular/core';
import { PopupOverlayComponent } from '~/ui-kit/layout/popup-overlay/popup-overlay-component';
import { LocationFactsComponent } from './location-facts-component';
import type { FactSection } from './location-facts';
import { LOCATION_KINDS, type LocationKind } from './location-kind';

/** The facts of one kind in a sheet, for narrow windows. The sheet is open while its host shows it. */
@Component({
  selector: 'app-location-modal',
  imports: [LocationFactsComponent, PopupOverlayComponent],
  template: `
    <vesk-popup-overlay
      position="bottom"
      maxHeight="70vh"
      isOpen
      [title]="kinds[type()].sheetTitle"
      (closed)="closed.emit()"
    >
      <app-location-facts
        [kind]="type()"
        [facts]="facts()"
        [isLoading]="isLoading()"
        [propertyName]="propertyName()"
        (asked)="closed.emit()"
      />
    </vesk-popup-overlay>
  `,
})
export class LocationModalComponent {
  readonly type = input.required<LocationKind>();
  readonly facts = input.required<readonly FactSection[]>();
  readonly isLoading = input(false);
  readonly propertyName = input.required<string>();
  readonly closed = output();

  protected readonly kinds = LOCATION_KINDS;
}
