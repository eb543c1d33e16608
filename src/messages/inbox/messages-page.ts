import {
  afterNextRender,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  Injector,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { nameOf } from '~/core/format/name-of';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import { AboutThisPageComponent } from '~/onboarding/shared/about-this-page-component';
import { pageExample } from '~/onboarding/shared/demo-data/page-example';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PopoverComponent } from '~/ui-kit/layout/popover/popover-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { CommunicationService } from '../shared/communication-service';
import { Contacts } from '../contacts';
import { MessageCardComponent } from '../message-card/message-card-component';
import { type Party, threadValues } from '../parties';
import { AssignmentComponent } from '../thread/assignment-component';
import { MessageDraft } from '../thread/drafts';
import { Thread } from '../thread/thread';
import { ThreadComponent } from '../thread/thread-component';
import { Threads } from '../thread/threads';
import {
  buildRows,
  cardDate,
  type ConversationRow,
  otherSideOf,
  rowWith,
  searchRows,
  temporaryRow,
  withTemporary,
} from './conversation-rows';
import { MessagesHeaderComponent } from './messages-header-component';

const REFRESH_MS = 10_000;

/** The inbox: every conversation with pros and guests. A wide window shows the open one beside the list. */
@Component({
  selector: 'app-messages-page',
  imports: [
    AboutThisPageComponent,
    AlertComponent,
    AssignmentComponent,
    BottomNavComponent,
    InitialsIconComponent,
    LoadErrorComponent,
    MessageCardComponent,
    MessagesHeaderComponent,
    PopoverComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TextComponent,
    ThreadComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './messages-page.html',
  styleUrl: './messages-page.scss',
})
export class MessagesPage {
  private readonly communication = inject(CommunicationService);
  private readonly injector = inject(Injector);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly threads = inject(Threads);
  private readonly viewer = inject(Viewer);
  protected readonly window = inject(WindowService);
  private readonly rail = viewChild<ElementRef<HTMLElement>>('rail');

  protected readonly example = pageExample('messages');
  protected readonly contacts = new Contacts(() => this.example()?.properties());
  protected readonly conversations = query(
    () => this.example()?.conversations() ?? { ...this.communication.getAllMessages(), age: 0 },
    { every: () => (this.example() ? null : REFRESH_MS) },
  );

  // The rows name pros and properties. If these cannot be read, the list does without them.
  private readonly names = [this.contacts.pros, this.contacts.properties];
  private readonly hasNames = linkedSignal<boolean, boolean>({
    source: () => !this.names.some((read) => read.pending()),
    computation: (isSettled, before) => isSettled || !!before?.value,
  });
  protected readonly hasList = computed(() => this.hasNames() && !!this.conversations.data());
  protected readonly isReloading = computed(() =>
    [...this.names, this.contacts.numbers].some((read) => read.fetching()),
  );

  // On a phone, the search is still there when a person comes back from a conversation.
  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  protected readonly isComposing = signal(false);
  private readonly temporary = signal<readonly ConversationRow[]>([]);
  private readonly rows = computed(() => {
    if (!this.hasList()) return [];
    const { properties, assignees } = this.contacts;
    const rows = buildRows(this.conversations.data() ?? [], properties.data() ?? [], assignees());
    return withTemporary(rows, this.temporary());
  });
  protected readonly shownRows = computed(() => searchRows(this.rows(), this.search()));
  protected readonly cards = rowsInSight(this.shownRows, {
    wide: 82,
    narrow: 82,
    buffer: 6,
    keyOf: ({ chatRoom }) => chatRoom.key,
    scrollArea: () => (this.window.isDesktopRes ? this.rail()?.nativeElement : undefined),
  });

  // When the example ends, its conversation is closed.
  private readonly opened = linkedSignal<unknown, { row: ConversationRow; thread: Thread } | null>({
    source: this.example,
    computation: () => null,
  });
  protected readonly thread = computed(() => this.opened()?.thread ?? null);
  protected readonly openRow = computed(() => {
    const row = this.opened()?.row;
    return row && (this.rows().find(({ chatRoom }) => chatRoom.key === row.chatRoom.key) ?? row);
  });
  protected readonly otherSideOf = otherSideOf;
  protected readonly pros = computed(() => {
    const other = this.openRow()?.homekeeper;
    return [...(this.contacts.pros.data() ?? []), ...(other?.type === 'Homekeeper' ? [other] : [])];
  });

  protected readonly cardDate = cardDate;
  protected readonly nameOf = nameOf;

  constructor() {
    effect(() => {
      const [first] = this.rows();
      if (first && this.window.isDesktopRes && !this.opened()) untracked(() => this.open(first));
    });
  }

  protected setSearch(search: string): void {
    this.params.set({ search: search || undefined });
  }

  protected open(row: ConversationRow): void {
    const { chatRoom, homekeeper, displayName } = row;
    const isPhone = chatRoom.type === 'proxy';
    const example = this.example();
    if (example) return this.opened.set({ row, thread: exampleThread(example.thread()) });
    if (row.isUnread) this.markAsRead(row);
    if (this.window.isDesktopRes) {
      const pro = isPhone ? {} : { teamId: homekeeper.main_team_id, proId: homekeeper.id };
      this.opened.set({ row, thread: this.threads.at({ roomKey: chatRoom.key, ...pro }) });
    } else {
      const other = isPhone
        ? { chatRoomKey: chatRoom.key, pageTitle: displayName }
        : { proId: homekeeper.id };
      void this.panel.navigateTo('message-thread', threadValues(other));
    }
  }

  protected startConversation(party: Party): void {
    const known = rowWith(this.rows(), party);
    const row = known ?? temporaryRow(party, this.viewer.accountId());
    if (!known) this.temporary.update((rows) => [...rows, row]);
    if (!this.shownRows().includes(row)) this.setSearch('');
    this.open(row);
    afterNextRender(() => this.cards.scrollTo(this.shownRows().indexOf(row)), { injector: this.injector });
  }

  /** If this fails, the list shows the conversation as unread the next time. */
  protected markAsRead({ chatRoom }: ConversationRow): void {
    this.communication.markMessagesAsRead([chatRoom.key]).catch(() => undefined);
  }

  /** Marks messages as read that are newer than the list. */
  protected markLateAsRead(row: ConversationRow, entries: readonly SharedInboxMessage[]): void {
    const isLate = ({ is_read, chat_room_key, sent_at }: SharedInboxMessage) =>
      !is_read && chat_room_key === row.chatRoom.key && sent_at > (this.opened()?.row.sentAt ?? '');
    if (entries.some(isLate)) this.markAsRead(row);
  }
}

function exampleThread({ fetch }: QuerySource<SharedInboxMessage[]>): Thread {
  const read = async () => {
    const rows = await fetch();
    return { rows, total: rows.length };
  };
  // Not translated: nothing can be pressed in the example.
  const send = () => Promise.reject(new Error('The example takes no messages.'));
  return new Thread({ read, send }, new MessageDraft());
}
