import { titleCase } from '~/core/format/title-case';
import { translate } from '~/core/translation/translation-service';
import type { JobStatusData } from '../shared/job-status';

/** The word of an event's badge, where it stands as text; empty without one. */
export function statusText({ status }: { status: JobStatusData | undefined }): string {
  return status ? titleCase(translate(status.name)) : '';
}
