import { DateTime } from 'luxon';
import { notifications, smartNumbers } from '../records/notification.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties, type RentalName } from './properties.ts';

const news: [hoursAgo: number, template_key: string, title: string, property?: RentalName][] = [
  [1, 'customer.job_request_created', 'A cleaning was booked at Sunset Loft.', 'sunsetLoft'],
  [5, 'homekeeper-to-customer-invoice', 'Rosa Delgado sent you a bill.'],
  [
    20,
    'customers.cleanings.cancel_cleaning',
    'The cleaning at North Park Bungalow was cancelled.',
    'northParkBungalow',
  ],
  [47, 'customer.guest_reservation_addresses_were_updated_in_the_source', 'Your calendars were updated.'],
  [90, 'customers.cleanings.parking_reimbursement_initiated', 'Marcus Webb asks for $8 for parking.'],
];

export const sampleMessages = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  const properties = need(sampleProperties).rental;
  for (const [hours, template_key, title, property] of news) {
    store.create(notifications, account_id, {
      address_id: property === undefined ? null : properties[property].id,
      title,
      template_key,
      is_read: hours > 24,
      created_at: DateTime.utc().minus({ hours }).toISO(),
      page_data:
        property === undefined
          ? { name: 'no_page', data: {} }
          : { name: 'address_page', data: { address_id: properties[property].id } },
    });
  }
  store.create(smartNumbers, account_id, { number_type: 'homekeeper', phone_number: '+16195550190' });
  store.create(smartNumbers, account_id, { number_type: 'guest', phone_number: '+16195550191' });
});
