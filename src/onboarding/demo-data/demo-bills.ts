import type { Address } from '~/models/address';
import type { Invoice } from '~/models/invoice';
import type { Pro } from '~/models/pro';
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
import { ana, brightDesk, facilityPro, grace, joe, lee, mia, omar } from './demo-pros';

/** `amount` is in cents. */
type Bill = [Pro, Address, amount: number, service: string, type: string, daysAgo: number];

const BILLS: Record<DemoKind, Bill[]> = {
  rental: [
    [ana, cityView, 8500, '2.5 hour cleaning', 'Regular Cleaning', 1],
    [lee, mountainRetreat, 8500, '2.5 hour cleaning', 'Regular Cleaning', 2],
    [mia, beachBungalow, 6000, '2.5 hour cleaning', 'Regular Cleaning', 3],
    [ana, cozyCottage, 10500, '4 hour cleaning', 'Deep Cleaning', 4],
    [joe, luxuryVilla, 6500, 'Pool Cleaning', 'Pool Cleaning', 5],
    [lee, desertOasis, 8500, '2.5 hour cleaning', 'Regular Cleaning', 6],
    [mia, cityView, 4500, 'Laundry Pickup', 'Laundry', 7],
    [ana, mountainRetreat, 8500, '2.5 hour cleaning', 'Regular Cleaning', 8],
  ],
  company: [
    [brightDesk, mainOffice, 25000, 'Office Cleaning', 'Commercial Cleaning', 1],
    [brightDesk, branchOffice, 18000, 'Office Cleaning', 'Commercial Cleaning', 2],
    [facilityPro, mainOffice, 8000, 'Restroom Deep Clean', 'Deep Cleaning', 5],
    [brightDesk, mainOffice, 25000, 'Office Cleaning', 'Commercial Cleaning', 8],
    [facilityPro, branchOffice, 12000, 'Window Cleaning', 'Window Cleaning', 10],
  ],
  regular: [
    [grace, myHome, 8500, '2.5 hour cleaning', 'Regular Cleaning', 7],
    [grace, myHome, 8500, '2.5 hour cleaning', 'Regular Cleaning', 14],
    [omar, myHome, 15000, 'Window Cleaning', 'Window Cleaning', 21],
    [grace, myHome, 8500, '2.5 hour cleaning', 'Regular Cleaning', 28],
    [grace, myHome, 12000, 'Deep Cleaning', 'Deep Cleaning', 35],
  ],
};

const DAY = 24 * 60 * 60 * 1000;

/** None of the bills is paid. */
export function demoBills(kind: DemoKind): Invoice[] {
  return BILLS[kind].map(([pro, property, amount, name, type, daysAgo], index) => {
    const id = 66_001 + index;
    const date = new Date(Date.now() - daysAgo * DAY).toISOString();
    const { address1: address, address2: unit, address_name, zip, city, add_state: state } = property;
    return {
      id,
      uuid: `00-demo${id % 1000}`,
      state: 'active',
      note: null,
      team_id: pro.main_team_id,
      address_id: property.id,
      full_paid: false,
      amount,
      amount_due: amount,
      created_at: date,
      homekeeper_data: {
        id: pro.id,
        name: pro.name,
        first_name: pro.first_name,
        email: `${pro.first_name.toLowerCase()}@example.com`,
        phone: '+17025550100',
      },
      items: [
        {
          id,
          item_type: 'Job',
          item_id: 2_000_100 + index * 100,
          service_details: {
            name,
            type,
            date,
            duration_in_minutes: 150,
            start_time: '11:00',
            address: { id: property.id, address_name, address, unit, zip, city, state },
          },
        },
      ],
    };
  });
}
