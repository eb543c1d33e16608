import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { guardPress } from '~/ui-kit/press-guard';
import { getStepData } from '../shared/onboarding-flow';
import { type UserGoal, type UserGoalStep, doneLast, isDone } from '../shared/user-goal';
import { getGoalIcon } from './goal-icons';

/** A goal of getting started and its progress. When it is opened, it shows its steps, the open ones first. */
@Component({
  selector: 'vesk-goal-tasks-card',
  imports: [CardComponent, ImageComponent, NgTemplateOutlet, TextComponent, TranslatePipe],
  templateUrl: './goal-tasks-card-component.html',
  styleUrl: './goal-tasks-card-component.scss',
})
export class GoalTasksCardComponent {
  readonly goal = input.required<UserGoal>();
  readonly isOpened = input(false, { transform: booleanAttribute });
  /** Set if the goal is only offered, and can be chosen here. */
  readonly isUnchosenGoal = input(false, { transform: booleanAttribute });

  readonly headerPress = output();
  readonly goToTaskDetails = output<UserGoalStep>();
  /** Emits when the person chooses the goal. */
  readonly updateGoal = output();
  readonly openVideo = output();

  protected readonly title = computed(() => this.goal().user_goal_type.title);
  protected readonly icon = computed(() => getGoalIcon(this.goal().title || this.title()));
  protected readonly isDone = computed(() => isDone(this.goal()));
  protected readonly progress = computed(() => {
    const steps = this.goal().user_goal_steps;
    return { done: steps.filter(isDone).length, count: steps.length };
  });
  protected readonly steps = computed(() =>
    doneLast(this.goal().user_goal_steps).map((step) => {
      const data = getStepData(step.title);
      return { step, tag: data?.tag, isDone: isDone(step), canOpen: !!data && !isDone(step) };
    }),
  );

  protected readonly open = guardPress((step: UserGoalStep) => this.goToTaskDetails.emit(step));
}
