import type { IssueReport } from '~/models/issue-report';
import type { JobEntry, LinkEntry } from '../links/link-entries';
import type { LinkType } from '../links/task-links';
import type { NewPhoto } from '../shared/task-writes';

/**
 * What the links and photos of the task page work on: a stored task, or the draft of a new one. The methods that read
 * use signals, so templates and `computed` notice changes.
 */
export interface TaskSubject {
  /** The property whose jobs and items can be linked. */
  addressId(): number | undefined;
  /** Undefined for a draft. */
  stored(): IssueReport | undefined;

  linkOf(type: LinkType, id: number): Pick<LinkEntry, 'checked' | 'attachmentId'>;
  linkedJobs(listed: readonly JobEntry[]): JobEntry[];
  /** The linked jobs, and jobs that were unlinked on this page: the property may no longer list them. */
  onceLinkedJobs(listed: readonly JobEntry[]): readonly JobEntry[];
  isBusy(type: LinkType, id: number): boolean;
  toggle(type: LinkType, entry: LinkEntry): void;

  photos(): readonly { photo_url: string; description?: string | null }[];
  addPhoto(photo: NewPhoto): Promise<unknown> | void;
  removePhoto(index: number): Promise<unknown> | void;
}
