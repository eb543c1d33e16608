import { kind } from '../store.ts';

/** The account's vote for a feature that the product doesn't have yet. */
export interface FeatureRequest {
  key: string;
  note: string;
}

export const featureRequests = kind<FeatureRequest>('feature-request');
