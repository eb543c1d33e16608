import type { Report } from '../records/report.ts';
import type { Session } from '../session.ts';
import { jobRows, maintenanceRows, overviewRows, reservationRows, type Row } from './rows.ts';

export interface Field {
  key: string;
  name: string;
  type: 'string' | 'number' | 'date';
  isVisible: boolean;
}

export interface Template {
  id: number;
  display_name: string;
  /** The key of the date column. Empty if the rows have no date. */
  date_key: string;
  /** Ids follow the order, so add new fields at the end. */
  fields: Field[];
  rows: (session: Session) => Row[];
}

const shown = (key: string, name: string, type: Field['type'] = 'string'): Field => ({
  key,
  name,
  type,
  isVisible: true,
});
const hidden = (...field: Parameters<typeof shown>): Field => ({ ...shown(...field), isVisible: false });

const property = [
  shown('address.address_1', 'Address'),
  shown('address.name', 'Property Name'),
  hidden('address.id', '', 'number'),
  hidden('address.address_2', 'Unit'),
  hidden('address.city', 'City'),
  hidden('address.state', 'State'),
  hidden('address.zipcode', 'Zip Code'),
  hidden('address.country', 'Country'),
];

const jobOfProperty = (key: string, name: string) => [
  shown(`${key}.date`, name, 'date'),
  hidden(`${key}.id`, '', 'number'),
  hidden(`${key}.start_time`, `${name} Time`),
  hidden(`${key}.status`, `${name} Status`),
  hidden(`${key}.service_type`, `${name} Service`),
];

export const templates: Record<Report['template'], Template> = {
  overview: {
    id: 1,
    display_name: 'Overview',
    date_key: '',
    fields: [
      ...property,
      hidden('address.latitude', '', 'number'),
      hidden('address.longitude', '', 'number'),
      ...jobOfProperty('next_job', 'Next Job'),
      ...jobOfProperty('last_completed_job', 'Last Job'),
    ],
    rows: overviewRows,
  },
  jobs: {
    id: 2,
    display_name: 'Jobs',
    date_key: 'jobs.date',
    fields: [
      shown('jobs.date', 'Date', 'date'),
      shown('jobs.start_time', 'Time'),
      ...property,
      shown('jobs.service_type', 'Service'),
      shown('jobs.pro', 'Pro'),
      shown('jobs.status', 'Status'),
      shown('jobs.amount', 'Amount ($)', 'number'),
      shown('jobs.payment_method', 'Payment Method'),
      hidden('jobs.id', '', 'number'),
    ],
    rows: jobRows,
  },
  maintenances: {
    id: 3,
    display_name: 'Maintenances',
    date_key: 'maintenances.date',
    fields: [
      shown('maintenances.date', 'Date', 'date'),
      ...property,
      shown('maintenances.item', 'Asset'),
      shown('maintenances.name', 'Maintenance'),
      shown('maintenances.progress', 'Progress'),
      hidden('maintenances.id', '', 'number'),
    ],
    rows: maintenanceRows,
  },
  reservations: {
    id: 4,
    display_name: 'Reservations',
    date_key: 'guest_reservation.check_in_date',
    fields: [
      shown('guest_reservation.check_in_date', 'Check-in', 'date'),
      shown('guest_reservation.check_out_date', 'Check-out', 'date'),
      ...property,
      shown('guest_reservation.nights', 'Nights', 'number'),
      shown('guest_reservation.total_guests', 'Guests', 'number'),
      shown('guest_reservation.source', 'Source'),
    ],
    rows: reservationRows,
  },
};
