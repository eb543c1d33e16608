export type ParkingAnswer = 'approved' | 'rejected';

/** A pro's request to get back the costs of parking during a job. */
export interface ParkingReimbursementRequest {
  id: number;
  status: 'pending' | ParkingAnswer;
  /** In cents. */
  amount: number;
  homekeeper: { name: string };
  photo_url: string | null;
}
