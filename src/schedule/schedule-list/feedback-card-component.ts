import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobCard } from '~/models/job-card';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { RoundButtonComponent } from '~/ui-kit/layout/round-button/round-button-component';
import { CardActions } from './card-actions';
import { JobLineComponent } from './job-line-component';

/** A finished job that still needs a rating for each of its pros. */
@Component({
  selector: 'app-feedback-card',
  imports: [
    CardComponent,
    DividerComponent,
    JobLineComponent,
    RoundButtonComponent,
    TextComponent,
    TranslatePipe,
  ],
  template: `
    <vesk-card>
      <div class="stack">
        <app-job-line [card]="card()" />
        @for (pro of card().template_data.homekeepers; track pro.id) {
          @let name = pro.first_name || ('Pro' | translate);
          <vesk-divider />
          <p class="text-center">
            <b>{{ "Rate {name}'s Job" | translate: { name } }}</b>
          </p>
          <div class="ratings">
            <vesk-round-button
              class="black"
              icon="assets/img/icons/thumb-down.svg"
              label="Needs Work"
              (action)="actions.needsWork(card(), pro)"
            />
            <vesk-round-button
              class="green"
              icon="assets/img/icons/white-heart.svg"
              label="Love It"
              (action)="actions.loveIt(card(), pro)"
            />
          </div>
          <p class="note text-center">
            {{ 'Any negative feedback is anonymized. If {name} did not arrive please' | translate: { name } }}
            <vesk-text class="link" actionBody="click here" (action)="actions.reportNoShow(card(), pro)" />
          </p>
        }
      </div>
    </vesk-card>
  `,
  styleUrl: '../cards/cards.scss',
  styles: `
    .ratings {
      display: flex;
      justify-content: center;
      gap: 40px;
    }
  `,
})
export class FeedbackCardComponent {
  protected readonly actions = inject(CardActions);

  readonly card = input.required<JobCard>();
}
