import {
  afterNextRender,
  Component,
  computed,
  effect,
  inject,
  Injector,
  input,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { isoDay } from '~/core/format/days';
import { nameOf } from '~/core/format/name-of';
import { errorMessage } from '~/core/http/api-error';
import { PageVisibility } from '~/core/navigation/page-visibility';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { ChatRoomMember } from '~/models/chat-room-member';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import { TimeIndicatorPipe } from '~/ui-kit/layout/pipes/time-indicator-pipe';
import { ReadingPlaceDirective } from '../shared/thread/reading-place-directive';
import { ChatSuggestionCardComponent } from '../suggestions/chat-suggestion-card-component';
import { BubbleComponent } from './bubble-component';
import { ComposerComponent } from './composer-component';
import type { Thread } from './thread';
import { type ThreadFrame, bubblesOf } from './thread-entries';

const REFRESH_MS = 10_000;

/**
 * Shows a thread above its input, loads it and keeps it fresh while its page is on the screen. The component fills the
 * height that it is given.
 *
 *     <app-thread frame="page" [thread]="thread()" [pros]="pros()" [otherSide]="name()" (loaded)="markAsRead($event)" />
 */
@Component({
  selector: 'app-thread',
  imports: [
    BubbleComponent,
    ChatSuggestionCardComponent,
    ComposerComponent,
    ReadingPlaceDirective,
    TimeIndicatorPipe,
    TranslatePipe,
  ],
  templateUrl: './thread-component.html',
  styleUrl: './thread-component.scss',
  host: { '[class]': 'frame()' },
})
export class ThreadComponent {
  private readonly injector = inject(Injector);
  private readonly util = inject(UtilService);
  private readonly visibility = inject(PageVisibility, { optional: true });
  private readonly composer = viewChild.required(ComposerComponent);
  private readonly place = viewChild.required(ReadingPlaceDirective);

  /** Null while no conversation is chosen. */
  readonly thread = input.required<Thread | null>();
  readonly frame = input.required<ThreadFrame>();
  /** The pros whom a suggestion may name. */
  readonly pros = input.required<readonly Omit<ChatRoomMember, 'type'>[]>();
  /** The name of the person at the other end. */
  readonly otherSide = input('');
  /** Emits the first page. */
  readonly loaded = output<readonly SharedInboxMessage[]>();
  /** Emits when a refresh has brought a message. */
  readonly received = output();

  /** The thread that the reader sees now. Late answers to other threads are ignored. */
  private watched: Thread | null = null;

  protected readonly bubbles = computed(() => bubblesOf(this.thread()?.entries() ?? [], this.frame()));
  protected readonly today = isoDay;
  protected readonly placeholders = computed(() => Array.from({ length: this.frame() === 'pane' ? 3 : 16 }));

  constructor() {
    effect((onCleanup) => {
      const thread = this.thread();
      if (!thread || this.visibility?.visible() === false) return;
      this.watched = thread;
      untracked(() => void (thread.state() === 'loading' ? this.load(thread) : this.refresh(thread)));
      // The timer also runs while the page is hidden, but refreshes nothing then: messages that nobody sees must stay
      // unread.
      const isInSight = () => !document.hidden && this.visibility?.visible() !== false;
      const timer = setInterval(() => isInSight() && void this.refresh(thread), REFRESH_MS);
      onCleanup(() => {
        clearInterval(timer);
        this.watched = null;
      });
    });
  }

  protected loadOlderNearTop({ scrollTop, clientHeight }: HTMLElement): void {
    const reach = this.frame() === 'pane' ? 500 : clientHeight * 0.15;
    if (scrollTop < reach) void this.thread()?.loadOlder();
  }

  protected showEnd(): void {
    afterNextRender(() => this.place().toEnd(), { injector: this.injector });
  }

  protected proNameFor({ content, metadata }: SharedInboxMessage): string {
    const proId = content.chat_suggestion?.data.homekeeper_id ?? metadata?.homekeeper_id;
    return nameOf(this.pros().find(({ id }) => id === proId));
  }

  protected onPerformed(thread: Thread, entry: SharedInboxMessage): void {
    thread.settleSuggestion(entry, 'performed');
    void this.refresh(thread);
  }

  private async load(thread: Thread): Promise<void> {
    try {
      await thread.load();
      if (thread !== this.watched) return;
      this.loaded.emit(thread.entries());
      // A person who has begun to type elsewhere keeps the focus there.
      if (!(document.activeElement instanceof HTMLInputElement)) this.composer().focus();
    } catch (error) {
      if (thread === this.watched) this.util.showError(errorMessage(error, 'Error loading messages'));
    }
  }

  private async refresh(thread: Thread): Promise<void> {
    if ((await thread.refresh()) && thread === this.watched) this.received.emit();
  }
}
