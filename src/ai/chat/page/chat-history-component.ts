import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import type { ChatConversation } from '../conversation/chat-conversation';
import { sessionItems } from '../conversation/session-items';

const TITLE_LENGTH = 45;

/** The chats, to search and choose from on a narrow window. */
@Component({
  selector: 'app-chat-history',
  imports: [SearchInputComponent, TopNavComponent, TranslatePipe],
  template: `
    <vesk-top-nav
      title="Chat History"
      noLogo
      linkIcon="chevron-forward"
      linkLabel="Close"
      (linkAction)="done.emit()"
    />
    <vesk-search-input placeholder="Search" (valueChange)="historySearchQuery.set($event)" />
    <div class="sessions">
      @for (item of filteredSessionItems(); track item.value) {
        <button
          type="button"
          [attr.aria-current]="item.value === conversation().currentSessionId()"
          (click)="select(item.value)"
        >
          <span>{{ shortened(item.viewValue) }}</span>
          <span class="small-helper-inline">{{ item.metadata }}</span>
        </button>
      } @empty {
        @if (historySearchQuery()) {
          <p class="helper-inline">{{ 'No conversations found' | translate }}</p>
        }
        @if (conversation().isLoading()) {
          <p class="helper-inline">{{ 'Loading...' | translate }}</p>
        }
      }
    </div>
  `,
  styleUrl: './chat-history-component.scss',
  host: { tabindex: '-1', '(keydown.escape)': 'done.emit()' },
})
export class ChatHistoryComponent {
  readonly conversation = input.required<ChatConversation>();
  readonly done = output();

  private readonly items = computed(() => sessionItems(this.conversation().sessions()));
  protected readonly historySearchQuery = signal('');
  protected readonly filteredSessionItems = computed(() => {
    const wanted = this.historySearchQuery().trim().toLowerCase();
    return this.items().filter(({ viewValue }) => viewValue.toLowerCase().includes(wanted));
  });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => element.focus({ preventScroll: true }));
  }

  protected shortened(title: string): string {
    return title.length > TITLE_LENGTH ? `${title.slice(0, TITLE_LENGTH)}..` : title;
  }

  protected select(id: number): void {
    this.conversation().selectSession(id);
    this.done.emit();
  }
}
