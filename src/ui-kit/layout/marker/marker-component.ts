import { Component, computed, input, ViewEncapsulation } from '@angular/core';

/** A lettered badge for a place on a map: 0 is A. */
@Component({
  selector: 'vesk-marker',
  template: '{{ text() }}',
  styleUrl: './marker-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class MarkerComponent {
  readonly letter = input<number>();
  protected readonly text = computed(() => 'ABCDEFGHIJKLMNOPQRSTUVWXYZ'[this.letter() ?? -1]);
}
