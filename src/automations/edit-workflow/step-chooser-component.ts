/*
 * Offers types grouped by category, or as a flat list of matches while there is search text. The
 * text lives in the `EditorState` shared by the editor's choosers, and the control and that signal
 * are kept in step in both directions. Taking a type clears the search and emits the type; the
 * parent decides what happens with it.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { controlOf } from '~/core/forms/control-of';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import type { WorkflowTriggerType } from '../workflow-catalogue';
import { EditorState } from './editor-state';

/** The types of triggers or actions to choose from: by category, or as a search finds them. */
@Component({
  selector: 'app-step-chooser',
  imports: [ImageComponent, InputComponent, TranslatePipe],
  template: `
    <vesk-input icon="assets/svg/search.svg" autoComplete="off" [label]="searchLabel()" [form]="search" />
    @if (searchText()) {
      <div>
        @for (type of matches(); track type.id) {
          <div class="type">
            {{ matchPrefix() }}
            <button type="button" class="clickable-body-inline" (click)="take(type)">
              {{ type.name | translate }}
            </button>
          </div>
        }
      </div>
    } @else {
      @for (group of groups(); track group.category) {
        <div>
          <div class="category">
            <vesk-image class="no-margin" width="18" [src]="group.data[0]?.icon_url" />
            {{ group.category | translate }}
          </div>
          @for (type of group.data; track type.id) {
            <div class="type grouped">
              <button type="button" class="clickable-body-inline" (click)="take(type)">
                {{ type.name | translate }}
              </button>
            </div>
          }
        </div>
      }
    }
  `,
  styleUrl: './step-chooser-component.scss',
})
export class StepChooserComponent<T extends WorkflowTriggerType> {
  readonly types = input.required<readonly T[]>();
  readonly searchLabel = input.required<string>();
  readonly matchPrefix = input('');
  readonly choose = output<T>();

  protected readonly searchText = inject(EditorState).searchText;
  protected readonly search = controlOf(this.searchText);

  /**
   * A set keeps the order of first appearance, so categories follow the order of `types`, as do
   * the types within each.
   */
  protected readonly groups = computed(() =>
    [...new Set(this.types().map(({ category }) => category))].map((category) => ({
      category,
      data: this.types().filter((type) => type.category === category),
    })),
  );
  protected readonly matches = computed(() => {
    const wanted = this.searchText().toLowerCase();
    // Searches the original and the translated text, so either wording finds a type. The line
    // break keeps a match from running from the end of one into the start of the other.
    const holds = (text: string) => `${text}\n${translate(text)}`.toLowerCase().includes(wanted);
    // Goes through the groups, not `types`, so matches keep the order of the grouped list.
    return this.groups().flatMap(({ data }) =>
      data.filter((type) => holds(type.name) || holds(type.description)),
    );
  });

  constructor() {
    // The control can emit null, which counts as no search and brings the groups back.
    this.search.valueChanges.subscribe((text) => this.searchText.set(text ?? ''));
  }

  /** Clears the search, so that the next chooser begins without it. */
  protected take(type: T): void {
    this.searchText.set('');
    this.choose.emit(type);
  }
}
