import { booleanAttribute, Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { SmallRoundButtonComponent } from '~/ui-kit/layout/small-round-button/small-round-button-component';

/** The pictures that an action attaches. They are shown as images, in which no script of an SVG runs. */
@Component({
  selector: 'app-attachment-grid',
  imports: [SmallRoundButtonComponent, TranslatePipe],
  template: `
    @for (url of urls(); track $index) {
      <div>
        <img [src]="url" [alt]="'Attachment' | translate" />
        @if (removable()) {
          <vesk-small-round-button
            label="Remove Attachment"
            [buttonClass]="window.isDesktopRes ? 'small' : ''"
            image="assets/svg/close.svg"
            (buttonClick)="remove.emit($index)"
          />
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(var(--columns, 1), minmax(0, 1fr));
      gap: 8px;

      @media (min-width: 768px) {
        --columns: 2;
      }
      @media (min-width: 992px) {
        --columns: 3;
      }
      @media (min-width: 1200px) {
        --columns: 4;
      }
    }
    :host:empty {
      display: none;
    }
    div {
      position: relative;
    }
    img {
      display: block;
      width: 100%;
      aspect-ratio: 1;
      border-radius: var(--vesk-radius-sm);
      object-fit: cover;
    }
    vesk-small-round-button {
      position: absolute;
      top: 4px;
      right: 4px;
      border-radius: 50%;
      background: var(--vesk-bg-card);
    }
  `,
})
export class AttachmentGridComponent {
  readonly urls = input.required<readonly string[]>();
  readonly removable = input(false, { transform: booleanAttribute });
  /** The position of the picture to remove. */
  readonly remove = output<number>();

  protected readonly window = inject(WindowService);
}
