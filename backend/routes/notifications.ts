/*
 * Lists a user's notifications, marks them as read, and reads and writes the account's
 * notification settings. Listing and marking both start from the same filtered list, so nobody can
 * mark a notification that they could not see. Whether something is read is worked out for each
 * user, while the settings are shared by the whole account.
 */
import { z } from 'zod';
import type { Notification as ShownNotification } from '../../src/messages/notification.ts';
import type { NotificationTypeSetting } from '../../src/messages/notification-type-setting.ts';
import { body, fail, id, type App } from '../http.ts';
import { Inbox } from '../inbox/inbox.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import { activeChannels, notificationSettings, notificationTypes } from '../records/notification-setting.ts';
import {
  conciergeItemOf,
  isReadBy,
  markRead,
  notifications,
  roomKeyOf,
  type Notification,
} from '../records/notification.ts';
import { sendList } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

const span = z
  .string()
  .regex(/^([01]\d|2[0-3]):[0-5]\d-([01]\d|2[0-3]):[0-5]\d$/, 'Select a valid time')
  .refine((text) => text.slice(0, 5) < text.slice(6), 'A time restriction must end after it begins.');

const settingUpdate = z.object({
  notification_type_id: id,
  settings: z.object({
    channels: z.array(z.string()),
    allowed_time_ranges: z.array(
      z.object({ week_day: z.int().min(0).max(6), channel: z.string(), ranges: z.array(span).nullable() }),
    ),
  }),
});

/** The user's notifications. Only people who see a conversation get those that quote it. */
function notificationsOf(session: Session): Stored<Notification>[] {
  const { store, account, user } = session;
  // A set of room keys for members and false for other roles, which need no inbox to be built.
  const rooms = user.role === 'member' && new Set(new Inbox(session).rooms.map(({ key }) => key));
  return store.list(notifications, account.id).filter((notification) => {
    const item = conciergeItemOf(notification);
    // A notification about a concierge item is settled here: it shows exactly when the session can
    // get that item, whatever room it may name.
    if (item) return !!session.get(conciergeItems, item);
    const room = roomKeyOf(notification);
    // For a member, a notification that names a room follows access to that room. Without a room,
    // or for other roles, the general rule of the session decides.
    return rooms && room ? rooms.has(room) : session.shows(notifications, notification);
  });
}

export default function (app: App): void {
  const path = '/api/v1/customer/notifications';
  app.get(path, (c) => {
    const session = signedIn(c);
    return sendList(c, session, notificationsOf(session), {
      // `unread_by` is taken out of the reply and replaced by a single answer for the current
      // user.
      view: ({ unread_by, ...notification }): ShownNotification => ({
        ...notification,
        is_read: isReadBy(session.user, { unread_by }),
      }),
      filters: {
        // Filter values arrive as text, so the boolean is turned into "true" or "false" before it
        // is compared.
        is_read: (notification, values) => values.includes(String(isReadBy(session.user, notification))),
      },
      // Newest first. For equal times the higher id wins, which keeps the order the same from one
      // page to the next.
      order: (a, b) => b.created_at.localeCompare(a.created_at) || b.id - a.id,
    });
  });

  app.post(`${path}/:id{[0-9]+}/mark-as-read`, (c) => {
    const session = signedIn(c);
    const { id } =
      notificationsOf(session).find((notification) => notification.id === Number(c.req.param('id'))) ??
      fail(404, 'This notification does not exist any more.');
    markRead(session.store, session.account.id, session.user, id);
    return c.json({});
  });

  app.post(`${path}/mark-all-as-read`, (c) => {
    const session = signedIn(c);
    const { store, account, user } = session;
    store.transaction(() => {
      for (const notification of notificationsOf(session)) {
        // Skips what is already read, so only unread notifications cause a write.
        if (!isReadBy(user, notification)) markRead(store, account.id, user, notification.id);
      }
    });
    return c.json({});
  });

  app.get('/api/v1/customer/notification-settings', (c) => {
    const { store, account } = signedIn(c);
    const chosen = store.list(notificationSettings, account.id);
    // Goes through the known types and not the saved choices, so a type nobody has configured is
    // listed too, with null as its time ranges.
    return c.json(
      notificationTypes.map((type): NotificationTypeSetting => {
        const setting = chosen.find((choice) => choice.notification_type_id === type.notification_type_id);
        return {
          ...type,
          active_channels: activeChannels(store, account.id, type),
          possible_settings: ['allowed_time_ranges'],
          allowed_time_ranges: setting?.allowed_time_ranges ?? null,
        };
      }),
    );
  });

  // These settings apply to the whole account, so group managers may not change them.
  app.put('/api/v1/customer/notification-settings', async (c) => {
    const { store, account } = signedInAsAdmin(c);
    const { notification_type_id, settings } = await body(c, settingUpdate);
    // The wider type lets `includes` accept any text from the request, not just the channel names
    // known to the compiler.
    const { available_channels }: { available_channels: readonly string[] } =
      notificationTypes.find((type) => type.notification_type_id === notification_type_id) ??
      fail(422, 'This type of notification does not exist.');
    const { channels, allowed_time_ranges } = settings;
    // Channels are named in two places, in the list and in the time ranges, and both must be
    // offered by this type.
    const named = [...channels, ...allowed_time_ranges.map(({ channel }) => channel)];
    if (named.some((channel) => !available_channels.includes(channel)))
      fail(422, 'This notification cannot be sent on this channel.');
    store.put(notificationSettings, account.id, {
      account_id: account.id,
      notification_type_id,
      channels: available_channels.filter((channel) => channels.includes(channel)),
      allowed_time_ranges,
    });
    return c.json({});
  });
}
