import type { Address } from '~/models/address';
import type { RemoteInspectionState, ToDoList } from '~/models/to-do-list';
import type { DemoKind } from '../shared/demo-data/demo-kind';
import {
  beachBungalow,
  branchOffice,
  cityView,
  demoProperties,
  luxuryVilla,
  mainOffice,
  mountainRetreat,
  myHome,
} from './demo-properties';

type Checklist = [id: number, title: string, Address[], RemoteInspectionState?];

const CHECKLISTS: Record<DemoKind, Checklist[]> = {
  rental: [
    [353384, 'Turnover Checklist', [cityView, mountainRetreat], 'photo'],
    [353385, 'Guest Ready Inspection', [cityView], 'after_photo_only'],
    [353386, 'Laundry Checklist', [beachBungalow]],
    [353387, 'Deep Clean Checklist', [mountainRetreat], 'photo'],
    [353388, 'Pool/Hot Tub Maintenance', [cityView, luxuryVilla]],
    [353389, 'Restocking Inventory', demoProperties.rental],
  ],
  company: [
    [353390, 'Nightly Office Cleaning', [mainOffice, branchOffice]],
    [353391, 'Restroom Deep Clean', [mainOffice], 'photo'],
    [353392, 'Break Room Cleaning', [mainOffice, branchOffice]],
    [353393, 'Monthly Supply Inventory', demoProperties.company],
    [353394, 'Conference Room Setup', [mainOffice]],
  ],
  regular: [
    [353395, 'Weekly Cleaning Checklist', [myHome]],
    [353396, 'Deep Cleaning Checklist', [myHome], 'photo'],
    [353397, 'Kitchen Deep Clean', [myHome], 'photo'],
    [353398, 'Bathroom Checklist', [myHome]],
    [353399, 'Seasonal Maintenance', [myHome]],
  ],
};

export function demoChecklists(kind: DemoKind): ToDoList[] {
  return CHECKLISTS[kind].map(([id, title, properties, before_after_photos_state = 'inactive']) => ({
    id,
    title,
    description: null,
    state: 'active',
    is_customer_list: true,
    is_template: true,
    before_after_photos_state,
    block_complete_on_missing_fields: false,
    default_list_settings: [],
    address_ids: properties.map((property) => property.id),
    ...(properties.length === 1
      ? { address_name: properties[0]?.address_name }
      : { address_names: properties.map((property) => property.address_name) }),
  }));
}
