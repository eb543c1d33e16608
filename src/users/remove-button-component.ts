import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { guardPress } from '~/ui-kit/press-guard';

/** The "X" at the end of a line. Screen readers say what the button removes. */
@Component({
  selector: 'app-remove-button',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="clickable-body-inline"
      [attr.aria-label]="'Remove {name}' | translate: { name: name() }"
      (click)="press()"
    >
      <vesk-image class="no-margin" width="16" src="assets/svg/close.svg" />
    </button>
  `,
  styles: `
    :host {
      flex: none;
      margin-left: auto;
    }
    button {
      display: grid;
      place-items: center;
      min-width: 32px;
      min-height: 32px;
    }
  `,
})
export class RemoveButtonComponent {
  readonly name = input.required<string>();
  readonly action = output();

  protected readonly press = guardPress(() => this.action.emit());
}
