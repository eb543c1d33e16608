import { Component, computed, input } from '@angular/core';
import { QuestionLabelPipe } from '~/core/format/question-label-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { ChosenOption, CustomerBookingFormAnswer } from '~/models/customer-booking-form-answer';
import { CarrouselComponent } from '~/ui-kit/layout/carrousel/carrousel-component';
import { CarrouselDirective } from '~/ui-kit/layout/carrousel/carrousel-directive';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { getBookingFormMultiselectValue, getBookingFormSelectValue } from '../booking-form-values';

interface ShownAnswer {
  label: string;
  text?: string;
  /** The question's picture. */
  picture?: string | null;
  photos?: string[];
}

/** The answers to a service's booking form, without a heading: `<app-form-answers [answers]="answers.data()" />`. */
@Component({
  selector: 'app-form-answers',
  imports: [CarrouselComponent, CarrouselDirective, PhotoNoteComponent, QuestionLabelPipe, TranslatePipe],
  template: `
    @for (answer of shown(); track $index) {
      @if (answer.photos; as photos) {
        <p class="label">{{ answer.label | translate }}</p>
        <vesk-carrousel scaleImages>
          @for (photo of photos; track $index) {
            <vesk-photo-note *veskCarrousel [src]="photo" />
          }
        </vesk-carrousel>
      } @else {
        <p>
          <span class="label">{{ answer.label | translate | questionLabel }}</span> {{ answer.text }}
        </p>
        @if (answer.picture) {
          <vesk-photo-note [src]="answer.picture" />
        }
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 8px;
    }

    p {
      margin: 0;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }

    vesk-carrousel {
      max-width: 240px;
    }

    .label {
      color: var(--vesk-text-muted);
    }
  `,
})
export class FormAnswersComponent {
  readonly answers = input.required<readonly CustomerBookingFormAnswer[] | null | undefined>();

  protected readonly shown = computed(() => (this.answers() ?? []).flatMap((answer) => show(answer) ?? []));
}

function show({ template_input: question, data: { value } }: CustomerBookingFormAnswer): ShownAnswer | null {
  const { label, image_url: picture } = question;
  switch (question.type) {
    case 'text':
    case 'text_area':
      return { label, picture, text: (value ?? '') as string };
    case 'select':
      return { label, picture, text: getBookingFormSelectValue((value || {}) as ChosenOption) };
    case 'multiselect':
      return { label, picture, text: getBookingFormMultiselectValue((value || []) as ChosenOption[]) };
    case 'file':
      return question.data?.type === 'image' ? { label, photos: value ? [value as string] : [] } : null;
    case 'files':
      return question.data?.type === 'images' ? { label, photos: (value || []) as string[] } : null;
    default:
      return null;
  }
}
