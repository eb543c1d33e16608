import type { Address } from '~/models/address';
import type { DemoKind } from '../shared/demo-data/demo-kind';
import {
  beachBungalow,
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
import { ana, brightDesk, facilityPro, grace, joe, lee, mia, omar } from './demo-pros';
import { staysOn } from './demo-stays';

interface Service {
  name: string;
  category: string;
  /** The start, and the end of the time window, as "HH:mm". */
  start: string;
  end: string;
  minutes: number;
}

/** Whether there is a job on a day. `day` counts from today; `weekday` is 1 on Monday. */
type Days = (day: number, weekday: number, property: Address) => boolean;

/** Without a pro, the platform is still searching for one. */
type Plan = [Service, Address, pro: { id: number; name: string } | null, Days];

const TURNOVER = service('2.5 hour cleaning', 'regular_cleaning', '11:00', '16:00', 150);
const LAUNDRY = service('Laundry Pickup', 'laundry', '11:00', '16:00', 30);
const POOL = service('Pool Cleaning', 'pool_cleaning', '09:00', '12:00', 60);
const TRASH_OUT = service('Trash Out', 'trash_service', '11:00', '11:30', 30);
const TRASH_IN = service('Trash In', 'trash_service', '11:00', '11:30', 30);
const HOME_CLEANING = service('2.5 hour cleaning', 'regular_cleaning', '10:00', '13:00', 150);
const HANDYMAN = service('Handyman Visit', 'handyman', '14:00', '17:00', 120);
const OFFICE_CLEANING = service('Office Cleaning', 'regular_cleaning', '18:00', '21:00', 180);
const OFFICE_TRASH = service('Trash Out', 'trash_service', '07:00', '07:30', 30);
const BREAK_ROOM = service('Break Room Deep Clean', 'regular_cleaning', '12:00', '13:00', 60);
const CONFERENCE_ROOM = service('Conference Room Setup', 'handyman', '08:00', '09:00', 60);

const laundryFirm = { id: 230478, name: 'Fresh Fold Laundry' };
const trashFirm = { id: 244948, name: 'Curbside Valet' };
const setupFirm = { id: 400003, name: 'Room Ready' };

const on =
  (...weekdays: number[]): Days =>
  (_day, weekday) =>
    weekdays.includes(weekday);
const everyWeeks =
  (weeks: number, first: number): Days =>
  (day) =>
    (day - first) % (weeks * 7) === 0;
const afterGuests: Days = (day, _weekday, property) =>
  staysOn(day).some((stay) => stay.property === property && stay.departure === day);

export const demoWork: Record<DemoKind, Plan[]> = {
  rental: [
    [TURNOVER, cityView, ana, afterGuests],
    [TURNOVER, mountainRetreat, lee, afterGuests],
    [TURNOVER, beachBungalow, ana, afterGuests],
    [TURNOVER, cozyCottage, ana, afterGuests],
    [TURNOVER, luxuryVilla, mia, afterGuests],
    [TURNOVER, desertOasis, lee, afterGuests],
    [TURNOVER, modernApartment, mia, afterGuests],
    // This property has no auto-schedule: cleanings are requested by hand, and today's has no pro yet.
    [TURNOVER, secludedCabin, mia, (day, ...rest) => day < 0 && afterGuests(day, ...rest)],
    [TURNOVER, secludedCabin, null, (day) => day === 0],
    [LAUNDRY, cozyCottage, laundryFirm, afterGuests],
    [POOL, luxuryVilla, joe, everyWeeks(1, 0)],
    [TRASH_OUT, luxuryVilla, trashFirm, on(2)],
    [TRASH_IN, luxuryVilla, trashFirm, on(3)],
    [TRASH_OUT, modernApartment, trashFirm, on(4)],
    [TRASH_IN, modernApartment, trashFirm, on(5)],
  ],
  company: [
    [OFFICE_CLEANING, mainOffice, brightDesk, on(1, 2, 3, 4, 5)],
    [OFFICE_TRASH, mainOffice, facilityPro, on(1)],
    [BREAK_ROOM, branchOffice, brightDesk, on(3)],
    [CONFERENCE_ROOM, mainOffice, setupFirm, on(5)],
  ],
  regular: [
    [HOME_CLEANING, myHome, grace, everyWeeks(1, 1)],
    [HANDYMAN, myHome, omar, everyWeeks(4, -1)],
  ],
};

function service(name: string, category: string, start: string, end: string, minutes: number): Service {
  return { name, category, start, end, minutes };
}
