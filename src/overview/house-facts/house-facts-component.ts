import { Component, computed, ElementRef, inject, input, output, signal } from '@angular/core';
import { holdsEntries, Leaving } from '~/core/navigation/leaving';
import { displayLanguage, translate } from '~/core/translation/translation-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Address } from '~/models/address';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { PropertyFacts } from '../property-data';
import { HouseFactsFormComponent } from './house-facts-form-component';

/** How large and how old a house is. People can correct it in place. */
@Component({
  selector: 'app-house-facts',
  imports: [HouseFactsFormComponent, ImageComponent, TranslatePipe],
  template: `
    <header>
      <h2>{{ 'PROPERTY DETAILS' | translate }}</h2>
      @if (canEdit()) {
        <vesk-image
          class="no-margin"
          width="18"
          [src]="isEditing() ? 'assets/svg/close.svg' : 'assets/svg/create.svg'"
          [label]="isEditing() ? 'Close' : 'Edit'"
          (action)="toggleForm()"
        />
      }
    </header>
    @if (isEditing()) {
      @defer (on immediate) {
        <app-house-facts-form
          [property]="property()"
          [facts]="facts()"
          (saved)="saved.emit($event)"
          (closed)="isEditing.set(false)"
        />
      }
    } @else {
      <dl>
        @for (row of rows(); track row.label) {
          <div>
            <dt>{{ row.label | translate }}</dt>
            <dd>{{ row.value }}</dd>
          </div>
        }
      </dl>
    }
  `,
  styleUrl: './house-facts-component.scss',
})
export class HouseFactsComponent {
  private readonly leaving = inject(Leaving);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly property = input.required<Address>();
  readonly facts = input.required<PropertyFacts>();
  readonly canEdit = input(true);
  readonly saved = output<PropertyFacts>();

  protected readonly isEditing = signal(false);
  protected readonly rows = computed(() => {
    const {
      bedrooms,
      bathrooms,
      living_area_sqft: living,
      lot_size_sqft: lot,
      year_built: year,
    } = this.facts();
    const area = (size: number | null | undefined) =>
      size && translate('{size} sqft', { size: size.toLocaleString(displayLanguage()) });
    return [
      { label: 'Bedrooms', value: bedrooms },
      { label: 'Bathrooms', value: bathrooms },
      { label: 'Living Area', value: area(living) },
      { label: 'Lot Size', value: area(lot) },
      { label: 'Year Built', value: year },
    ].filter(({ value }) => value);
  });

  protected toggleForm(): void {
    this.leaving.leave(holdsEntries(this.element), () => this.isEditing.update((isEditing) => !isEditing));
  }
}
