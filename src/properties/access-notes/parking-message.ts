const FREE = new Map([
  ['street', 'We recommend scheduling on days with no street sweeping.'],
  ['myspot', 'Please note if your pro will need a permit for your spot.'],
  ['guest', 'Please note if your pro will need a permit for your guest spot.'],
]);
const PAID = new Map([
  ['cash', 'You will pay your pro for parking with cash when they arrive.'],
  ['card', 'We will charge your card for parking after the cleaning (never more than your max $).'],
]);

/** The advice on parking. `key` is the `parking_spot` if parking is free, otherwise the `parking_pay_with`. */
export function getParkingMessage(paid: boolean, key: string): string | undefined {
  return (paid ? PAID : FREE).get(key);
}
