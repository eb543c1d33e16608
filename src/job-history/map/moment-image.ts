const IMAGES = new Map([
  ['hk_on_the_way', 'assets/img/map-black-car.svg'],
  ['hk_arrived_at_home', 'assets/img/map-light-green-check.svg'],
  ['hk_started_cleaning', 'assets/img/map-green-check.svg'],
  ['hk_found_home', 'assets/img/map-happy-face.svg'],
  ['hk_got_access', 'assets/img/map-happy-face.svg'],
  ['hk_initiated_cant_find_home', 'assets/img/map-red-alert.svg'],
  ['hk_confirmed_cant_find_home', 'assets/img/map-red-alert.svg'],
  ['hk_initiated_no_access', 'assets/img/map-red-alert.svg'],
  ['hk_confirmed_no_access', 'assets/img/map-red-alert.svg'],
  ['hk_reported_client_cancellation', 'assets/img/map-red-alert.svg'],
  ['hk_completed_cleaning', 'assets/img/map-dark-green-check.svg'],
]);

/** The mark on the map for a pro's report. */
export function getMomentImage(moment: string | null | undefined): string {
  return IMAGES.get(moment ?? '') ?? 'assets/img/map-black-check.svg';
}
