import { NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, computed, input } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { PhotoCaptionComponent } from '../photo-notes/photo-caption-component';
import type { AccessNotes } from './access-notes';

const options = <T>(...entries: [text: string, value: T][]): SelectItem<T>[] =>
  entries.map(([viewValue, value]) => ({ viewValue, value }));

/** The three cards of an `AccessNotes`, one below the other. */
@Component({
  selector: 'app-access-notes',
  imports: [
    CardComponent,
    ImageComponent,
    NgTemplateOutlet,
    PhotoCaptionComponent,
    RowComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
  ],
  templateUrl: './access-notes-component.html',
  host: { class: 'fields' },
})
export class AccessNotesComponent {
  readonly notes = input.required<AccessNotes>();
  /** Whether the property's lock is connected and gives pros a code by itself. */
  readonly hasSmartLock = input(false, { transform: booleanAttribute });

  protected readonly parkingTypes = options(['Free', false], ['Paid', true]);
  protected readonly freeSpots = options(
    ['Street', 'street'],
    ['My Spot / Driveway', 'myspot'],
    ['Guest Parking', 'guest'],
  );
  protected readonly paidSpots = options(['Meter', 'meter'], ['Paid Lot', 'paidlot']);
  protected readonly payOptions = options(['Cash', 'cash'], ['Card', 'card']);
  /** Highest parking costs, in cents. */
  protected readonly maxCosts = computed(() =>
    Array.from({ length: 30 }, (_, index) => ({
      viewValue: translate('Max ${amount}', { amount: index + 1 }),
      value: (index + 1) * 100,
    })),
  );
}
