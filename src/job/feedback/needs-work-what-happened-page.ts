import { Component, DestroyRef, afterNextRender, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { Handover } from '~/core/storage/handover';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { CleaningCardsService, getHkdataByHkJobId } from './cleaning-cards-service';
import { FeedbackCleaningService } from './feedback-cleaning-service';
import type { ProJobIds } from './job-feedback';
import { NEEDS_WORK_SENT, getWhatHappenedQuestions } from './needs-work-questions';

/**
 * The first page of a complaint about a pro's part in a job. Parameters: `cleaningId` and `hkJobId` in the path;
 * `firstName`, without which the page reads the job.
 */
@Component({
  selector: 'app-needs-work-what-happened-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    TranslatePipe,
  ],
  template: `
    <app-page title="Needs Work" canGoBack>
      @if (firstName || job.data()) {
        <form class="fields" veskForm [alsoChanged]="isChanged()">
          <vesk-card>
            <div class="fields">
              <p>
                {{ "We're sorry that you weren't happy with {name}." | translate: { name: name() } }}
                {{ 'We would love to get this right. What Happened?' | translate }}
              </p>
              <div>
                @for (question of questions(); track question.key) {
                  <vesk-checkbox
                    [label]="question.label"
                    [checked]="!!ticked()[question.key]"
                    (checkedChange)="tick(question.key, !!$event)"
                  />
                }
              </div>
            </div>
          </vesk-card>
          <vesk-button class="primary" text="Next" [action]="next" />
        </form>
      } @else {
        <vesk-load-error [query]="job" />
      }
    </app-page>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class NeedsWorkWhatHappenedPage {
  private readonly cleaningCards = inject(CleaningCardsService);
  private readonly feedbackCleaning = inject(FeedbackCleaningService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly lifetime = inject(DestroyRef);

  private readonly proJob: ProJobIds = {
    jobId: Number(this.params.get('cleaningId')),
    hkJobId: Number(this.params.get('hkJobId')),
  };
  protected readonly firstName = this.params.get<string>('firstName');
  protected readonly job = query(() =>
    this.firstName ? null : this.cleaningCards.getCleaning(this.proJob.jobId),
  );
  protected readonly name = computed(
    () => this.firstName || (getHkdataByHkJobId(this.job.data(), this.proJob.hkJobId)?.firstName ?? ''),
  );
  protected readonly questions = computed(() =>
    Object.entries(getWhatHappenedQuestions(this.name())).map(([key, label]) => ({ key, label })),
  );
  protected readonly ticked = computed(() => this.params.get<Record<string, boolean>>('ticked') ?? {});
  /** Whether a tick has changed since the last press on "Next". */
  protected readonly isChanged = computed(() => {
    const sent = this.params.get<Record<string, boolean>>('sent') ?? {};
    return this.questions().some(({ key }) => !!this.ticked()[key] !== !!sent[key]);
  });
  private readonly started?: Promise<void>;

  constructor() {
    const { jobId, hkJobId } = this.proJob;
    // A step back from the result skips this page, since it belongs to the form that was sent.
    if (inject(Handover).take(NEEDS_WORK_SENT) === hkJobId && this.params.get('ticked'))
      afterNextRender(() => void this.panel.leavePage(this.params));
    else
      this.started = this.feedbackCleaning.startFeedback(jobId, hkJobId, 'negative').catch(() => undefined);
  }

  protected tick(key: string, isTicked: boolean): void {
    this.params.set({ ticked: { ...this.ticked(), [key]: isTicked } });
  }

  protected readonly next = async () => {
    const answers = Object.fromEntries(this.questions().map(({ key }) => [key, !!this.ticked()[key]]));
    if (!Object.values(answers).includes(true)) return;
    try {
      await this.started;
      await this.feedbackCleaning.submitMoreNegativeFeedback(this.proJob, answers);
      this.params.set({ sent: answers });
    } catch (error) {
      this.util.showError(errorMessage(error, 'Something went wrong'));
      return;
    }
    if (!this.lifetime.destroyed)
      await this.panel.navigateTo(`needs-work-more-info/${this.proJob.jobId}/${this.proJob.hkJobId}`);
  };
}
