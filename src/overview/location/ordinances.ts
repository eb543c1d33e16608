import { translate } from '~/core/translation/translation-service';
import type { LocationData } from '../location-data';
import type { PropertyCodes } from '../property-codes';

export interface OrdinanceSummary {
  category: string;
  icon: string;
  summary: string;
}

type Part = string | false | null | undefined | 0;

/** The rules of a place in a line for each topic. Topics of which nothing is known are left out. */
export function ordinancesOf(codes?: PropertyCodes, location?: LocationData): OrdinanceSummary[] {
  const { leaf_blower, water, business, str, property, parking } = codes?.data ?? {};
  const { noise, parking: parkingRule, rental } = location?.attributes?.ordinances?.data ?? {};
  const topics: [category: string, icon: string, ...parts: Part[]][] = [
    ['Leaf Blower', 'leaf', ...leafBlower(leaf_blower)],
    ['Water', 'water', ...waterUse(water)],
    [
      'Business',
      'business',
      business?.business_license_required && 'License required',
      business?.contractor_license_required_landscaping && 'Contractor license needed for landscaping',
      business?.workers_comp_required && 'Workers comp required',
    ],
    ['STR', 'home', shortTermRentals(str, codes?.location?.city)],
    ['Property', 'construct', ...building(property)],
    [
      'Parking',
      'car',
      parking?.commercial_vehicle_overnight_allowed === false && 'No commercial vehicles overnight',
      parking?.trailer_street_parking_hours &&
        translate('{hours}hr limit for trailers/RVs', { hours: parking.trailer_street_parking_hours }),
      parkingRule && (parkingRule.summary || 'Parking restrictions apply'),
    ],
    ['Noise', 'volume-high', noise && (noise.summary || 'Noise regulations apply')],
    ['Rental', 'key', rental && (rental.summary || 'Rental regulations apply')],
  ];
  return topics
    .map(([category, icon, ...parts]) => ({ category, icon, summary: sentenceOf(parts) }))
    .filter(({ summary }) => summary);
}

function sentenceOf(parts: Part[]): string {
  return parts.flatMap((part) => (part ? translate(part) : [])).join(', ');
}

type Codes = NonNullable<PropertyCodes['data']>;

function leafBlower(rules: Codes['leaf_blower']): Part[] {
  if (!rules) return [];
  const { gas_banned, electric_allowed, allowed_end: end } = rules;
  const { allowed_start_weekday: weekday, allowed_start_weekend: weekend, electric_decibel_limit } = rules;
  return [
    gas_banned !== undefined && (gas_banned ? 'Gas banned' : 'Gas not banned'),
    electric_allowed && 'electric allowed',
    weekday && end && translate('{start}-{end} weekdays', { start: weekday, end }),
    weekend && end && translate('{start}-{end} weekends', { start: weekend, end }),
    electric_decibel_limit && translate('{limit}dB limit', { limit: electric_decibel_limit }),
  ];
}

function waterUse(rules: Codes['water']): Part[] {
  if (!rules) return [];
  const { drought_stage, state_drought_status, pressure_washing_allowed: washing } = rules;
  return [
    [drought_stage, state_drought_status].includes('none')
      ? 'No current drought restrictions'
      : drought_stage && translate('Drought stage: {stage}', { stage: drought_stage }),
    washing !== undefined && pressureWashing(washing, rules.pressure_washing_recapture_required),
    rules.water_authority_name,
  ];
}

function pressureWashing(isAllowed: boolean | null, mustRecapture?: boolean | null): string {
  if (!mustRecapture) return isAllowed ? 'Pressure washing allowed' : 'Pressure washing not allowed';
  return isAllowed
    ? 'Pressure washing allowed but recapture required'
    : 'Pressure washing not allowed but recapture required';
}

function shortTermRentals(rules: Codes['str'], city?: string): Part {
  if (rules?.str_allowed === false) {
    return city
      ? translate('Short-term rentals not allowed in {city}', { city })
      : 'Short-term rentals not allowed in this city';
  }
  if (!rules?.str_allowed) return null;
  return rules.str_permit_required ? 'STR allowed with permit' : 'Short-term rentals allowed';
}

function building(rules: Codes['property']): Part[] {
  if (!rules) return [];
  const {
    pool_fence_height_min_ft: height,
    smoke_detector_required: smoke,
    co_detector_required: co,
  } = rules;
  return [
    rules.pool_fence_required &&
      (height ? translate('Pool fence required ({height}ft min)', { height }) : 'Pool fence required'),
    smoke && (co ? 'smoke/CO detectors required' : 'smoke detectors required'),
    !smoke && co && 'CO detectors required',
    rules.fence_permit_required && 'Fence permit required',
  ];
}
