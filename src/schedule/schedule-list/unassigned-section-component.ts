import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { CleaningUpdatePageData, MessagePart } from '~/models/cleaning-update-page-data';
import type { JobCard } from '~/models/job-card';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { OutsideLinkComponent } from '../shared/outside-link-component';
import { CardActions } from './card-actions';

/** The news about a job that lacks a pro, and the ways out that the back end offers. */
@Component({
  selector: 'app-unassigned-section',
  imports: [ButtonComponent, DividerComponent, ImageComponent, OutsideLinkComponent, TranslatePipe],
  templateUrl: './unassigned-section-component.html',
  styleUrl: '../cards/cards.scss',
  styles: `
    .message {
      white-space: pre-line;
    }
  `,
})
export class UnassignedSectionComponent {
  private readonly actions = inject(CardActions);

  readonly card = input.required<JobCard>();
  readonly page = input.required<CleaningUpdatePageData>();

  protected readonly isManual = computed(() => this.card().template_data.scenario_type === 'manual_request');
  /** Whom the platform searches for; null if the customer has to act. */
  protected readonly search = computed(() => {
    const isSameDay = this.card().template_data.scenario_name === 'same_day_cleaning_substitute_requested';
    if (this.isManual() && isSameDay) return 'Searching for Pro';
    const needsNothing = this.isManual() || this.page().call_to_action === 'Other Actions (No Action Needed)';
    return needsNothing ? 'Searching for Substitute' : null;
  });
  protected readonly callToActionText = computed(() => {
    const text = this.page().call_to_action;
    return text === 'Optional Actions (No Action Needed)' ? 'Optional Actions' : text;
  });
  protected readonly proMessage = computed(() => textOf(this.page().homekeeper?.text));
  protected readonly conciergeMessage = computed(() => textOf(this.page().concierge?.text));
  protected readonly buttons = computed(() =>
    (this.page().buttons ?? []).flatMap(({ text, action, color }) => {
      const run = this.actions.unassignedAction(action, this.card());
      return run ? { text, run, isPrimary: color === 'green' } : [];
    }),
  );

  protected readonly goToChangePro = () => this.actions.goToChangePro(this.card());
}

function textOf(parts: readonly MessagePart[] = []): string {
  return parts
    .map(({ type, value }) => {
      if (type === 'br') return '\n';
      if (type === 'list' && Array.isArray(value)) return textOf(value);
      return type === 'string' && typeof value === 'string' ? translate(value) : '';
    })
    .join('');
}
