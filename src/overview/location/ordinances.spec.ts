import type { PropertyCodes } from '../property-codes';
import { ordinancesOf } from './ordinances';

it.each<[NonNullable<PropertyCodes['data']>, string]>([
  [{ leaf_blower: { gas_banned: null, electric_allowed: true } }, 'Gas not banned, electric allowed'],
  [{ leaf_blower: { allowed_start_weekday: '8am', allowed_end: '5pm' } }, '8am-5pm weekdays'],
  [{ water: { state_drought_status: 'none', drought_stage: '2' } }, 'No current drought restrictions'],
  [
    { water: { pressure_washing_allowed: true, pressure_washing_recapture_required: true } },
    'Pressure washing allowed but recapture required',
  ],
  [{ str: { str_allowed: false } }, 'Short-term rentals not allowed in this city'],
  [{ str: { str_allowed: true, str_permit_required: true } }, 'STR allowed with permit'],
  [
    { property: { smoke_detector_required: true, co_detector_required: true } },
    'smoke/CO detectors required',
  ],
  [{ property: { pool_fence_required: true, pool_fence_height_min_ft: 5 } }, 'Pool fence required (5ft min)'],
  [{ parking: { trailer_street_parking_hours: 72 } }, '72hr limit for trailers/RVs'],
])('sums up %j', (data, summary) => {
  expect(ordinancesOf({ data }).map((ordinance) => ordinance.summary)).toEqual([summary]);
});

it('leaves out topics of which nothing is known', () => {
  expect(ordinancesOf({ data: { leaf_blower: {}, str: {}, parking: {} } })).toEqual([]);
  expect(ordinancesOf(undefined, undefined)).toEqual([]);
});
