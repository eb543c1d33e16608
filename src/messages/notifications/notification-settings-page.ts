import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, resource, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { sameEntries } from '~/core/forms/form-directive';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { HelpTipComponent } from '~/ui-kit/layout/help-tip/help-tip-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { VweekdayPipe } from '~/ui-kit/layout/pipes/vweekday-pipe';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { TeamService } from '~/users/shared/team-service';
import { NotificationsApiService } from '../notifications-api-service';
import { SettingRowComponent } from './setting-row-component';
import { TimeSpansComponent } from './time-spans-component';
import {
  buildSettingsUpdatePayload,
  changeDay,
  type ChannelEntry,
  isComplete,
  type Span,
  toggleChannel,
  type TypeEntry,
  typeEntry,
} from './type-entry';

const QUIET_MS = 300;

// Not translated: the back end's title, which is only compared.
const MESSAGE_TYPE = 'Message Received';

/** On which channels, days and hours each type of notification may be sent. Changes save automatically. */
@Component({
  selector: 'app-notification-settings-page',
  imports: [
    CardComponent,
    ForAdminsComponent,
    HelpTipComponent,
    LoadErrorComponent,
    PageComponent,
    PlaceholderCardsComponent,
    SearchInputComponent,
    SettingRowComponent,
    TimeSpansComponent,
    TitleCasePipe,
    TranslatePipe,
    VweekdayPipe,
  ],
  templateUrl: './notification-settings-page.html',
  styleUrl: './notification-settings-page.scss',
})
export class NotificationSettingsPage {
  protected readonly viewer = inject(Viewer);
  private readonly notificationsApi = inject(NotificationsApiService);
  private readonly queries = inject(QueryClient);
  private readonly teams = inject(TeamService);

  protected readonly messageType = MESSAGE_TYPE;
  protected readonly settings = query(() => this.notificationsApi.notificationSettings);
  /** Undefined if the text cannot be read. */
  protected readonly smsForwardingText = resource({
    loader: () => this.teams.getSMSForwardingText('notification-settings').catch(() => undefined),
  });

  protected readonly search = signal('');
  /**
   * Changes by type and channel. They replace the data that were read, which lack half-chosen spans and perhaps the
   * last save.
   */
  private readonly edited = signal<Record<string, ChannelEntry>>({});
  /** The stored form of each edit. If something else is stored now, a colleague's change has replaced the edit. */
  private readonly saved = new WeakMap<ChannelEntry, ChannelEntry | undefined>();
  protected readonly types = computed(() =>
    (this.settings.data() ?? [])
      .map((setting) => this.withEdits(typeEntry(setting)))
      .filter(({ title }) => translate(title).toLowerCase().includes(this.search().toLowerCase())),
  );

  private readonly openChannels = signal<Record<string, boolean>>({});
  /** The open day. It is open under every open channel of its type. */
  private readonly openDay = signal<{ typeId: number; day: number } | null>(null);

  private readonly saves = new SaveQueue((_, id) => this.saveSettings(Number(id)), QUIET_MS);

  protected isChannelOpen(type: TypeEntry, { channel }: ChannelEntry): boolean {
    return this.openChannels()[keyOf(type, { channel })] ?? false;
  }

  protected openChannelSettings(type: TypeEntry, { channel }: ChannelEntry): void {
    const key = keyOf(type, { channel });
    this.openChannels.update((open) => ({ ...open, [key]: !open[key] }));
  }

  protected isDayOpen(type: TypeEntry, day: number): boolean {
    const open = this.openDay();
    return open?.typeId === type.id && open.day === day;
  }

  protected openDaySpans(type: TypeEntry, day: number): void {
    this.openDay.set(this.isDayOpen(type, day) ? null : { typeId: type.id, day });
  }

  protected toggleChannel(type: TypeEntry, channel: ChannelEntry, checked: boolean): void {
    this.edit(type, toggleChannel(channel, checked));
    this.saves.push(null, type.id);
  }

  protected toggleDay(type: TypeEntry, channel: ChannelEntry, day: number, checked: boolean): void {
    this.edit(type, changeDay(channel, day, { checked }));
    this.saves.push(null, type.id);
  }

  protected changeSpans(type: TypeEntry, channel: ChannelEntry, day: number, spans: Span[]): void {
    this.edit(type, changeDay(channel, day, { spans }));
    if (spans.every(isComplete)) this.saves.push(null, type.id);
  }

  private edit(type: TypeEntry, changed: ChannelEntry): void {
    this.edited.update((edited) => ({ ...edited, [keyOf(type, changed)]: changed }));
  }

  private withEdits(type: TypeEntry): TypeEntry {
    const edited = this.edited();
    const channels = type.channels.map((stored) => {
      const edit = edited[keyOf(type, stored)];
      return edit && sameEntries(this.saved.get(edit) ?? stored, stored) ? edit : stored;
    });
    return { ...type, channels };
  }

  /** A type is saved whole: channels that were not changed here are sent as they are stored by now. */
  private async saveSettings(id: number): Promise<void> {
    const stored = await this.readType(id);
    if (!stored) return;
    const wanted = this.withEdits(stored);
    const update = buildSettingsUpdatePayload(wanted);
    if (!sameEntries(update, buildSettingsUpdatePayload(stored))) {
      await this.notificationsApi.updateNotificationSetting(update);
    }
    // Ignores a failure of this read: the update is stored.
    const saved = await this.readType(id).catch(() => undefined);
    wanted.channels.forEach((channel, index) => this.saved.set(channel, saved?.channels[index]));
  }

  private async readType(id: number): Promise<TypeEntry | undefined> {
    const settings = await this.queries.fetch(this.notificationsApi.notificationSettings, 0);
    const setting = settings.find(({ notification_type_id }) => notification_type_id === id);
    return setting && typeEntry(setting);
  }
}

const keyOf = ({ id }: TypeEntry, { channel }: Pick<ChannelEntry, 'channel'>) => `${id} ${channel}`;
