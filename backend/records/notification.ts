import { present } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { kind } from '../store.ts';

export interface Notification {
  /** The property that it is about. Group managers get none that is about the account as a whole. */
  address_id: number | null;
  /** The user whose request it answers, and who gets it whatever their groups. */
  user_id?: number | undefined;
  title: string;
  template_key: string;
  is_read: boolean;
  created_at: string;
  /** Where a press on it leads. */
  page_data: { name: string; data: Record<string, unknown> };
}

export const notifications = kind<Notification>('notification');

/** The conversation of a message's notification. It decides who gets the notification, and not the property. */
export const roomKeyOf = ({ page_data }: Pick<Notification, 'page_data'>) =>
  page_data.data['chat_room_key'] as string | undefined;

type News = Omit<Notification, 'is_read' | 'created_at'> & {
  /** Now, unless said. */
  created_at?: string | undefined;
};

const day = 86_400_000;

/**
 * Puts a notification on the account's list and lets its open pages know. One that is dated back by more than a day,
 * as in the samples, is history: it counts as read.
 */
export function notify({ store, events }: BackEnd, account: number, news: News): void {
  const { address_id, user_id, title, template_key, page_data } = news;
  const time = news.created_at ? Date.parse(news.created_at) : present();
  const { id, is_read } = store.create(notifications, account, {
    address_id,
    user_id,
    title,
    template_key,
    page_data,
    is_read: present() - time > day,
    created_at: new Date(Math.min(time, present())).toISOString(),
  });
  // Every user hears of a message or an answer; the event holds no more than the id, and their list decides.
  const property = roomKeyOf(news) || user_id ? undefined : address_id;
  if (!is_read) events.publish(account, 'notification.received', { id }, property);
}
