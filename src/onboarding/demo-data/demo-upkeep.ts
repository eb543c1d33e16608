import { isoDay } from '~/core/format/days';
import type { Address } from '~/models/address';
import type { IssueReport } from '~/models/issue-report';
import type { DueMaintenance } from '~/models/maintenance-instance';
import type { ItemStock } from '~/models/room-object';
import type { DemoKind } from '../shared/demo-data/demo-kind';
import {
  branchOffice,
  cityView,
  cozyCottage,
  desertOasis,
  luxuryVilla,
  mainOffice,
  modernApartment,
  mountainRetreat,
  myHome,
  secludedCabin,
} from './demo-properties';

/** The days count from today. */
type Issue = [
  Address,
  title: string,
  type: string,
  IssueReport['urgency'],
  IssueReport['status'],
  reporter: string,
  reported: number,
  { due?: number; resolved?: number }?,
];

const ISSUES: Record<DemoKind, Issue[]> = {
  rental: [
    [desertOasis, 'AC blows warm air', 'HVAC', 'high', 'in_progress', 'Guest', 0, { due: 0 }],
    [secludedCabin, 'Bathroom faucet drips', 'Plumbing', 'normal', 'reported', 'Joe Tanaka', -2],
    [luxuryVilla, 'Cracked shower tile', 'Repair', 'low', 'approved', 'Mia Kovac', -4, { due: 6 }],
    [cityView, 'Cloudy hot tub', 'Pool & spa', 'normal', 'done', 'Lee Sandoval', -3, { resolved: -2 }],
  ],
  company: [
    [branchOffice, 'Carpet stains', 'Cleaning', 'normal', 'approved', 'Bright Desk', -4, { due: 5 }],
    [mainOffice, 'Cleaning closet lock sticks', 'Locks', 'low', 'reported', 'Facility Pro', -5],
  ],
  regular: [
    [myHome, 'Leak under the kitchen sink', 'Plumbing', 'normal', 'approved', 'Omar Haddad', -1, { due: 2 }],
  ],
};

const SUPPLIES: Record<DemoKind, [Address, name: string, current: number, min: number, max: number][]> = {
  rental: [
    [cityView, 'Coffee pods', 18, 8, 24],
    [mountainRetreat, 'Firewood bundles', 6, 2, 8],
    [desertOasis, 'Paper towels', 1, 4, 12],
    [desertOasis, 'Dish soap', 0, 1, 3],
    [desertOasis, 'Toilet paper', 3, 6, 24],
  ],
  company: [
    [mainOffice, 'Hand towels', 2, 6, 24],
    [branchOffice, 'Coffee beans', 5, 2, 8],
  ],
  regular: [
    [myHome, 'Trash bags', 4, 10, 40],
    [myHome, 'Dishwasher tablets', 26, 10, 60],
  ],
};

const MAINTENANCE: Record<DemoKind, [Address, asset: string, task: string, due: number][]> = {
  rental: [
    [cityView, 'Hot tub', 'Change the water', 11],
    [mountainRetreat, 'Fireplace', 'Sweep the chimney', 24],
    [luxuryVilla, 'Pool pump', 'Clean the filter', 3],
    [cozyCottage, 'Smoke detectors', 'Replace the batteries', 17],
    [modernApartment, 'Washing machine', 'Clean the lint trap', 8],
  ],
  company: [
    [mainOffice, 'Air conditioning', 'Replace the filters', 9],
    [branchOffice, 'Coffee machine', 'Descale', 4],
  ],
  regular: [
    [myHome, 'Furnace', 'Replace the filter', 12],
    [myHome, 'Water heater', 'Flush the tank', 41],
  ],
};

export function demoIssues(kind: DemoKind): IssueReport[] {
  return ISSUES[kind].map(
    ([property, title, type, urgency, status, reporter_name, reported, dates], index) => ({
      id: 910_001 + index,
      title,
      urgency,
      status,
      reporter_name,
      description: null,
      address_id: property.id,
      issue_report_type: null,
      type_display_name: type,
      reporter_id: null,
      display_order: index + 1,
      assigned_to_concierge: false,
      due_date: dates?.due === undefined ? null : isoDay(dates.due),
      created_at: isoDay(reported),
      resolved_at: dates?.resolved === undefined ? null : isoDay(dates.resolved),
      archived_at: null,
    }),
  );
}

export function demoItems(kind: DemoKind): ItemStock[] {
  return SUPPLIES[kind].map(([property, name, current_quantity, min_quantity, max_quantity], index) => ({
    id: 920_001 + index,
    address_id: property.id,
    consumable: true,
    name,
    current_quantity,
    min_quantity,
    max_quantity,
  }));
}

export function demoMaintenances(kind: DemoKind, addressId: number): DueMaintenance[] {
  return MAINTENANCE[kind].flatMap(([property, asset, name, due], index) =>
    property.id === addressId
      ? [
          {
            maintenance: { id: 930_001 + index, name },
            room_object: { id: 940_001 + index, name: asset },
            due_date: isoDay(due),
          },
        ]
      : [],
  );
}
