import { TitleCasePipe } from '@angular/common';
import { translate } from '~/core/translation/translation-service';
import type { JobStatusData } from '../job-status';

const pipe = new TitleCasePipe();

/** "on the way" becomes "On The Way". */
export function titleCase(text: string): string {
  return pipe.transform(text);
}

/** The word of an event's badge, where it stands as text; empty without one. */
export function statusText({ status }: { status: JobStatusData | undefined }): string {
  return status ? titleCase(translate(status.name)) : '';
}
