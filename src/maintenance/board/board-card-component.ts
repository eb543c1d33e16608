import { Component, computed, inject, input, output, signal } from '@angular/core';
import { WindowService } from '~/core/window/window-service';
import type { IssueReport } from '~/models/issue-report';
import { checkedJob } from '../card/card-texts';
import {
  type CardMenu,
  type CardMenuKind,
  TaskSuggestionCardComponent,
} from '../card/task-suggestion-card-component';
import { onceLinkedJobs, peopleOf } from '../links/link-entries';
import { TaskLinks } from '../links/task-links';
import { taskPropertyName, taskTitle, urgencyOf } from '../shared/task-words';
import { BoardTasks } from './board-tasks';
import { CardMenuComponent } from './card-menu-component';

const ON_PHONES: CardMenuKind[] = ['people', 'jobs'];
const ALL: CardMenuKind[] = [...ON_PHONES, 'urgency', 'property'];

/** A task on the board. The card's menu is made when it is first opened. */
@Component({
  selector: 'app-board-card',
  imports: [CardMenuComponent, TaskSuggestionCardComponent],
  template: `
    <app-task-suggestion-card
      [id]="'issue-card-' + task().id"
      [title]="title()"
      [priorityIcon]="priorityIcon()"
      [address]="address()"
      [checkedUsers]="checkedUsers()"
      [checkedJobs]="checkedJobs()"
      [dueDate]="window.isDesktopRes ? null : task().due_date"
      [timezone]="property()?.timezone"
      [menus]="menus()"
      [openMenu]="isMenuOpen() ? opened()[0]?.kind : undefined"
      (cardClick)="cardClick.emit()"
      (menuOpen)="toggleMenu($event)"
    />
    @for (menu of opened(); track menu.kind) {
      <app-card-menu
        [task]="task()"
        [menu]="menu"
        [allUsers]="allUsers()"
        [onceLinkedJobs]="onceLinkedJobs"
        [(isOpen)]="isMenuOpen"
      />
    }
  `,
})
export class BoardCardComponent {
  private readonly board = inject(BoardTasks);
  private readonly links = inject(TaskLinks);
  protected readonly window = inject(WindowService);

  readonly task = input.required<IssueReport>();
  readonly cardClick = output();

  protected readonly title = computed(() => taskTitle(this.task()));
  protected readonly priorityIcon = computed(() => urgencyOf(this.task().urgency)?.icon);
  protected readonly allUsers = computed(() =>
    peopleOf(this.task(), this.board.users.data() ?? this.task().members ?? []),
  );
  /** Includes unsaved changes: the menu in which they were made is closed already. */
  protected readonly checkedUsers = computed(() =>
    this.allUsers().filter((person) => this.links.isWanted(this.task().id, 'CustomerMember', person)),
  );
  protected readonly checkedJobs = computed(() => this.task().bookings?.map(checkedJob) ?? []);
  protected readonly onceLinkedJobs = onceLinkedJobs(() => this.task().address_id, this.checkedJobs);
  protected readonly property = computed(() =>
    this.board.addressesIndexedById().get(this.task().address_id ?? NaN),
  );
  protected readonly address = computed(() => taskPropertyName(this.property()));

  protected readonly menus = computed(() => (this.window.isDesktopRes ? ALL : ON_PHONES));
  /** The menu that was opened last. In a list, so that each mark gets a menu of its own, which begins open. */
  protected readonly opened = signal<CardMenu[]>([]);
  protected readonly isMenuOpen = signal(false);

  protected toggleMenu(menu: CardMenu): void {
    this.isMenuOpen.update((isOpen) => !isOpen || menu.kind !== this.opened()[0]?.kind);
    this.opened.set([menu]);
  }
}
