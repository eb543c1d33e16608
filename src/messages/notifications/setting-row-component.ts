import { Component, input, output } from '@angular/core';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

let rows = 0;

/** A channel or a day. The box switches it, and the rest of the row opens what lies under it. */
@Component({
  selector: 'app-setting-row',
  imports: [CheckboxComponent, ImageComponent],
  template: `
    <label class="visually-hidden" [for]="boxId">{{ name() }}</label>
    <vesk-checkbox
      [inputId]="boxId"
      [checked]="checked()"
      [disabled]="disabled() || locked()"
      (checkedChange)="checkedChange.emit(!!$event)"
    />
    <button type="button" [disabled]="disabled()" [attr.aria-expanded]="isOpen()" (click)="press.emit()">
      {{ name() }}
      <vesk-image class="no-margin" width="16" src="assets/svg/chevron-down.svg" />
    </button>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      align-items: center;
    }
    button {
      display: flex;
      flex: 1;
      align-items: center;
      justify-content: space-between;
      min-height: 40px;
      border: 0;
      padding: 0 4px 0 10px;
      background: none;
      color: var(--vesk-text-primary);
      font: inherit;
      font-size: 14px;
      text-align: start;
      cursor: pointer;

      &:disabled {
        color: var(--vesk-text-muted);
        cursor: default;
      }
    }
    vesk-image {
      color: var(--vesk-text-muted);
    }
    [aria-expanded='true'] vesk-image {
      rotate: 180deg;
    }
  `,
})
export class SettingRowComponent {
  /** Already translated. */
  readonly name = input.required<string>();
  readonly checked = input.required<boolean>();
  readonly isOpen = input.required<boolean>();
  readonly disabled = input(false);
  /** If set, the box only shows the state. */
  readonly locked = input(false);
  readonly checkedChange = output<boolean>();
  readonly press = output();

  protected readonly boxId = `setting-row-${rows++}`;
}
