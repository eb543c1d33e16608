/*
 * Creates the sample properties of five accounts and returns them by account and name, so that
 * other samples can pick one directly. Compact tuples hold what differs between properties, and
 * the property function turns a tuple and its city into a full address. Rental properties also get
 * access details, automatic scheduling and a photo note, while those of the other accounts stay
 * plain.
 */
import { now } from '../clock.ts';
import { letterPicture } from '../pictures.ts';
import { addresses, type Address } from '../records/address.ts';
import { saveAutoSchedule } from '../records/auto-schedule.ts';
import { photoNotes } from '../records/photo-note.ts';
import { named, Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';

/**
 * The fields are spread unchanged into an address, so their names must match those of Address.
 */
interface City {
  city: string;
  add_state: string;
  timezone: string;
}

const sanDiego: City = { city: 'San Diego', add_state: 'CA', timezone: 'America/Los_Angeles' };
const austin: City = { city: 'Austin', add_state: 'TX', timezone: 'America/Chicago' };
export const sanFrancisco: City = { city: 'San Francisco', add_state: 'CA', timezone: 'America/Los_Angeles' };

/**
 * The order matters, because property takes the values apart by position. Swapping latitude and
 * longitude, or beds and baths, would still pass the type check.
 */
type Place = [
  name: string,
  address1: string,
  zip: string,
  latitude: number,
  longitude: number,
  beds: number,
  baths: number,
];

/**
 * Using satisfies checks each tuple but keeps the exact keys, which RentalName is built from. The
 * order counts too, since a property's position decides its door code, parking and automatic
 * booking.
 */
const inSanDiego = {
  sunsetLoft: ['Sunset Loft', '4452 Cass Street', '92109', 32.7971, -117.2522, 2, 2],
  laJollaCottage: ['La Jolla Cottage', '7518 Draper Avenue', '92037', 32.8419, -117.2753, 3, 2],
  northParkBungalow: ['North Park Bungalow', '3921 30th Street', '92104', 32.7487, -117.1302, 2, 1],
  littleItalyFlat: ['Little Italy Flat', '1836 India Street', '92101', 32.7251, -117.1689, 1, 1],
  oceanBeachStudio: ['Ocean Beach Studio', '4876 Newport Avenue', '92107', 32.7468, -117.2497, 1, 1],
  hillcrestHouse: ['Hillcrest House', '3650 Fifth Avenue', '92103', 32.7441, -117.1609, 4, 3],
  missionHillsCasita: ['Mission Hills Casita', '1620 West Lewis Street', '92103', 32.7503, -117.1788, 1, 1],
} satisfies Record<string, Place>;

const inAustin = {
  southCongressCasa: ['South Congress Casa', '1612 Eva Street', '78704', 30.2476, -97.7512, 3, 2],
  eastSideStudio: ['East Side Studio', '2104 East 6th Street', '78702', 30.2611, -97.7203, 1, 1],
  zilkerGardenHouse: ['Zilker Garden House', '1904 Kinney Avenue', '78704', 30.2529, -97.7651, 4, 2],
  hydeParkCraftsman: ['Hyde Park Craftsman', '4308 Avenue G', '78751', 30.3061, -97.7268, 3, 2],
  raineyStreetCondo: ['Rainey Street Condo', '84 Rainey Street', '78701', 30.2583, -97.7392, 2, 2],
} satisfies Record<string, Place>;

/**
 * Follows the keys of both lists, so a renamed or removed property shows up as a type error
 * wherever its name is used.
 */
export type RentalName = keyof typeof inSanDiego | keyof typeof inAustin;

/** The properties of each account, by name. */
export const sampleProperties = new Sample(({ store, need }) => {
  const { rental, regular, company, realtor, owing } = need(sampleAccounts);
  // Takes the city and color first and returns the function that named calls for each place. The
  // index starts again for each city, so both cities use the same series of door codes. Index 3
  // gives code 2480 + 333 = 2813, street parking and no automatic booking.
  const rentalIn = (city: City, color: string) => (place: Place, index: number) => {
    // The spread comes first because property sets color to null, and the color here has to
    // replace it.
    const address = store.create(addresses, rental.account_id, {
      ...property(city, place),
      color,
      default_address_task_list_state: 'active',
      wifi_network: `${place[0]} Guests`,
      wifi_password: 'sunny-days',
      home_access: `The key is in the lockbox by the door. The code is ${2480 + index * 111}.`,
      home_close: 'Please close all windows, set the air conditioning to 76° and lock both doors.',
      paid_parking: false,
      parking_spot: index % 2 ? 'street' : 'guest',
      parking_notes:
        index % 2 ? 'Street sweeping is on Tuesday mornings.' : 'Please use the space marked "Guest".',
    });
    // Only index 3 of each city has automatic booking off: the Little Italy Flat and the Hyde Park
    // Craftsman.
    saveAutoSchedule(store, rental.account_id, {
      address_id: address.id,
      automatic_booking_enabled: index % 4 !== 3,
      booking_start_time_no_earlier_than: '11:00',
      service_keys: ['regular_cleaning.two_and_a_half_hours'],
    });
    // The note needs the new address's id, so it follows the create call. Its picture is made from
    // the property's name, and no storage key is set.
    store.create(photoNotes, rental.account_id, {
      type: 'access',
      object_id: address.id,
      address_id: address.id,
      photo_url: letterPicture(place[0]),
      s3_photo_url_key: null,
      photo_note_caption: 'The lockbox is on the left of the door.',
      created_at: now(),
    });
    return address;
  };
  // Makes a property without a schedule or photo note. It accepts anything with an account_id, so
  // an account from sampleAccounts can be passed as it is.
  const own = ({ account_id }: { account_id: number }, city: City, place: Place) =>
    store.create(addresses, account_id, {
      ...property(city, place),
      color: '#41825D',
      home_access: 'Please ring the bell.',
      paid_parking: false,
      parking_spot: 'street',
    });
  // The keys for accounts match those of sampleAccounts. The sample pros look up an account and
  // its properties with the same key, so the two must stay in step.
  return {
    rental: {
      ...named(inSanDiego, rentalIn(sanDiego, '#41825D')),
      ...named(inAustin, rentalIn(austin, '#3B6FB6')),
    },
    regular: {
      home: own(regular, sanFrancisco, ['Home', '1387 Noe Street', '94131', 37.7466, -122.4318, 3, 2]),
    },
    company: {
      mainOffice: own(company, sanFrancisco, [
        'Main Office',
        '410 Townsend Street',
        '94107',
        37.7754,
        -122.3966,
        0,
        3,
      ]),
      studio: own(company, sanFrancisco, ['Studio', '2325 3rd Street', '94107', 37.7603, -122.3884, 0, 1]),
    },
    owing: {
      bayView: own(owing, sanDiego, [
        'Bay View',
        '3810 Crown Point Drive',
        '92109',
        32.7868,
        -117.2336,
        2,
        2,
      ]),
      parkPlace: own(owing, sanDiego, ['Park Place', '2740 Upas Street', '92104', 32.7413, -117.1342, 1, 1]),
    },
    realtor: {
      openHouse: own(realtor, austin, ['Open House', '3106 Beverly Road', '78703', 30.3071, -97.7571, 4, 3]),
    },
  };
});

/**
 * Fills in a complete address without storing it; the caller adds its own fields and saves it.
 */
export function property(
  city: City,
  [address_name, address1, zip, latitude, longitude, bed_count, bath_count]: Place,
): Address {
  // Several values are derived. Two bedrooms give 450 + 760 = 1210 square feet and a condo, three
  // give 1590 and a single-family home, and an office with none gives 450. The region is the first
  // three digits of the zip code, so 92109 becomes 921.
  return {
    ...city,
    address_name,
    address1,
    address2: null,
    zip,
    latitude,
    longitude,
    bed_count,
    bath_count,
    living_area_sqft: 450 + bed_count * 380,
    year_built: 1994,
    property_type: bed_count > 2 ? 'single_family' : 'condo',
    country_code: 'US',
    region_id: Number(zip.slice(0, 3)),
    state: 'active',
    color: null,
    custom_fields: {},
  };
}
