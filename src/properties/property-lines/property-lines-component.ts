import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Address } from '~/models/address';
import { nameLine, placeLine } from '../shared/property-lines';

/** One property in a list: its name or its address, and what it is synced with. Side by side where there is room. */
@Component({
  selector: 'app-property-lines',
  imports: [TranslatePipe],
  template: `
    <span class="name">{{ name() }}</span>
    @if (place()) {
      <span class="place">{{ place() }}</span>
    }
    @if (property().integration; as source) {
      <span class="source">{{
        'Synced with {name} ({state})' | translate: { name: source.name, state: source.state | translate }
      }}</span>
    }
  `,
  styleUrl: './property-lines-component.scss',
})
export class PropertyLinesComponent {
  readonly property = input.required<Address>();

  protected readonly name = computed(() => nameLine(this.property()));
  protected readonly place = computed(() => (this.property().address_name ? '' : placeLine(this.property())));
}
