import { booleanAttribute, Component, input, linkedSignal, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** An on/off switch. It shows what the user chose until the page gives it another state. */
@Component({
  selector: 'vesk-toggle',
  imports: [TranslatePipe],
  template: `
    <label>
      <input
        #box
        type="checkbox"
        role="switch"
        [class]="customClass()"
        [attr.aria-label]="label() | translate"
        [checked]="selected()"
        (change)="change(box.checked)"
      />
    </label>
  `,
  styleUrl: './toggle-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ToggleComponent {
  /** What the switch turns on and off, for screen readers. */
  readonly label = input.required<string>();
  readonly toggled = input(false, { transform: booleanAttribute });
  readonly customClass = input('');
  readonly toggleChanged = output<boolean>();

  protected readonly selected = linkedSignal(() => this.toggled());

  protected change(checked: boolean): void {
    this.selected.set(checked);
    this.toggleChanged.emit(checked);
  }
}
