import type { JobCard } from '~/models/job-card';
import { isCountered } from '../calendar/parse-events';

/** "pending" until the pro answers, "countered" once the pro has proposed other times. */
export function requestState({ template_data: data }: JobCard): string | undefined {
  return data.availability_request && isCountered(data.availability_request)
    ? 'countered'
    : data.request_type;
}
