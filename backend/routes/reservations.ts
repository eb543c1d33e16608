/*
 * Lists, creates, changes and deletes guest reservations, and switches automatic booking for them.
 * Input is checked before anything is written. Each write then runs in a transaction that stores
 * the change first and calls `autoSchedule` for the affected properties last, so that scheduling
 * works from the new state and a failure undoes both.
 */
import { z } from 'zod';
import type { GuestReservation } from '../../src/integrations/shared/guest-reservation.ts';
import { mergeCustomValues, showCustomValues } from '../custom-values.ts';
import { body, fail, text, type App } from '../http.ts';
import { showStayDetails } from '../jobs/views/stay-details.ts';
import { query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { forgetFreeTime } from '../records/booking.ts';
import { isCancelled } from '../records/job.ts';
import { reservations, type Reservation } from '../records/reservation.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import { autoSchedule } from '../stays/auto-schedule.ts';
import { faultOf, stayFields } from '../stays/stay-input.ts';
import { addStay, changeStay, removeStay, showStay, tellOfKeptJobs, type NewStay } from '../stays/stays.ts';
import { Turnovers } from '../stays/turnovers.ts';
import { merge, type Stored } from '../store.ts';

const path = '/api/v1/customer/guest-reservations';
const one = `${path}/:id{[0-9]+}` as const;

const switches = z.object({
  automatic_booking_settings: z.array(
    z.object({ bookable_service_key: text, is_automatic_booking_enabled: z.boolean() }),
  ),
});

/**
 * The first address line is sent twice, as `address` and as `address1`.
 */
function showInList(stay: Stored<Reservation>, session: Session): GuestReservation {
  const { id, address_name, address1, zip } = find(session, addresses, stay.address_id);
  return {
    ...showStay(stay),
    custom_fields: showCustomValues(session, 'GuestReservation', stay),
    address: { id, address_name, address: address1, address1, zip },
  };
}

/**
 * Judges a stay against the reservations at its property. The id is optional because a new stay
 * has none yet, while a changed one brings its own. An unknown property fails in `find` before the
 * comparison.
 */
function check(session: Session, stay: NewStay & { id?: number }): void {
  const fault = faultOf(stay, session.at(find(session, addresses, stay.address_id).id, reservations));
  if (fault) fail(422, fault);
}

export default function (app: App): void {
  app.get(path, (c) => {
    const session = signedIn(c);
    const { state } = query(c, z.object({ state: z.enum(['active', 'inactive']).optional() }));
    // Without a state all stays pass. "inactive" matches every status other than "active", not one
    // particular status.
    const stays = session
      .list(reservations)
      .filter(({ status }) => !state || (status === 'active') === (state === 'active'));
    return sendList(c, session, stays, {
      view: showInList,
      parameters: ['address_id'],
      // Latest check-in first, then the higher id.
      order: (a, b) => b.check_in_date.localeCompare(a.check_in_date) || b.id - a.id,
    });
  });

  app.post(path, async (c) => {
    const session = signedIn(c);
    const input = await body(c, stayFields);
    // A new stay has no custom values yet, so the input is merged into an empty object.
    const entered = {
      ...input,
      custom_fields: mergeCustomValues(session, 'GuestReservation', {}, input.custom_fields),
    };
    check(session, entered);
    const stay = session.store.transaction(() => {
      const added = addStay(c.var, session.account.id, entered);
      autoSchedule(c.var, session.account.id, [added.address_id]);
      return added;
    });
    return c.json(showInList(stay, session));
  });

  app.get(`${one}/details`, (c) => {
    const session = signedIn(c);
    return c.json(showStayDetails(session, find(session, reservations, c.req.param('id'))));
  });

  app.put(`${one}/automatic-booking-settings`, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { automatic_booking_settings: wishes } = await body(c, switches);
    const stay = find(session, reservations, c.req.param('id'));
    const turnovers = new Turnovers(store, account.id, find(session, addresses, stay.address_id));
    // May be undefined, which is why later uses of `time` are guarded.
    const time = turnovers.after(stay);
    const automatic_booking: Reservation['automatic_booking'] = {};
    // The checks sit inside the transaction, so one refused service leaves all the switches as
    // they were.
    store.transaction(() => {
      for (const { bookable_service_key: key, is_automatic_booking_enabled: isOn } of wishes) {
        if (!turnovers.setting.service_keys.includes(key))
          fail(422, 'This service is not auto-scheduled here.');
        // Only switching on needs the property's own setting. Switching off is possible even while
        // that setting is off.
        if (isOn && !turnovers.setting.automatic_booking_enabled) {
          fail(422, 'Please enable auto-schedule for this property to turn it on for this reservation.');
        }
        // Applies only when a service goes from off to on, and only to its cancelled jobs. It has
        // to happen before `autoSchedule` runs below.
        if (time && isOn && !turnovers.isOn(time.stays, key)) {
          forgetFreeTime(store, account.id, turnovers.jobsFor(time, key).filter(isCancelled));
        }
        automatic_booking[key] = isOn;
      }
      // The stays of one turnover share its jobs, so all of them get the same switches. Without a
      // turnover only this stay is changed.
      for (const entry of time?.stays ?? [stay]) {
        // Services that were not sent keep their switch: `{ a: true }` with a wish for `b: false`
        // becomes `{ a: true, b: false }`.
        const change = { automatic_booking: { ...entry.automatic_booking, ...automatic_booking } };
        changeStay(c.var, account.id, entry, change);
      }
      autoSchedule(c.var, account.id, [stay.address_id]);
    });
    return c.json({});
  });

  // Fields that were not sent keep their values.
  app.put(one, async (c) => {
    const session = signedIn(c);
    // Custom fields are split off because they follow a different rule: they can be changed even
    // on a reservation that came from a source.
    const { custom_fields, ...sent } = await body(c, stayFields.partial());
    const stay = find(session, reservations, c.req.param('id'));
    const values = mergeCustomValues(session, 'GuestReservation', stay.custom_fields, custom_fields);
    // A value that somebody has changed stays if the rental system takes back its own.
    const mapped_keys = stay.mapped_keys.filter((key) => values[key] === stay.custom_fields[key]);
    const change = { ...sent, custom_fields: values, mapped_keys };
    // The merged stay is needed before the write for the check, and afterwards for the new
    // property and the answer.
    const changed = merge(stay, change);
    // A request with nothing but custom fields skips both the refusal and the check.
    if (Object.keys(sent).length) {
      if (stay.source_id) fail(422, `This reservation can only be changed at ${stay.source_type_name}.`);
      check(session, changed);
    }
    session.store.transaction(() => {
      changeStay(c.var, session.account.id, stay, change);
      // The stay may have moved to another property, in which case the old one needs scheduling as
      // well. Otherwise the same id is passed twice.
      autoSchedule(c.var, session.account.id, [stay.address_id, changed.address_id]);
    });
    return c.json(showInList(changed, session));
  });

  app.delete(one, (c) => {
    const session = signedIn(c);
    const stay = find(session, reservations, c.req.param('id'));
    session.store.transaction(() => {
      removeStay(c.var, session.account.id, stay);
      // Runs after the removal, and only for stays that were active.
      if (stay.status === 'active') tellOfKeptJobs(c.var, session.account.id, stay);
      autoSchedule(c.var, session.account.id, [stay.address_id]);
    });
    return c.body(null, 204);
  });
}
