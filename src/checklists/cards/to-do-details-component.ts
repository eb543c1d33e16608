import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { ToDo } from '~/models/to-do-card';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { MarkdownComponent } from '~/ui-kit/layout/markdown/markdown-component';
import { fieldOf, getCustomFieldIcon } from '../to-do-fields';
import { PhotoSlidesComponent } from './photo-slides-component';

/** Shows what a to-do has besides its title: note, counted item, custom fields and photos. */
@Component({
  selector: 'app-to-do-details',
  imports: [
    DividerComponent,
    ImageComponent,
    MarkdownComponent,
    PhotoSlidesComponent,
    TextComponent,
    TranslatePipe,
  ],
  template: `
    @if (toDo().note; as note) {
      <div class="together">
        <vesk-image class="no-margin" src="assets/svg/document-text-outline.svg" width="16" />
        <vesk-markdown [markdownContent]="note" />
      </div>
    }
    @if (toDo().room_object; as item) {
      <p class="together secondary-body-inline">
        @if (item.model?.category?.default_icon_url; as icon) {
          <vesk-image class="no-margin" width="16" [src]="icon" />
        }
        {{ item.name }}
        @if (item.min_quantity; as n) {
          {{ '(notify if count < {n})' | translate: { n } }}
        }
      </p>
    }
    @if (fields().length) {
      <vesk-divider />
      <vesk-text fieldLabel="Custom Fields:" />
      @for (field of fields(); track $index) {
        <p class="together secondary-body-inline">
          @if (iconOf(field.type); as icon) {
            <vesk-image class="no-margin" width="16" [src]="icon" />
          }
          {{ field.type | translate }}: {{ field.label
          }}{{ field.choices.length ? ': ' + field.choices.join(', ') : '' }}
        </p>
      }
    }
    @if (toDo().photo_notes?.length) {
      <app-photo-slides [photos]="toDo().photo_notes ?? []" />
    }
  `,
  styles: `
    @use '../lines';

    :host {
      display: grid;
      gap: 8px;
    }
  `,
})
export class ToDoDetailsComponent {
  readonly toDo = input.required<ToDo>();
  protected readonly fields = computed(() => (this.toDo().options ?? []).map(fieldOf));
  protected readonly iconOf = getCustomFieldIcon;
}
