import type { NoTeamAddressService } from '~/models/no-team-address-service';

export type Frequency = 'every_week' | 'once' | 'same_day_cleaning';
export type ChargeType = 'charge_before' | 'charge_after';

const USUAL_CHARGE_AFTER = 10;

/** In cents; 0 for a service that is priced later. */
export function getPrice(
  service: Pick<NoTeamAddressService, 'prices' | 'optional_price_additional_fees'>,
  frequency: Frequency,
  chargeType: ChargeType,
): number {
  const { one_time_job, same_day_job, charge_after } = service.optional_price_additional_fees;
  let cents = service.prices.base_price ?? 0;
  if (frequency === 'once') cents = addPercent(cents, one_time_job?.value ?? 0);
  if (frequency === 'same_day_cleaning') cents = addPercent(cents, same_day_job?.value ?? 0);
  if (chargeType === 'charge_after') cents = addPercent(cents, charge_after?.value || USUAL_CHARGE_AFTER);
  return cents;
}

/** Rounds to whole dollars. */
function addPercent(cents: number, percent: number): number {
  return Math.round((cents * (100 + percent)) / 10_000) * 100;
}
