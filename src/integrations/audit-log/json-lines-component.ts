import { afterRenderEffect, Component, computed, ElementRef, inject, input } from '@angular/core';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { jsonTokens, searchPattern } from './json-tokens';

const LINE_HEIGHT = 20;

/** Coloured JSON. Only the lines in sight are drawn. A search scrolls to its first match. */
@Component({
  selector: 'app-json-lines',
  template: `
    <div [style.padding-top.px]="rows.roomAbove()" [style.padding-bottom.px]="rows.roomBelow()">
      @for (item of rows.drawn(); track item.slot) {
        <div class="line" [attr.data-index]="item.index">
          @for (token of tokensOf(item.row.text); track $index) {
            <span [class]="token.kind">
              @for (piece of token.pieces; track $index) {
                @if (piece.isMatch) {
                  <mark class="json-search-highlight" [textContent]="piece.text"></mark>
                } @else {
                  <span [textContent]="piece.text"></span>
                }
              }
            </span>
          }
        </div>
      }
    </div>
  `,
  styleUrl: './json-lines-component.scss',
  host: { role: 'region', tabindex: '0', '[style.--line-height.px]': 'lineHeight' },
})
export class JsonLinesComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly lines = input.required<readonly string[]>();
  readonly search = input('');

  protected readonly lineHeight = LINE_HEIGHT;
  private readonly pattern = computed(() => searchPattern(this.search()));
  protected readonly rows = rowsInSight(
    computed(() => this.lines().map((text) => ({ text }))),
    { wide: LINE_HEIGHT, narrow: LINE_HEIGHT, scrollArea: () => this.host },
  );

  constructor() {
    afterRenderEffect(() => {
      const pattern = this.pattern();
      const first = pattern ? this.lines().findIndex((line) => pattern.test(line)) : -1;
      if (first >= 0) this.host.scrollTop = (first - 3) * LINE_HEIGHT;
    });
  }

  protected tokensOf(line: string) {
    return jsonTokens(line, this.pattern());
  }
}
