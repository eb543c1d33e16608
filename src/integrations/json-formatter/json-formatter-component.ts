import { Component, computed, input } from '@angular/core';
import { JsonNodeComponent } from './json-node-component';

/**
 * Draws a JSON value, or a text that contains one, as a tree that folds. Any other text is shown as it is.
 *
 *     <vesk-json-formatter [dataJson]="log.response.body" />
 */
@Component({
  selector: 'vesk-json-formatter',
  imports: [JsonNodeComponent],
  template: `
    @if (json(); as json) {
      <app-json-node [value]="json.value" />
    } @else {
      {{ dataJson() }}
    }
  `,
  styles: `
    :host {
      display: block;
      max-height: 70vh;
      min-height: 20px;
      padding: 8px 12px;
      overflow: auto;
      border: 1px solid var(--vesk-border-strong);
      border-radius: var(--vesk-radius-sm);
      color: var(--vesk-text-primary);
      font:
        13px/24px ui-monospace,
        monospace;
      overflow-wrap: anywhere;
    }
  `,
  // The tree scrolls, so the keyboard must reach it.
  host: { tabindex: '0' },
})
export class JsonFormatterComponent {
  readonly dataJson = input.required<unknown>();

  protected readonly json = computed((): { value: unknown } | null => {
    const data = this.dataJson();
    try {
      return { value: typeof data === 'string' ? JSON.parse(data) : data };
    } catch {
      return null;
    }
  });
}
