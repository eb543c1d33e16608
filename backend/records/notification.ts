import type { NotificationTarget } from '../../src/messages/shared/notification-target.ts';
import { nowInMs } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { kind, type Store } from '../store.ts';
import { users } from './account.ts';
import { addresses } from './address.ts';

export interface Notification {
  /** The property concerned. Without one, group managers don't get the notification. */
  address_id: number | null;
  title: string;
  template_key: string;
  /** The users who have not read it. */
  unread_by: number[];
  created_at: string;
  /** The page that the notification opens. */
  page_data: NotificationTarget;
}

export const notifications = kind<Notification>('notification');

// The conversation that a notification quotes. It decides who gets the notification, instead of the property.
export const roomKeyOf = ({ page_data }: Pick<Notification, 'page_data'>) => page_data.data.chat_room_key;
export const conciergeItemOf = ({ page_data }: Pick<Notification, 'page_data'>) =>
  page_data.data.concierge_item_id;

export const isReadBy = (user: { id: number }, { unread_by }: Pick<Notification, 'unread_by'>): boolean =>
  !unread_by.includes(user.id);

export function markRead(store: Store, account: number, user: { id: number }, id: number): void {
  store.update(notifications, account, id, ({ unread_by }) => ({
    unread_by: unread_by.filter((reader) => reader !== user.id),
  }));
}

type News = Omit<Notification, 'unread_by' | 'created_at'> & {
  /** By default now. */
  created_at?: string | undefined;
};

/** Adds a notification to the account's list, and tells the open pages. */
export function notify({ store, events }: BackEnd, account: number, news: News): void {
  const { title, template_key, page_data } = news;
  // News about a deleted property is for the account as a whole.
  const address_id =
    news.address_id && store.get(addresses, account, news.address_id) ? news.address_id : null;
  const time = news.created_at ? Date.parse(news.created_at) : nowInMs();
  const { id } = store.create(notifications, account, {
    address_id,
    title,
    template_key,
    page_data,
    unread_by: store.ids(users, account),
    created_at: new Date(Math.min(time, nowInMs())).toISOString(),
  });
  // Tells every user of a message or an answer. The event only holds the id: each user's list decides whether to show
  // the notification.
  const property = roomKeyOf(news) || conciergeItemOf(news) ? undefined : address_id;
  events.publish(account, 'notification.received', { id }, property);
}
