/*
 * Lets a signed-in customer read and change the settings that book jobs automatically around the
 * stays at a property. Both writing routes build a complete setting, one from a shared form for
 * many properties and the other by merging a change into a stored setting, and hand it to the same
 * saving step. They then call `autoSchedule` for the properties concerned, within the same store
 * transaction, because the jobs can only be planned once the setting and the stay times are
 * written.
 */
import { z } from 'zod';
import { requestedService } from '../booking/requested.ts';
import { body, fail, given, id, text, type App, type BackEnd } from '../http.ts';
import { clock, listOf, query } from '../query.ts';
import { addresses } from '../records/address.ts';
import {
  autoScheduleAt,
  autoSchedules,
  saveAutoSchedule,
  showAutoSchedule,
  type AutoSchedule,
} from '../records/auto-schedule.ts';
import { reservations } from '../records/reservation.ts';
import { sources } from '../records/source.ts';
import { find, sendList } from '../resource.ts';
import { signedIn } from '../session.ts';
import { autoSchedule } from '../stays/auto-schedule.ts';
import { changeStay } from '../stays/stays.ts';
import { merge } from '../store.ts';

const path = '/api/v1/customer/automatic-booking-settings';

/**
 * Coerces before checking, so the text "2" counts as 2. Fractions and numbers outside the range
 * get the same message: `days(0, 3)` answers both 1.5 and 4 with "Please enter between 0 and 3
 * days."
 */
const days = (least: number, most: number) => {
  const message = `Please enter between ${least} and ${most} days.`;
  return z.coerce.number().int(message).min(least, message).max(most, message);
};

const fields = z.object({
  automatic_booking_enabled: z.boolean(),
  booking_start_time_no_earlier_than: clock,
  booking_end_time_no_later_than: clock,
  book_when_days_left_to_check_in_date_is_within: days(1, 180),
  max_days_to_perform_job_after_checkout: days(0, 3),
});

const forMany = fields.extend({
  address_ids: z.array(id),
  bookable_service_keys: listOf(text).refine((keys) => keys.length, 'Please choose a service.'),
});
/**
 * All settings are optional here because the route merges them into the stored one. `save` can
 * therefore compare start and finish even if the request changes just one of them.
 */
const forOne = fields.partial().extend({ required_team_service: given(z.object({ key: text })) });

/** Only saves the setting, and the times of stays that follow it. `autoSchedule` then brings the jobs in line. */
function save(backEnd: BackEnd, account: number, setting: AutoSchedule): void {
  const { booking_start_time_no_earlier_than: start, booking_end_time_no_later_than: end } = setting;
  // With 0 days after checkout, the work has to fit into a single day, so 15:00 to 10:00 is
  // refused, as is 10:00 to 10:00. From 1 day on, the finish may fall on a later day and the same
  // times pass.
  if (end <= start && !setting.max_days_to_perform_job_after_checkout) {
    fail(422, 'The latest finish must be after the earliest start.');
  }
  // Different keys can lead to the same service, so duplicates are dropped after the lookup, not
  // before. A Set keeps the order of first appearance, so the first service stays first, which the
  // route for one setting builds on.
  const service_keys = [...new Set(setting.service_keys.map((key) => requestedService(key).key))];
  const { store } = backEnd;
  // Must be read before the new setting is saved, as the loop below recognizes stays by the former
  // times.
  const former = autoScheduleAt(store, setting.address_id);
  saveAutoSchedule(store, account, { ...setting, service_keys });
  // Most feeds report only days, so their stays follow the times of this setting.
  for (const stay of store.where(reservations, account, 'address_id', setting.address_id)) {
    // Work lies between a check-out and a check-in, so the start belongs to the former and the
    // finish to the latter. If the setting was 11:00 to 16:00, a stay with exactly these times
    // moves along, while one with check-out at 12:00 keeps its own.
    const hasUsualTimes =
      stay.check_out_time === former.booking_start_time_no_earlier_than &&
      stay.check_in_time === former.booking_end_time_no_later_than;
    if (hasUsualTimes && store.get(sources, account, stay.source_id ?? 0)?.format === 'icalendar')
      changeStay(backEnd, account, stay, { check_out_time: start, check_in_time: end });
  }
}

export default function (app: App): void {
  // Sends an entry for each property or, if a property is given, for each of its services.
  app.get(path, (c) => {
    const session = signedIn(c);
    const { address_id } = query(c, z.object({ address_id: id.optional() }));
    if (!address_id) {
      return sendList(c, session, session.list(autoSchedules), {
        view: (setting) => showAutoSchedule(setting),
      });
    }
    // A setting with two service keys gives two entries, and a property without a setting gives an
    // empty list.
    const [setting] = session.at(find(session, addresses, address_id).id, autoSchedules);
    return c.json(setting?.service_keys.map((key) => showAutoSchedule(setting, key)) ?? []);
  });

  app.post(`${path}/create-many`, async (c) => {
    const session = signedIn(c);
    const { address_ids, bookable_service_keys: service_keys, ...setting } = await body(c, forMany);
    session.store.transaction(() => {
      // `map` looks up all properties before the loop saves the first one.
      for (const { id: address_id } of address_ids.map((id) => find(session, addresses, id))) {
        save(c.var, session.account.id, { ...setting, address_id, service_keys });
      }
      autoSchedule(c.var, session.account.id, address_ids);
    });
    return c.json({});
  });

  app.put(`${path}/:id{[0-9]+}`, async (c) => {
    const session = signedIn(c);
    const { required_team_service: service, ...change } = await body(c, forOne);
    const setting = find(session, autoSchedules, c.req.param('id'));
    // Replaces only the first service: A, B, C with the new key D becomes D, B, C. If the new key
    // equals a later one, `save` drops the repetition.
    const service_keys = service && [service.key, ...setting.service_keys.slice(1)];
    session.store.transaction(() => {
      save(c.var, session.account.id, merge<AutoSchedule>(setting, { ...change, service_keys }));
      autoSchedule(c.var, session.account.id, [setting.address_id]);
    });
    return c.json({});
  });
}
