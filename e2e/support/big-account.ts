/*
 * Fills an account with generated properties through one request to the API, the same data on each
 * run.
 */
import type { Client } from '../../backend/tests/client.ts';

const CITIES = [
  { city: 'Austin', add_state: 'TX', zip: '78701', latitude: 30.2672, longitude: -97.7431 },
  { city: 'Boston', add_state: 'MA', zip: '02108', latitude: 42.3601, longitude: -71.0589 },
];

/** Gives an account many properties, "Elm Court 1" and so on, strewn around two cities. */
export async function addManyProperties(account: Client, count = 1000): Promise<void> {
  // Even indexes fall in Austin, odd ones in Boston. Sine and cosine shift each by at most 0.2
  // degrees: index 0 lands at 30.2672, -97.5431.
  const addresses = Array.from({ length: count }, (_, index) => {
    const { latitude, longitude, ...city } = CITIES[index % CITIES.length]!;
    return {
      ...city,
      address1: `${index + 1} Elm Street`,
      address_name: `Elm Court ${index + 1}`,
      country_code: 'US',
      latitude: latitude + Math.sin(index) * 0.2,
      longitude: longitude + Math.cos(index * 1.7) * 0.2,
    };
  });
  await account.post('api/v1/customer/addresses/create-many', { addresses });
}
