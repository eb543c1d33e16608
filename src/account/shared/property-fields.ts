import type { Address } from '~/models/address';

/**
 * Which reads bring a field of a property:
 * - "kept": the list of all properties. The device keeps the value, so no door codes, access notes or passwords here.
 * - "list": the list of all properties.
 * - "details": the detailed list.
 * - "included": a list that asks for this record in `includes`.
 * - "single": only reads of a single property.
 */
type FieldSource = 'kept' | 'list' | 'details' | 'included' | 'single';

const SOURCES: Record<keyof Address, FieldSource> = {
  id: 'kept',
  address1: 'kept',
  address2: 'kept',
  city: 'kept',
  zip: 'kept',
  add_state: 'kept',
  country_code: 'kept',
  latitude: 'kept',
  longitude: 'kept',
  address_name: 'kept',
  color: 'kept',
  region_id: 'kept',
  timezone: 'kept',
  state: 'kept',
  property_type: 'kept',
  year_built: 'kept',
  bed_count: 'kept',
  bath_count: 'kept',
  living_area_sqft: 'kept',
  lot_size_sqft: 'kept',

  integration: 'list',
  default_address_task_list_state: 'list',
  description: 'list',
  wifi_network: 'list',
  wifi_password: 'list',

  home_access: 'details',
  home_close: 'details',
  paid_parking: 'details',
  parking_spot: 'details',
  parking_pay_with: 'details',
  max_parking_cost: 'details',
  parking_notes: 'details',
  photo_notes: 'details',
  formatted_plan_with_weekdays_and_times: 'details',
  plan_frequency: 'details',
  plan_type: 'details',
  service_type: 'details',
  is_private: 'details',
  team: 'details',

  address_automatic_booking_setting: 'included',
  plans: 'included',

  usdz_url: 'single',
  lost_jobs: 'single',
  plan: 'single',
  custom_fields: 'single',
};

/** The names of the fields that come from these sources. */
export const propertyFields = (...sources: FieldSource[]): (keyof Address)[] =>
  (Object.keys(SOURCES) as (keyof Address)[]).filter((name) => sources.includes(SOURCES[name]));
