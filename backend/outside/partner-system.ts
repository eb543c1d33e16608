import { fail, type BackEnd } from '../http.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { kind, type Store, type Stored } from '../store.ts';
import { redeemCode, signInVendors } from './partner-sign-in.ts';

// One rental system that plays all vendors. Every account has the same listings there, but its own stays.

const inSanDiego = { city: 'San Diego', add_state: 'CA', country_code: 'US' };

export const partnerListings = [
  {
    id: 'L-100',
    address: {
      ...inSanDiego,
      address_name: 'Harbor View Suite',
      address1: '1205 Pacific Highway',
      address2: 'Unit 4',
      zip: '92101',
      latitude: 32.7176,
      longitude: -117.1708,
    },
  },
  {
    id: 'L-200',
    address: {
      ...inSanDiego,
      address_name: 'Canyon Cabin',
      address1: '2915 Juniper Street',
      address2: null,
      zip: '92104',
      latitude: 32.7297,
      longitude: -117.1306,
    },
  },
  {
    id: 'L-300',
    address: {
      ...inSanDiego,
      address_name: 'Boardwalk Bungalow',
      address1: '3740 Ocean Front Walk',
      address2: null,
      zip: '92109',
      latitude: 32.7853,
      longitude: -117.2543,
    },
  },
];

export const partnerLocks = [
  { address1: '4452 Cass Street', address2: null, devices: ['Front Door', 'Garden Gate'] },
  { address1: '2915 Juniper Street', address2: null, devices: ['Cabin Door'] },
];

/** All fields of a stay except its place, dates and status. The values are those of the first stay. */
export const partnerFields = {
  confirmation_code: 'R-1001',
  guest_name: 'Ines Duarte',
  guest_phone: '+16195550141',
  door_code: '4821',
  arrival_time: '16:00',
  departure_time: '11:00',
  expected_arrival_time: '18:30',
  expected_departure_time: '09:30',
  guests: 3,
  adults: 2,
  children: 1,
  infants: 0,
  pets: 0,
  needs_crib: false,
};

export type PartnerStay = typeof partnerFields & {
  listing_id: string;
  check_in_date: string;
  check_out_date: string;
  status: 'confirmed' | 'cancelled';
};

const partnerStays = kind<PartnerStay>('partner-stay');
const connections = kind<{ vendor: string; isRevoked: boolean }>('partner-connection');

function staysOf(store: Store, account: number): Stored<PartnerStay>[] {
  const known = store.list(partnerStays, account);
  if (known.length) return known;
  const today = todayAt({ timezone: 'America/Los_Angeles' });
  const guests = ['Ines Duarte', 'Tom Okafor', 'Mei Lin', 'Jonas Weber', 'Priya Nair', 'Sam Whitfield'];
  return guests.map((guest_name, position) =>
    store.create(partnerStays, account, {
      ...partnerFields,
      confirmation_code: `R-${1001 + position}`,
      guest_name,
      guest_phone: `+1619555014${1 + position}`,
      door_code: String(4821 + position * 137),
      listing_id: partnerListings[position % partnerListings.length]?.id ?? '',
      check_in_date: addDays(today, 3 + position * 2),
      check_out_date: addDays(today, 6 + position * 2),
      status: 'confirmed',
    }),
  );
}

/** Each vendor's credentials, the secret last. Vendors that are not listed have a sign-in page, or need nothing. */
const credentials: Record<string, string[]> = {
  Buildium: ['base_url', 'credentials.clientId', 'credentials.secret'],
  Stays: ['url', 'login', 'password'],
  Guesty: ['integration_token'],
  Hostaway: ['client_id', 'client_secret'],
  Hostify: ['api_key'],
  Beds24: ['api_key'],
  Lodgify: ['api_key'],
  Doorloop: ['api_key'],
  'Host Tools': ['api_access_token'],
};

const valueAt = (data: unknown, path: string): unknown =>
  path.split('.').reduce((value, key) => (value as Record<string, unknown> | null | undefined)?.[key], data);

/** Checks the credentials, but keeps none. Returns the id of the connection, which later calls name instead. */
export function connectToPartner(store: Store, account: number, vendor: string, data: unknown): number {
  if ([...signInVendors.values()].includes(vendor)) redeemCode(store, vendor, valueAt(data, 'code'));
  const values = (credentials[vendor] ?? []).map((key) => {
    const value = valueAt(data, key);
    return (typeof value === 'string' && value.trim()) || fail(422, `${vendor} needs "${key}".`);
  });
  if (values.at(-1) === 'wrong') fail(422, `${vendor} did not accept these credentials.`);
  return store.create(connections, account, { vendor, isRevoked: false }).id;
}

/** The account's stays, or undefined if the connection was revoked. */
export function fetchPartnerStays(
  store: Store,
  account: number,
  connection: number,
): PartnerStay[] | undefined {
  if (store.get(connections, account, connection)?.isRevoked !== false) return undefined;
  return staysOf(store, account).map((stay) => ({ ...stay, id: undefined }));
}

/** What the partner has accepted from an account's workflows. */
export const partnerRequests = kind<{ path: string; payload: unknown }>('partner-request');

/** Sends the partner data about its listings or one of its stays. Returns the status of the answer. */
export function sendToPartner(
  store: Store,
  account: number,
  connection: number,
  request: { path: string; payload: unknown },
): number {
  const stays = fetchPartnerStays(store, account, connection);
  if (!stays) return 401;
  const paths = ['/listings', ...stays.map(({ confirmation_code }) => `/reservations/${confirmation_code}`)];
  if (!paths.includes(request.path.replace(/\?.*/, ''))) return 404;
  store.create(partnerRequests, account, request);
  return 200;
}

/** Changes or cancels a stay, "R-1001" to "R-1006", as a guest would. The next sync brings the change. */
export function changePartnerStay(
  { store }: Pick<BackEnd, 'store'>,
  account: number,
  change: Pick<PartnerStay, 'confirmation_code'> & Partial<PartnerStay>,
): void {
  const stay = staysOf(store, account).find((one) => one.confirmation_code === change.confirmation_code);
  if (!stay) throw new Error(`The partner has no stay ${change.confirmation_code}.`);
  store.update(partnerStays, account, stay.id, change);
}

/** Ends the access to this vendor, as a host does on the vendor's page. The next sync pauses the source. */
export function revokePartnerAccess(
  { store }: Pick<BackEnd, 'store'>,
  account: number,
  vendor: string,
): void {
  for (const { id } of store.list(connections, account).filter((one) => one.vendor === vendor)) {
    store.update(connections, account, id, { isRevoked: true });
  }
}
