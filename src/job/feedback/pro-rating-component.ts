import { Component, inject, input, output } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { RoundButtonComponent } from '~/ui-kit/layout/round-button/round-button-component';
import { FeedbackCleaningService } from './feedback-cleaning-service';

/** The review of a pro's part in a job, or the two buttons that begin a review. */
@Component({
  selector: 'app-pro-rating',
  imports: [LoadErrorComponent, RoundButtonComponent, TextComponent, TranslatePipe],
  template: `
    @if (feedback.data(); as data) {
      @let name = data.homekeeper.first_name || ('Pro' | translate);
      @if (data.homekeeper_job_feedback && !isEdited()) {
        <p class="review">
          <span>
            {{ 'You Reviewed {name}:' | translate: { name } }}
            <b>{{
              (data.homekeeper_job_feedback.type === 'positive' ? 'Loved It' : 'Needs Work') | translate
            }}</b>
          </span>
          <vesk-text class="link" actionBody="Edit" (action)="edit.emit()" />
        </p>
      } @else {
        @let heading = "Rate {name}'s Job" | translate: { name };
        <section [attr.aria-label]="heading">
          <h3 class="header-inline text-center">{{ heading }}</h3>
          <div class="round-choices">
            <vesk-round-button
              class="black"
              icon="assets/img/icons/thumb-down.svg"
              label="Needs Work"
              (action)="open('needs-work-what-happened')"
            />
            <vesk-round-button
              class="green"
              icon="assets/img/icons/white-heart.svg"
              label="Love It"
              (action)="open('love-it')"
            />
          </div>
        </section>
      }
    } @else {
      <vesk-load-error [query]="feedback" />
    }
  `,
  styleUrl: './round-choices.scss',
  styles: `
    p {
      margin: 0;
    }
    .review {
      display: flex;
      justify-content: space-between;
      gap: 12px;
    }
  `,
})
export class ProRatingComponent {
  private readonly feedbackCleaning = inject(FeedbackCleaningService);
  private readonly panel = inject(RightSidePanelService);

  readonly jobId = input.required<number>();
  readonly hkJobId = input.required<number>();
  readonly isEdited = input(false);
  readonly edit = output<void>();
  readonly opened = output<void>();

  protected readonly feedback = query(() =>
    this.feedbackCleaning.getFeedbackForCleaning(this.jobId(), this.hkJobId()),
  );

  protected open(page: string): Promise<void> {
    this.opened.emit();
    return this.panel.navigateTo(`${page}/${this.jobId()}/${this.hkJobId()}`);
  }
}
