/** The service of a job or a request. */
export interface ServiceTypeDetails {
  id: number;
  /** Such as "regular_cleaning.one_hour". */
  key: string;
  name: string;
  /** The platform's name for the service. `name` may be the account's own. */
  original_name?: string;
  description?: string;
  duration_in_minutes: number;
  icon_url?: string | null;
  service_category: { id: number; key: string; name: string; icon_url: string | null };
}

export function isForTwoPros(
  service: Pick<ServiceTypeDetails, 'name' | 'original_name'> | null | undefined,
): boolean {
  // Looks for words of the back end, which are never translated.
  return (service?.original_name ?? service?.name ?? '').includes('2 Pros');
}
