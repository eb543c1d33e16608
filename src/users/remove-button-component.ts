import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { guardPress } from '~/ui-kit/press-guard';

/** The "X" at the end of a line. Screen readers hear what it removes. */
@Component({
  selector: 'app-remove-button',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      class="clickable-body-inline"
      [attr.aria-label]="'Remove {name}' | translate: { name: name() }"
      (click)="press()"
    >
      X
    </button>
  `,
  styles: `
    :host {
      flex: none;
      margin-left: auto;
    }
    button {
      min-width: 32px;
      min-height: 32px;
      color: var(--vesk-accent);
      text-align: center;
    }
  `,
})
export class RemoveButtonComponent {
  readonly name = input.required<string>();
  readonly action = output();

  protected readonly press = guardPress(() => this.action.emit());
}
