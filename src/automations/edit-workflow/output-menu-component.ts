/*
 * Lists the outputs of one step under a title that opens and closes the list. The title's wording
 * depends on `kind`, and the list starts closed. Pressing an output emits its chip through `pick`;
 * inserting it into a text is left to the parent.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { HelpTipComponent } from '~/ui-kit/layout/help-tip/help-tip-component';
import type { PlaceholderChip } from '../chip-text-area/placeholder-chip';
import { textOfValue } from '../step-inputs';
import { chipOf } from '../step-outputs';
import type { DraftStep } from './draft-step';

/**
 * The keys are the values that `kind` accepts. A text without `{name}` gives a title without a
 * step name.
 */
const TITLES = {
  trigger: 'Add outputs from the {name} trigger',
  action: 'Add outputs from the {name} action',
  workflow: 'Add outputs from workflow',
};

/** The outputs of a step. Each can be inserted into a text as a chip. */
@Component({
  selector: 'app-output-menu',
  imports: [HelpTipComponent, ImageComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="title"
      [attr.aria-expanded]="showOptions()"
      (click)="showOptions.set(!showOptions())"
    >
      @let words = title();
      <!-- prettier-ignore -->
      <i>{{ words.before }}<u>{{ words.name }}</u>{{ words.after }}</i>
      <vesk-image
        class="no-margin"
        width="16"
        [src]="showOptions() ? 'assets/svg/chevron-up.svg' : 'assets/svg/chevron-down.svg'"
      />
    </button>
    @if (showOptions()) {
      <ul>
        @for (output of step().outputs(); track output.key) {
          @let chip = chipOf(output);
          <li>
            <span>
              +&ngsp;<button type="button" class="clickable-body-inline" (click)="pick.emit(chip)">
                {{ chip.text }}
              </button>
              {{ ' (eg: {example})' | translate: { example: textOfValue(output.example) } }}
            </span>
            @if (output.description; as description) {
              <vesk-help-tip [text]="description | translate" />
            }
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './output-menu-component.scss',
})
export class OutputMenuComponent {
  readonly step = input.required<DraftStep>();
  readonly kind = input.required<keyof typeof TITLES>();
  readonly pick = output<PlaceholderChip>();

  protected readonly showOptions = signal(false);
  /**
   * A template can reach only members of its class, so the imported functions are held as fields.
   */
  protected readonly chipOf = chipOf;
  protected readonly textOfValue = textOfValue;
  /** The title in three pieces, so that the template can underline the step's name. */
  protected readonly title = computed(() => {
    // Translates before splitting, so a language may put the name anywhere. "Add outputs from the
    // {name} trigger" gives "Add outputs from the " and " trigger"; the workflow title has no
    // `{name}`, so `after` is undefined and the name stays empty.
    const [before, after] = translate(TITLES[this.kind()]).split('{name}');
    return { before, name: after === undefined ? '' : translate(this.step().start.name), after };
  });
}
