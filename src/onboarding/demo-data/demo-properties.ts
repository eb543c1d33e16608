import type { Address } from '~/models/address';
import type { DemoKind } from '../shared/demo-data/demo-kind';

type Place = Omit<Address, 'address2' | 'country_code' | 'region_id' | 'timezone' | 'state'>;

export const cityView = rental({
  id: 623549,
  address_name: 'City View Condo',
  address1: '360 E Desert Inn Road',
  city: 'Las Vegas',
  zip: '89109',
  latitude: 36.1294,
  longitude: -115.1569,
  color: '#41825D',
  bed_count: 2,
  bath_count: 2,
  home_access: 'The front desk hands out the key card. Take the north elevator to floor 17.',
});
export const mountainRetreat = rental({
  id: 623561,
  address_name: 'Mountain Retreat',
  address1: '3815 W Washburn Road',
  city: 'North Las Vegas',
  zip: '89031',
  latitude: 36.2558,
  longitude: -115.1925,
  color: '#8E44AD',
  bed_count: 4,
  bath_count: 3,
  home_access: 'The lockbox hangs on the gas meter, left of the garage.',
});
export const beachBungalow = rental({
  id: 623559,
  address_name: 'Beach Bungalow',
  address1: '431 Valley Verde Drive',
  city: 'Henderson',
  zip: '89014',
  latitude: 36.0487,
  longitude: -115.0771,
  color: '#D9A05B',
  bed_count: 3,
  bath_count: 2,
  home_access: 'The lockbox hangs by the side door. Every group of guests gets a new code.',
});
export const cozyCottage = rental({
  id: 623550,
  address_name: 'Cozy Cottage',
  address1: '1244 E Pebble Road',
  city: 'Las Vegas',
  zip: '89123',
  latitude: 36.0269,
  longitude: -115.1389,
  color: '#3B6FB6',
  bed_count: 2,
  bath_count: 1,
  home_access: 'The key is in the lockbox on the porch railing.',
});
export const luxuryVilla = rental({
  id: 623556,
  address_name: 'Luxury Villa',
  address1: '20 Quail Hollow Drive',
  city: 'Henderson',
  zip: '89014',
  latitude: 36.0606,
  longitude: -115.0912,
  color: '#C0504D',
  bed_count: 5,
  bath_count: 4,
  home_access: 'Ring at the gate, the guard has the list of pros. The side door leads to the pool.',
});
export const desertOasis = rental({
  id: 623552,
  address_name: 'Desert Oasis',
  address1: '5935 W Viking Road',
  city: 'Las Vegas',
  zip: '89103',
  latitude: 36.1221,
  longitude: -115.2226,
  color: '#4FB3CF',
  bed_count: 3,
  bath_count: 2,
  home_access: 'The front door has a keypad. Supplies are in the hall closet.',
});
/** The property that needs attention: its host has not connected it yet. */
export const secludedCabin: Address = {
  ...rental({
    id: 623547,
    address_name: 'Secluded Cabin',
    address1: '1518 Equestrian Drive',
    city: 'Henderson',
    zip: '89015',
    latitude: 36.0226,
    longitude: -114.9561,
    color: '#8A7A60',
    bed_count: 2,
    bath_count: 1,
    home_access: 'The key is under the blue flowerpot behind the cabin.',
  }),
  integration: null,
  address_automatic_booking_setting: automaticBooking(false),
};
export const modernApartment = rental({
  id: 623563,
  address_name: 'Modern Apartment',
  address1: '1600 E University Avenue',
  city: 'Las Vegas',
  zip: '89119',
  latitude: 36.1116,
  longitude: -115.1279,
  color: '#C2185B',
  bed_count: 1,
  bath_count: 1,
  home_access: 'Buzz 204 at the entrance. The lockbox is on the door.',
});

export const mainOffice = property({
  id: 800001,
  address_name: 'Main Office',
  address1: '50 Fell Street',
  city: 'San Francisco',
  zip: '94102',
  latitude: 37.7763,
  longitude: -122.4201,
  add_state: 'CA',
  color: '#41825D',
  home_access: 'The front desk hands out badges until 6pm. After that, please call the doorman.',
});
export const branchOffice = property({
  id: 800002,
  address_name: 'Branch Office',
  address1: '345 Grove Street',
  city: 'San Francisco',
  zip: '94102',
  latitude: 37.7779,
  longitude: -122.4226,
  add_state: 'CA',
  color: '#3B6FB6',
  home_access: 'The badge of the main office opens this door too.',
});

export const myHome = property({
  id: 700001,
  address_name: 'My Home',
  address1: '1645 E 66th Street',
  city: 'Los Angeles',
  zip: '90001',
  latitude: 33.9797,
  longitude: -118.2437,
  add_state: 'CA',
  color: '#41825D',
  bed_count: 3,
  bath_count: 2,
  home_access: 'Please come in through the garage. The dog is friendly.',
});

export const demoProperties: Record<DemoKind, Address[]> = {
  rental: [
    cityView,
    mountainRetreat,
    beachBungalow,
    cozyCottage,
    luxuryVilla,
    desertOasis,
    secludedCabin,
    modernApartment,
  ],
  company: [mainOffice, branchOffice],
  regular: [myHome],
};

function rental(place: Omit<Place, 'add_state'>): Address {
  return {
    ...property({ ...place, add_state: 'NV' }),
    integration: { name: 'Guesty', state: 'active' },
    address_automatic_booking_setting: automaticBooking(true),
  };
}

function property(place: Place): Address {
  return {
    ...place,
    address2: null,
    country_code: 'US',
    region_id: Number(place.zip.slice(0, 3)),
    // The examples use the time zone of the device.
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    state: 'active',
  };
}

function automaticBooking(isOn: boolean): Address['address_automatic_booking_setting'] {
  return {
    id: 0,
    automatic_booking_enabled: isOn,
    booking_cancellation_strategy: null,
    booking_start_time_no_earlier_than: isOn ? '11:00' : null,
    booking_end_time_no_later_than: isOn ? '16:00' : null,
    book_when_days_left_to_check_in_date_is_within: null,
    max_days_to_perform_job_after_checkout: null,
    required_team_service: null,
  };
}
