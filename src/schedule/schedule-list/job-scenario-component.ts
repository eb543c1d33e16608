import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobCard } from '~/models/job-card';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { CardActions } from './card-actions';

/** What has gone wrong with a job, and the ways out. Takes no room while all is well. */
@Component({
  selector: 'app-job-scenario',
  imports: [ButtonComponent, DividerComponent, ImageComponent, TextComponent, TranslatePipe],
  templateUrl: './job-scenario-component.html',
  styleUrl: '../cards/cards.scss',
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class JobScenarioComponent {
  protected readonly actions = inject(CardActions);

  readonly card = input.required<JobCard>();

  protected readonly pro = computed(() => this.card().template_data.homekeepers?.[0]);

  /** Whether a second pro still comes. This pro is paid, and would lose the job if it got another time. */
  protected readonly anotherComes = computed(() => !!this.card().template_data.homekeepers?.[1]);

  protected readonly contactPro = () => this.actions.contactPro(this.card());
  protected readonly rescheduleJob = () => this.actions.rescheduleJob(this.card());
  protected readonly keepOnlyOnePro = () => this.actions.keepOnlyOnePro(this.card());
  protected readonly skipJob = () => this.actions.skipJob(this.card());
  protected readonly requestSubstitute = () => this.actions.requestSubstitute(this.card());
  protected readonly goToChangePro = () => this.actions.goToChangePro(this.card());
}
