import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, resource, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { SaveQueue } from '~/core/data/save-queue';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { HelpTipComponent } from '~/ui-kit/layout/help-tip/help-tip-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { VweekdayPipe } from '~/ui-kit/layout/pipes/vweekday-pipe';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { TeamService } from '~/users/shared/team-service';
import type { NotificationSettingUpdate } from '../notification-type-setting';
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

/** On which channels, days and hours each type of notification may be sent. Every change is saved by itself. */
@Component({
  selector: 'app-notification-settings-page',
  imports: [
    CardComponent,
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
  private readonly teams = inject(TeamService);

  protected readonly messageType = MESSAGE_TYPE;
  protected readonly settings = query(() => this.notificationsApi.notificationSettings);
  /** The page does without it when it cannot be read. */
  protected readonly smsForwardingText = resource({
    loader: () => this.teams.getSMSForwardingText('notification-settings').catch(() => undefined),
  });

  protected readonly search = signal('');
  /** By type. They hold over what is read, which knows no half-chosen span and may be a save behind. */
  private readonly edited = signal<Record<number, TypeEntry>>({});
  protected readonly types = computed(() =>
    (this.settings.data() ?? [])
      .map((setting) => this.edited()[setting.notification_type_id] ?? typeEntry(setting))
      .filter(({ title }) => translate(title).toLowerCase().includes(this.search().toLowerCase())),
  );

  private readonly openChannels = signal<Record<string, boolean>>({});
  /** It is open under every open channel of its type. */
  private readonly openDay = signal<{ typeId: number; day: number } | null>(null);

  private readonly saves = new SaveQueue(
    (update: NotificationSettingUpdate) => this.saveSettings(update),
    QUIET_MS,
  );
  /** What the back end is known to hold, by type. */
  private readonly saved = new Map<number, string>();

  protected isChannelOpen(type: TypeEntry, { channel }: ChannelEntry): boolean {
    return this.openChannels()[`${type.id} ${channel}`] ?? false;
  }

  protected openChannelSettings(type: TypeEntry, { channel }: ChannelEntry): void {
    const key = `${type.id} ${channel}`;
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
    this.save(this.edit(type, toggleChannel(channel, checked)));
  }

  protected toggleDay(type: TypeEntry, channel: ChannelEntry, day: number, checked: boolean): void {
    this.save(this.edit(type, changeDay(channel, day, { checked })));
  }

  protected changeSpans(type: TypeEntry, channel: ChannelEntry, day: number, spans: Span[]): void {
    const changed = this.edit(type, changeDay(channel, day, { spans }));
    if (spans.every(isComplete)) this.save(changed);
  }

  private edit(type: TypeEntry, changed: ChannelEntry): TypeEntry {
    const channels = type.channels.map((one) => (one.channel === changed.channel ? changed : one));
    const entry = { ...type, channels };
    this.edited.update((edited) => ({ ...edited, [type.id]: entry }));
    return entry;
  }

  private save(type: TypeEntry): void {
    this.saves.push(buildSettingsUpdatePayload(type), type.id);
  }

  private async saveSettings(update: NotificationSettingUpdate): Promise<void> {
    const [id, text] = [update.notification_type_id, JSON.stringify(update)];
    if (this.saved.get(id) === text) return;
    // A request whose answer is lost may have been stored all the same.
    this.saved.delete(id);
    await this.notificationsApi.updateNotificationSetting(update);
    this.saved.set(id, text);
  }
}
