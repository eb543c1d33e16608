/** People replace the parts in brackets. */
export const POPULAR_RULES = [
  'Notify the account owner immediately via [Preferred Method, e.g., VESK message, text message] if any damage occurs or if a significant issue is discovered.',
  'Before and after photos are required for every completed job and must be uploaded to the job record.',
  'If available, assign [Specific Pro Name/ID] to all scheduled jobs for this property/account. If unavailable, notify me before assigning someone else.',
  'For short-term rental properties, prioritize completing cleaning jobs as early as possible on days with same-day guest check-outs and check-ins.',
  'New service providers assigned to this account must first complete and submit [Specific Document, e.g., W-9 Form, Vendor Intake Form] before starting their first job.',
];
