import type { ProDetail } from '~/models/pro';

export type Reachable = Pick<ProDetail, 'phone' | 'masked_phone_number'> & {
  homekeeper?: ProDetail['homekeeper'];
};

/** The first phone number in a pro's record. */
export function numberOf(record: Reachable | null): string | null | undefined {
  const { masked_phone_number, phone_number, phone } = record?.homekeeper ?? {};
  return [record?.phone, record?.masked_phone_number, masked_phone_number, phone_number, phone].find(Boolean);
}
