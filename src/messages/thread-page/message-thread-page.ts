import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { nameOf } from '~/core/format/name-of';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { Pro } from '~/models/pro';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import { type Reachable, numberOf } from '~/pros/shared/pro-phone';
import { ProsService } from '~/pros/shared/pros-service';
import { dial } from '~/schedule/shared/dial';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { Contacts } from '../contacts';
import { teamRoomKey } from '../parties';
import { CommunicationService } from '../shared/communication-service';
import { AssignmentComponent } from '../thread/assignment-component';
import { ThreadComponent } from '../thread/thread-component';
import { Threads } from '../thread/threads';

const LONGEST_TITLE = 40;
const MENU = [{ label: 'View Profile', action: 'view-profile' }];

/**
 * A conversation. Parameters: `proId`, or `chatRoomKey` with its `pageTitle`; perhaps `backPage`;
 * `cameFromNotificationsPage` if a notification has opened the page.
 */
@Component({
  selector: 'app-message-thread-page',
  imports: [
    AssignmentComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    ThreadComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  templateUrl: './message-thread-page.html',
  styles: `
    vesk-wrapper.flex-content {
      padding: 0;

      > * {
        margin: 0;
      }
    }
  `,
})
export class MessageThreadPage {
  private readonly communication = inject(CommunicationService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly prosService = inject(ProsService);
  private readonly threads = inject(Threads);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  private readonly window = inject(WindowService);

  private readonly roomKey = this.params.get<string>('chatRoomKey');
  protected readonly proId = this.roomKey ? null : Number(this.params.get('proId')) || null;
  protected readonly backPage = this.params.get<string>('backPage') ?? 'messages';

  protected readonly contacts = new Contacts();
  private readonly listed = computed(() => this.contacts.pros.data()?.find(({ id }) => id === this.proId));
  private readonly propertyId = computed(
    () => this.viewer.propertyId() ?? this.contacts.properties.data()?.[0]?.id ?? 0,
  );
  protected readonly isSearching = computed(
    () => this.contacts.pros.pending() || this.contacts.properties.pending(),
  );
  /** A pro who has worked for the account, but is not in its own list. */
  protected readonly unlisted = query(() =>
    this.proId && !this.listed() && !this.isSearching()
      ? this.prosService.detail(this.proId, this.propertyId())
      : null,
  );
  protected readonly pro = computed(() => {
    const detail = this.unlisted.data();
    return this.listed() ?? (detail && { ...detail.homekeeper, main_team_id: detail.team.id });
  });
  protected readonly pros = computed(() => [...(this.contacts.pros.data() ?? []), this.pro() ?? []].flat());
  private readonly teamId = computed(() => this.pro()?.main_team_id);

  private readonly phone = computed(() =>
    this.roomKey ? this.contacts.parties().find(({ room }) => room?.key === this.roomKey) : undefined,
  );
  /** The room, if it can be assigned: a notification may also open the room of a pro. */
  protected readonly assignable = computed(() => {
    if (!this.roomKey || this.contacts.numbers.pending()) return null;
    const unknown = this.params.get('cameFromNotificationsPage') ? null : { key: this.roomKey, data: {} };
    return this.phone()?.room ?? unknown;
  });

  protected readonly thread = computed(() => {
    if (this.roomKey) return this.threads.at({ roomKey: this.roomKey });
    const teamId = this.teamId();
    if (!teamId || !this.proId) return null;
    return this.threads.at({
      roomKey: teamRoomKey(this.viewer.accountId(), teamId),
      teamId,
      proId: this.proId,
    });
  });

  protected readonly name = computed(() => {
    const name = this.roomKey
      ? (this.phone()?.name ?? this.params.get<string>('pageTitle') ?? '')
      : nameOf(this.pro());
    return name.length > LONGEST_TITLE ? `${name.slice(0, LONGEST_TITLE)}..` : name;
  });
  protected readonly menu = computed(() => (this.pro() && this.window.isDesktopRes ? MENU : []));

  constructor() {
    leaveWhen(() => !this.roomKey && !this.proId, 'messages');
  }

  /** Marks each room as read by itself: a team's thread also holds the rooms of its jobs. */
  protected markAsRead(entries: readonly SharedInboxMessage[]): void {
    const unread = entries.filter(({ is_read }) => !is_read);
    const keys = unread.flatMap(({ chat_room_key }) => chat_room_key ?? this.roomKey ?? []);
    // If this fails, the person can still read the conversation.
    if (keys.length) this.communication.markMessagesAsRead(keys).catch(() => undefined);
  }

  protected async callPro(): Promise<void> {
    const detail = await this.prosService
      .getProDetail(this.proId ?? NaN, this.propertyId())
      .catch(() => null);
    const known = this.unlisted.data() ?? (this.listed() as (Pro & Reachable) | undefined) ?? null;
    if (!dial(numberOf(detail) ?? numberOf(known))) this.util.showError('Error calling pro');
  }

  protected viewProfile(): void {
    void this.panel.navigateTo(`my-pro/${this.proId}`, { proId: this.proId });
  }
}
