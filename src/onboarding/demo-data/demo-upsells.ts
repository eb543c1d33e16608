import type { Address } from '~/models/address';
import type { ConciergeItem } from '~/models/concierge-item';
import type { DemoKind } from '../shared/demo-data/demo-kind';
import {
  beachBungalow,
  branchOffice,
  cityView,
  cozyCottage,
  desertOasis,
  luxuryVilla,
  mainOffice,
  mountainRetreat,
  myHome,
} from './demo-properties';

type Upsell = [subject: string, type: string, status: string, daysAgo: number, Address];

const UPSELLS: Record<DemoKind, Upsell[]> = {
  rental: [
    ['Early Check-in Request', 'early_checkin', 'Pending', 1, cityView],
    ['Late Check-out Request', 'late_checkout', 'Approved', 2, mountainRetreat],
    ['Midstay Cleaning Request', 'midstay_cleaning', 'Pending', 3, beachBungalow],
    ['Early Check-in Request', 'early_checkin', 'Denied', 4, cozyCottage],
    ['Late Check-out Request', 'late_checkout', 'Completed', 5, luxuryVilla],
    ['Pet Cleaning Add-on', 'pet_cleaning', 'Approved', 6, desertOasis],
  ],
  company: [
    ['After-Event Cleanup', 'event_cleanup', 'Pending', 1, mainOffice],
    ['Carpet Deep Cleaning', 'carpet_cleaning', 'Approved', 3, branchOffice],
    ['Window Washing', 'window_cleaning', 'Completed', 7, mainOffice],
    ['Floor Waxing', 'floor_waxing', 'Pending', 10, branchOffice],
  ],
  regular: [
    ['Deep Cleaning Upgrade', 'deep_cleaning', 'Pending', 1, myHome],
    ['Appliance Cleaning Add-on', 'appliance_cleaning', 'Approved', 7, myHome],
    ['Garage Organization', 'garage_organization', 'Completed', 14, myHome],
    ['Post-Party Cleanup', 'party_cleanup', 'Pending', 21, myHome],
  ],
};

export function demoUpsells(kind: DemoKind): ConciergeItem[] {
  return UPSELLS[kind].map(([subject, type, status, daysAgo, property], index) => {
    const id = index + 1;
    const time = new Date(Date.now() - daysAgo * 86_400_000).toISOString();
    const body = `property: ${property.id}\nreservation: ${index}\nrequestType: ${type}`;
    return {
      id,
      uuid: `upsell-${String(id).padStart(3, '0')}`,
      state: 'active',
      type: `upsell.${type}`,
      created_at: time,
      header_text: subject,
      metadata: { request_data: { subject, body } },
      components: [{ value: { id, subject, status, last_update_at: time } }],
    };
  });
}
