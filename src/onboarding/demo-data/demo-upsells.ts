import type { Address } from '~/models/address';
import type { ConciergeItem } from '~/models/concierge-item';
import {
  beachBungalow,
  cityView,
  cozyCottage,
  desertOasis,
  luxuryVilla,
  mountainRetreat,
} from './demo-properties';
import { staysOn } from './demo-stays';

const REQUESTS: [type: string, subject: string, Address][] = [
  ['early_checkin', 'Early Check-in Request', cityView],
  ['late_checkout', 'Late Check-out Request', mountainRetreat],
  ['midstay_cleaning', 'Midstay Cleaning Request', beachBungalow],
  ['early_checkin', 'Early Check-in Request', cozyCottage],
  ['late_checkout', 'Late Check-out Request', luxuryVilla],
  ['pet_cleaning', 'Pet Cleaning Add-on', desertOasis],
];

/** What guests have asked for, one more each day. Only rentals have guests. */
export function demoUpsells(): ConciergeItem[] {
  return REQUESTS.map(([type, subject, property], index) => {
    // There are guests at each of these properties tomorrow.
    const stay = staysOn(1).find((one) => one.property === property);
    const body = `property: ${property.id},\nreservation: ${stay?.id},\nrequestType: ${type}`;
    return {
      id: index + 1,
      type: `upsell.${type}`,
      created_at: new Date(Date.now() - (index + 1) * 86_400_000).toISOString(),
      header_text: subject,
      metadata: { request_data: { subject, body } },
    };
  });
}
