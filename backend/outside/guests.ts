/*
 * Acts for a guest: puts a stay in an account's calendar, or asks for an extra on a stay that
 * exists. Each function first checks that the record it refers to belongs to the account and
 * throws otherwise, so nothing is written for a wrong id. A request opens a ticket and then
 * notifies the account about it.
 */
import { openItem, type TicketItem } from '../concierge/tickets.ts';
import { upsellNames, type UpsellKind } from '../concierge/upsells.ts';
import type { BackEnd } from '../http.ts';
import { addresses } from '../records/address.ts';
import { notify } from '../records/notification.ts';
import { reservations, type Reservation } from '../records/reservation.ts';
import { addStay, type NewStay } from '../stays/stays.ts';
import type { Stored } from '../store.ts';

/**
 * Adds a guest's stay to the calendar, but books nothing. With `publishFeed`, the stay is synced, and its cleaning
 * booked.
 */
export function addReservation(backEnd: BackEnd, account: number, stay: NewStay): Stored<Reservation> {
  const { address_id, check_in_date, check_out_date } = stay;
  if (!backEnd.store.get(addresses, account, address_id))
    throw new Error(`Account ${account} has no property ${address_id}.`);
  // Compares text, which works for dates written year first. Equal dates pass.
  if (check_out_date < check_in_date) throw new Error('A stay cannot end before it begins.');
  // The stay is spread last, so its own fields replace these defaults. A given source_data
  // replaces the whole object and is not merged.
  return addStay(backEnd, account, {
    check_in_time: '16:00',
    check_out_time: '11:00',
    source_type_name: 'iCal',
    source_data: { summary: 'Reserved', check_in_date, check_out_date },
    ...stay,
  });
}

/** Asks, as a guest, for more than was booked. An upsell partner would pass this on. */
export function guestAsksForUpsell(
  backEnd: BackEnd,
  account: number,
  { reservation_id, kind }: { reservation_id: number; kind: UpsellKind },
): TicketItem {
  const stay = backEnd.store.get(reservations, account, reservation_id);
  if (!stay) throw new Error(`Account ${account} has no stay ${reservation_id}.`);
  const { address_id, check_in_date, check_out_date } = stay;
  const data = {
    subject: `${upsellNames[kind]} for ${check_in_date} - ${check_out_date}`,
    body: `property: ${address_id},\nreservation: ${reservation_id},\nrequestType: ${kind}`,
  };
  // Opened before the notification, whose page data needs the id of this item.
  const item = openItem(backEnd, account, { type: `upsell.${kind}`, data, address_id });
  notify(backEnd, account, {
    address_id,
    title: `New upsell request: ${upsellNames[kind]}.`,
    template_key: 'customer.chat.message_received',
    page_data: {
      name: 'no_page',
      data: { chat_room_type: 'concierge_customer', concierge_item_id: item.id },
    },
  });
  return item;
}
