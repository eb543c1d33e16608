import { kind } from '../store.ts';

/** The account's vote for something that the product does not offer yet. */
export interface FeatureRequest {
  key: string;
  note: string;
}

export const featureRequests = kind<FeatureRequest>('feature-request');
