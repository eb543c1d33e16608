import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { DraftService } from '../../shared/sending/booking-draft';

const SENTENCES: Record<string, string> = {
  'regular_cleaning.one_hour':
    'You selected a <b>{service}</b> which is great for light or very focused cleanings.',
  'regular_cleaning.two_and_a_half_hours':
    'You selected a <b>{service}</b> which is great for a deeper cleaning of a small home, or a reasonable cleaning in most rooms of a 2 bedroom home.',
  'regular_cleaning.four_hours':
    'You selected a <b>{service}</b> which is great for most homes, if you need a load or 2 of laundry done, and gives enough time to get to most checklist items in a 3 bedroom home.',
};

const ROOMS = [
  {
    emoji: '🛋️',
    title: 'Living Areas',
    tasks: ['Dust surfaces', 'Wipe mirrors & glass', 'Mop & vacuum floors', 'Run laundry & dryer'],
  },
  {
    emoji: '🚿',
    title: 'Bathroom',
    tasks: ['Sanitize toilet & tub', 'Clean shower & sink', 'Wipe mirrors', 'Mop floors'],
  },
  {
    emoji: '🍳',
    title: 'Kitchen',
    tasks: ['Wipe appliances', 'Clean inside fridge', 'Load dishwasher', 'Take out garbage'],
  },
];

/** Says what a cleaning of the chosen length includes. */
@Component({
  selector: 'app-whats-included',
  imports: [CardComponent, TextComponent, TranslatePipe],
  template: `
    <vesk-card class="black-background">
      <h3 class="header-inline">{{ "What's Included?" | translate }}</h3>
      <vesk-text markup [secondaryBody]="description()" />
      <h4>{{ 'Popular requests include:' | translate }}</h4>
      <div class="rooms">
        @for (room of rooms; track room.title) {
          <div>
            <span aria-hidden="true">{{ room.emoji }}</span>&ngsp;<b>{{ room.title | translate }}</b>
            @for (task of room.tasks; track task) {
              <div class="helper-inline">• {{ task | translate }}</div>
            }
          </div>
        }
      </div>
    </vesk-card>
  `,
  styles: `
    @use 'breakpoints' as *;

    vesk-card {
      --card-padding: 14px;
    }
    h3 {
      margin: 0 0 6px;
    }
    h4 {
      margin: 12px 0 8px;
      font-size: 13px;
    }
    .rooms {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(150px, 1fr));
      gap: 12px;
      font-size: 13px;

      @include narrow {
        grid-template-columns: minmax(0, 1fr);
      }
    }
  `,
})
export class WhatsIncludedComponent {
  readonly service = input.required<DraftService>();

  protected readonly rooms = ROOMS;
  protected readonly description = computed(() => {
    const { key, title } = this.service();
    const selected = translate(SENTENCES[key] ?? 'You selected a <b>{service}</b>', {
      service: escapeHtml(translate(title)),
    });
    return `${translate('All cleanings are completely customized by you.')} ${selected}`;
  });
}
