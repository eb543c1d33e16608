/*
 * Shows a short list of rows that can be expanded and collapsed. The parent supplies the rows and
 * their press callbacks; the card itself keeps just `showsMany`, from which the visible rows and
 * the text of the toggle are computed.
 */
import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

/**
 * `title` and `lines` must arrive translated and formatted, since the card prints them as they
 * are.
 */
export interface HubRow {
  title: string;
  lines: string[];
  open: () => void;
}

const FEW = 3;
/**
 * Caps the expanded list too: of 45 rows, 30 show.
 */
const MANY = 30;
/**
 * The keys are the allowed values of `kind`, so a new kind needs both texts here.
 */
const TOGGLES = {
  bills: { all: 'Show all bills', less: 'Show less bills' },
  proposals: { all: 'Show all proposals', less: 'Show less proposals' },
};

/** A card of the hub: its first rows, and a way to more. */
@Component({
  selector: 'app-hub-card',
  imports: [CardButtonComponent, CardComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-card class="card-button-only">
      <h2 class="header-inline"><vesk-image [src]="image()" />{{ heading() | translate }}</h2>
      @if (shown(); as shown) {
        @for (row of shown; track $index) {
          <vesk-card-button (action)="row.open()">
            <span class="row">
              <span>
                <b>{{ row.title }}</b>
                @for (line of row.lines; track $index) {
                  <small>{{ line }}</small>
                }
              </span>
            </span>
          </vesk-card-button>
        } @empty {
          <p><ng-content /></p>
        }
        @if (toggleText(); as text) {
          <vesk-card-button hideArrow (action)="showsMany.set(!showsMany())">
            <span class="action-body-inline">{{ text | translate }}</span>
          </vesk-card-button>
        }
      } @else {
        <p aria-hidden="true"><span class="placeholder"></span></p>
      }
    </vesk-card>
  `,
  styleUrl: './hub-card-component.scss',
  host: { role: 'group', '[attr.aria-label]': 'label()' },
})
export class HubCardComponent {
  readonly heading = input.required<string>();
  readonly image = input.required<string>();
  /** Undefined while the rows load. Without rows, the component's content shows. */
  readonly rows = input.required<readonly HubRow[] | undefined>();
  readonly kind = input<keyof typeof TOGGLES>('bills');

  /**
   * Translated in code because host bindings cannot use pipes.
   */
  protected readonly label = computed(() => translate(this.heading()));
  protected readonly showsMany = signal(false);
  protected readonly shown = computed(() => this.rows()?.slice(0, this.showsMany() ? MANY : FEW));
  /**
   * Counts all rows, not the visible ones, so the button remains for collapsing. Three rows give
   * null and no button; four give "Show all bills".
   */
  protected readonly toggleText = computed(() =>
    (this.rows()?.length ?? 0) > FEW ? TOGGLES[this.kind()][this.showsMany() ? 'less' : 'all'] : null,
  );
}
