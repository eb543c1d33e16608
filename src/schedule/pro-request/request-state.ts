import type { JobCard } from '~/models/job-card';
import { isCountered } from '../calendar/parse-events';

/** "pending" while the pro has not answered, "countered" once they have proposed other times. */
export function requestState({ template_data: data }: JobCard): string | undefined {
  return data.availability_request && isCountered(data.availability_request)
    ? 'countered'
    : data.request_type;
}
