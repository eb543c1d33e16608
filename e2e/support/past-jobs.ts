import type { Account } from './test.ts';

/** Where and when the sample jobs of yesterday were. */
const SAMPLES = {
  full: ['Ocean Beach Studio', '19:00'],
  lateCancellation: ['Mission Hills Casita', '16:30'],
  droppedOut: ['Hillcrest House', '16:00'],
  paidBill: ['Mission Hills Casita', '12:30'],
  openBill: ['North Park Bungalow', '15:30'],
  noBill: ['Hillcrest House', '18:30'],
  notCompleted: ['Mission Hills Casita', '18:00'],
} as const;

interface Row {
  cleaning_id: number;
  display_address: string;
  start_datetime_local: string;
}

/** The id of one of the rental account's past sample jobs. */
export async function pastJobId(account: Account, name: keyof typeof SAMPLES): Promise<number> {
  const [property, time] = SAMPLES[name];
  const rows: Row[] = await account.get('api/v1/customer/cleanings/history?per_page=60');
  return rows.findLast((row) => row.display_address === property && row.start_datetime_local.endsWith(time))!
    .cleaning_id;
}
