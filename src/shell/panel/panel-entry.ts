import type { FoundPage } from '~/core/navigation/page-finder';
import type { OpenPage } from '~/core/navigation/open-page';
import type { PageParams } from '~/core/navigation/page-params';

/** One page in the stack of the right side panel. Covered pages are not kept, but made anew from this. */
export interface PanelEntry {
  /** As it was opened, with the ids filled in. */
  path: string;
  found: FoundPage;
  params: PageParams;
  /** A living page that came from the window and isn't shown yet. */
  arriving?: OpenPage;
}
