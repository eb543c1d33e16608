import { titleCase } from '~/core/format/title-case';
import { translate } from '~/core/translation/translation-service';
import type { JobStatusData } from '../shared/job-status';

/** The word of an event's badge, as text; empty without a badge. If the pro proposed other times, the text says so. */
export function statusText(event: { status: JobStatusData | undefined; isCountered?: boolean }): string {
  if (event.isCountered) return translate('Proposed Other Times');
  return event.status ? titleCase(translate(event.status.name)) : '';
}
