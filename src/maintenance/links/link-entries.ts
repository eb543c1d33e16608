import { linkedSignal, type Signal } from '@angular/core';
import { nameOf } from '~/core/format/name-of';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import type { CustomerMember } from '~/models/customer-member';
import type { IssueReport, Linked, LinkedBooking } from '~/models/issue-report';
import { isPastProgress } from '~/schedule/shared/job-path';
import { getJobStatusData, type JobStatusData } from '~/schedule/shared/job-status';
import { momentText } from '../shared/task-words';

/** A row of a menu that links something to a task. */
export interface LinkEntry {
  id: number;
  name: string;
  /** Shown after the name and a dash. */
  detail?: string | null;
  /** Searched along with name and detail. */
  keywords?: string | null;
  checked: boolean;
  /** The id of the link, if there is one. */
  attachmentId?: number;
}

/** Stands for the concierge, whom `assigned_to_concierge` assigns, not a link. */
export const CONCIERGE_ID = 0;

type Shared = Partial<Pick<IssueReport, 'members' | 'assigned_to_concierge' | 'address_id'>>;

/** The concierge, then the account's users, each checked if the task is theirs. */
export function peopleOf(
  { members = [], assigned_to_concierge = false, address_id }: Shared,
  users: readonly CustomerMember[],
): LinkEntry[] {
  return [
    { id: CONCIERGE_ID, name: translate('Concierge'), checked: assigned_to_concierge },
    ...users.map((user) => ({
      id: user.id,
      name: nameOf(user),
      detail: address_id && !seesProperty(user, address_id) ? translate("can't see this property") : null,
      ...linkAmong(members, user.id),
    })),
  ];
}

/** Group managers see the properties of their groups only. */
const seesProperty = ({ role, team_addresses_permissions: groups }: CustomerMember, id: number): boolean =>
  role !== 'member' ||
  !groups ||
  groups.some(({ addresses }) => addresses.some((property) => property.id === id));

/** Whether the record is linked to the task, and by which link. */
export function linkAmong(
  linked: readonly Linked<{ id: number }>[] | undefined,
  id: number | undefined,
): Pick<LinkEntry, 'checked' | 'attachmentId'> {
  const link = linked?.find((record) => record.id === id);
  return { checked: !!link, attachmentId: link?.attachment_id };
}

/** A job in a menu. `id` is the id of its booking, `detail` the name of its service. */
export interface JobEntry extends LinkEntry {
  job_id: number | undefined;
  is_private: boolean;
  isPastJob: boolean;
  start_datetime_local?: string;
  icon_url?: string | null;
  status?: JobStatusData;
}

export function linkedJob({ id, attachment_id, job_data: job }: Linked<LinkedBooking>): JobEntry {
  return {
    id,
    name: momentText(job?.start_datetime_local),
    detail: serviceTitle(job?.service_name ?? ''),
    checked: true,
    attachmentId: attachment_id,
    job_id: job?.id,
    is_private: job?.is_private ?? false,
    isPastJob: isPastProgress(job?.job_progress),
    start_datetime_local: job?.start_datetime_local,
    icon_url: job?.service_icon_url,
    status: getJobStatusData(job?.homekeeper_jobs, job?.job_progress),
  };
}

/**
 * First the linked jobs that the property does not list, the last one in front; then the listed jobs. `today` is the
 * day at the property.
 */
export function jobMenuEntries(
  listed: readonly JobEntry[],
  linked: readonly JobEntry[],
  today: string,
): JobEntry[] {
  const unlisted = linked.filter(({ id }) => !listed.some((job) => job.id === id));
  // Coming jobs may be unlisted, too: lists end some weeks ahead, and reading them can fail.
  const isComing = ({ start_datetime_local: start }: JobEntry) => !!start && start.slice(0, 10) >= today;
  return [
    ...unlisted.reverse().map((job) => (isComing(job) ? job : { ...job, isPastJob: true })),
    ...listed.map((job) => {
      const link = linked.find(({ id }) => id === job.id);
      if (!link) return job;
      return { ...job, checked: link.checked, attachmentId: link.attachmentId, isPastJob: link.isPastJob };
    }),
  ];
}

/**
 * The jobs that are linked to a task, or were since a menu first listed them. So a past job stays in the menu when it is
 * unlinked: it could not be linked again from anywhere else.
 */
export function onceLinkedJobs(
  addressId: () => number | null | undefined,
  linked: () => readonly JobEntry[],
): Signal<readonly JobEntry[]> {
  return linkedSignal<{ addressId?: number | null; linked: readonly JobEntry[] }, readonly JobEntry[]>({
    source: () => ({ addressId: addressId(), linked: linked() }),
    computation: ({ addressId, linked }, before) => {
      const former = before && before.source.addressId === addressId ? before.value : [];
      const unlinked = former.map((job) => ({ ...job, checked: false, attachmentId: undefined }));
      return [...new Map([...unlinked, ...linked].map((job) => [job.id, job])).values()];
    },
  });
}
