import type { Pro } from '~/models/pro';
import type { DemoKind } from '../shared/demo-data/demo-kind';

export const ana = pro(221879, 218880, 'Ana', 'Ribeiro', "Ana's Turnover Team");
export const lee = pro(230477, 227475, 'Lee', 'Sandoval', 'Quick Turn Cleaning');
export const mia = pro(231013, 228010, 'Mia', 'Kovac', 'Mia Kovac Cleaning Co.');
export const joe = pro(230481, 227479, 'Joe', 'Tanaka', 'Clear Water Pool & Spa');
export const brightDesk = pro(400001, 400100, 'Bright', 'Desk', 'Bright Desk Commercial');
export const facilityPro = pro(400002, 400101, 'Facility', 'Pro', 'Facility Maintenance');
export const grace = pro(300001, 300100, 'Grace', 'Lindqvist', 'Grace Lindqvist Home Cleaning');
export const omar = pro(300002, 300101, 'Omar', 'Haddad', 'Omar Haddad Handyman');

export const demoPros: Record<DemoKind, Pro[]> = {
  rental: [ana, lee, mia, joe],
  company: [brightDesk, facilityPro],
  regular: [grace, omar],
};

function pro(
  id: number,
  main_team_id: number,
  first_name: string,
  last_name: string,
  team_name: string,
): Pro {
  return {
    id,
    main_team_id,
    first_name,
    last_name,
    team_name,
    name: `${first_name} ${last_name}`,
    state: 'active',
    is_private: true,
    address_homekeeper_priorities: [],
    next_job: null,
    last_job: null,
  };
}
