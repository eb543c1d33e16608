import { kind } from '../store.ts';

/** A pro asks for the parking money that they paid during a job. */
export interface ParkingRequest {
  address_id: number;
  job_id: number;
  homekeeper_job_id: number;
  homekeeper_id: number;
  /** In cents. */
  amount: number;
  /** A photo of the receipt. */
  photo_url: string;
  status: 'pending' | 'approved' | 'rejected';
}

export const parkingRequests = kind<ParkingRequest>('parking-request');
