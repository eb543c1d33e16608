import { JsonPipe } from '@angular/common';
import { Component, Injectable, inject, signal } from '@angular/core';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { GenomeItemsComponent } from '~/job/genome-items/genome-items-component';
import {
  type CarouselPhoto,
  PhotoNotesCarouselComponent,
} from '~/job/photo-notes/photo-notes-carousel-component';
import type { ConciergeItem, ConciergeItemAction, ConciergeItemComponent } from '~/models/concierge-item';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { SAMPLE_PICTURES } from '../sample-picture';
import source from './job-examples.html' with { loader: 'text' };

/** The examples need no server: an action is only shown, not sent. */
@Injectable()
class ShownActions {
  readonly last = signal<ConciergeItemAction | null>(null);

  async updateConciergeItem(_id: number, action: ConciergeItemAction): Promise<void> {
    this.last.set(action);
  }
}

const item = (id: number, header_text: string, components: ConciergeItemComponent[]): ConciergeItem => ({
  id,
  type: 'suggestion.example',
  created_at: '',
  header_text,
  metadata: {},
  components,
});

const question = (input_type: string, placeholder: string, ...choices: string[]): ConciergeItemComponent => ({
  key: 'input',
  value: {
    input_type,
    placeholder,
    input_action: `answer_${input_type}`,
    input_values: choices.map((value) => ({ value, viewValue: value })),
  },
});

@Component({
  imports: [
    ExampleComponent,
    ExampleGroupComponent,
    GenomeItemsComponent,
    JsonPipe,
    PhotoNotesCarouselComponent,
  ],
  templateUrl: './job-examples.html',
  providers: [
    { provide: EXAMPLE_SOURCE, useValue: source },
    ShownActions,
    { provide: ConciergeApiService, useExisting: ShownActions },
  ],
})
export class JobExamples {
  protected readonly sent = inject(ShownActions).last;
  protected readonly photos: CarouselPhoto[] = SAMPLE_PICTURES.map((address, index) => ({
    Bucket: '',
    Key: `photo-${index}`,
    Location: address,
    photo_url: address,
    photo_note_caption: index ? null : 'The key lies under the mat.',
  }));
  protected readonly items = [
    item(1, 'Change the air filter', [
      { key: 'link', value: { url: 'schedule', label: 'See the schedule' } },
      { key: 'multiline_text', value: [{ html: 'It was last changed <b>3 months</b> ago.' }] },
      {
        key: 'grouped_action_buttons',
        value: [
          { action: 'hide_suggestion_for_customer', value: 'Do not remind me' },
          { action: 'mark_suggestion_as_done', value: 'I have changed it' },
        ],
      },
    ]),
    item(2, 'About your home', [
      { key: 'text', value: 'Each question has an answer of its own.' },
      question('radio', '', 'Gas stove', 'Electric stove'),
      question('select', '', 'Wood', 'Tiles', 'Carpet'),
      question('checkbox', '', 'Pool', 'Garden', 'Balcony'),
      question('text', 'Make of the washer'),
      question('number', 'Year of the roof'),
    ]),
  ];
}
