import { z } from 'zod';
import { body, customFields, fail, text, type App } from '../http.ts';
import { automaticBookingOf, showStayDetails } from '../jobs/views/stay-details.ts';
import { addresses } from '../records/address.ts';
import { reservations } from '../records/reservation.ts';
import { find } from '../resource.ts';
import { signedIn } from '../session.ts';

const one = '/api/v1/customer/guest-reservations/:id{[0-9]+}';

const switches = z.object({
  automatic_booking_settings: z.array(
    z.object({ bookable_service_key: text, is_automatic_booking_enabled: z.boolean() }),
  ),
});

export default function (app: App): void {
  app.get(`${one}/details`, (c) => {
    const session = signedIn(c);
    return c.json(showStayDetails(session, find(session, reservations, c.req.param('id'))));
  });

  app.put(`${one}/automatic-booking-settings`, async (c) => {
    const session = signedIn(c);
    const { automatic_booking_settings } = await body(c, switches);
    const stay = find(session, reservations, c.req.param('id'));
    const address = find(session, addresses, stay.address_id);
    const ofProperty = automaticBookingOf({ ...stay, automatic_booking: {} }, address);
    const automatic_booking = { ...stay.automatic_booking };
    for (const {
      bookable_service_key: key,
      is_automatic_booking_enabled: isOn,
    } of automatic_booking_settings) {
      if (key !== ofProperty.bookable_service_key) fail(422, 'This service is not auto-scheduled here.');
      if (isOn && !ofProperty.is_automatic_booking_enabled) {
        fail(422, 'Please enable auto-schedule for this property to turn it on for this reservation.');
      }
      automatic_booking[key] = isOn;
    }
    session.store.update(reservations, session.account.id, stay.id, { automatic_booking });
    return c.json({});
  });

  // Fields that are not sent keep their values.
  app.put(one, async (c) => {
    const session = signedIn(c);
    const sent = await body(c, z.object({ custom_fields: customFields }));
    const stay = find(session, reservations, c.req.param('id'));
    const custom_fields = { ...stay.custom_fields, ...sent.custom_fields };
    session.store.update(reservations, session.account.id, stay.id, { custom_fields });
    return c.json({ id: stay.id, custom_fields });
  });

  // The jobs that were booked for it stay.
  app.delete(one, (c) => {
    const session = signedIn(c);
    session.store.remove(reservations, session.account.id, find(session, reservations, c.req.param('id')).id);
    return c.body(null, 204);
  });
}
