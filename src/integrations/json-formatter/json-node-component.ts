import { Component, computed, input, linkedSignal } from '@angular/core';

const OPEN_LEVELS = 2;
/** If a list has more entries, they start folded. */
const FEW = 10;

/** A value of a JSON tree. Its content is drawn only while it is open. */
@Component({
  selector: 'app-json-node',
  template: `
    @if (entries().length) {
      <details #fold [open]="isOpen()" (toggle)="isOpen.set(fold.open)">
        <summary>
          <span class="name">{{ label() }}</span>
          <span class="size">{{ text() }}</span>
        </summary>
        @if (isOpen()) {
          @for (entry of entries(); track entry[0]) {
            <app-json-node [name]="entry[0]" [value]="entry[1]" [openLevels]="openLevelsBelow()" />
          }
        }
      </details>
    } @else {
      <span class="name">{{ label() }}</span>
      <span [class]="typeof value()">{{ text() }}</span>
    }
  `,
  styleUrl: './json-node-component.scss',
})
export class JsonNodeComponent {
  readonly value = input.required<unknown>();
  readonly name = input<string>();
  /** How many levels start open, this one included. */
  readonly openLevels = input(OPEN_LEVELS);

  protected readonly isOpen = linkedSignal(() => this.openLevels() > 0);
  protected readonly label = computed(() => (this.name() === undefined ? '' : `${this.name()}: `));
  protected readonly entries = computed((): [string, unknown][] => {
    const value = this.value();
    return typeof value === 'object' && value ? Object.entries(value) : [];
  });
  protected readonly openLevelsBelow = computed(() =>
    Array.isArray(this.value()) && this.entries().length > FEW ? 0 : this.openLevels() - 1,
  );
  protected readonly text = computed(() => {
    const size = this.entries().length;
    if (!size) return JSON.stringify(this.value() ?? null);
    return Array.isArray(this.value()) ? `[${size}]` : `{${size}}`;
  });
}
