import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';

/** A line of a screen: texts, pictures, buttons and fields side by side. Classes are listed in its styles. */
@Component({
  selector: 'vesk-row',
  template: `
    <div
      class="row-component"
      [class.align-center]="align() === 'center'"
      [class.align-last-right]="alignLastItemRight()"
      [style.text-align]="align()"
    >
      <ng-content />
    </div>
  `,
  styleUrl: './row-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class RowComponent {
  readonly align = input<string>();
  /** If set, the content takes the whole width, its last item at the right end. */
  readonly alignLastItemRight = input(false, { transform: booleanAttribute });
}
