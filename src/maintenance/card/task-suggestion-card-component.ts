import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { JobBadgeComponent } from '~/schedule/shared/job-badge-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { CONCIERGE_ID, type JobEntry, type LinkEntry } from '../links/link-entries';
import { dueDayText, URGENCIES } from '../shared/task-words';
import { isOverdue } from './card-texts';

export type CardMenuKind = 'people' | 'jobs' | 'urgency' | 'property';

export interface CardMenu {
  kind: CardMenuKind;
  /** The button that was pressed. */
  origin: HTMLElement;
}

/** The card of a task on the board or in the archive, or of a suggestion. It emits presses, and the page acts. */
@Component({
  selector: 'app-task-suggestion-card',
  imports: [ImageComponent, InitialsIconComponent, JobBadgeComponent, NgTemplateOutlet, TranslatePipe],
  templateUrl: './task-suggestion-card-component.html',
  styleUrl: './task-suggestion-card-component.scss',
  host: { role: 'article', '[attr.aria-label]': 'title()', '[attr.title]': 'null', '[class]': 'type()' },
})
export class TaskSuggestionCardComponent {
  readonly type = input<'regular' | 'archived' | 'suggested'>('regular');
  readonly title = input.required<string>();
  readonly priorityIcon = input<string>();
  readonly address = input('');
  /** Whether a suggestion shows only its title and an arrow. */
  readonly showArrowOnly = input(false, { transform: booleanAttribute });
  readonly checkedUsers = input<readonly LinkEntry[]>([]);
  readonly checkedJobs = input<readonly JobEntry[]>([]);
  readonly dueDate = input<string | null>();
  /** The property's time zone. */
  readonly timezone = input<string>();
  /** The menus that the card offers, and the menu that is open. */
  readonly menus = input<readonly CardMenuKind[]>([]);
  readonly openMenu = input<CardMenuKind>();

  readonly cardClick = output();
  readonly rejectClick = output();
  readonly acceptClick = output();
  readonly menuOpen = output<CardMenu>();

  protected readonly hasConcierge = computed(() => this.checkedUsers().some(({ id }) => id === CONCIERGE_ID));
  protected readonly people = computed(() =>
    this.checkedUsers()
      .map(({ name }) => name)
      .join(', '),
  );
  /** The archive shows only one initial. */
  protected readonly avatarName = computed(() => {
    const name = this.checkedUsers()[0]?.name ?? '';
    return this.type() === 'archived' ? name.split(' ')[0] : name;
  });
  protected readonly urgency = computed(
    () => URGENCIES.find(({ icon }) => icon === this.priorityIcon())?.viewValue ?? 'Normal',
  );
  protected readonly due = computed(() => {
    const date = this.dueDate();
    return date ? { text: dueDayText(date), isOverdue: isOverdue(date, this.timezone()) } : undefined;
  });
}
