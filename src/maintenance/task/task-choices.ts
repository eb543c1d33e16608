import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { isoDay } from '~/core/format/days';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { GenomeService } from '~/inventory/shared/genome-service';
import type { BookingDetails } from '~/models/booking-details';
import type { JobCard } from '~/models/job-card';
import { isPastProgress } from '~/schedule/shared/job-path';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { UserService } from '~/users/shared/user-service';
import { type JobEntry, jobMenuEntries, type LinkEntry, peopleOf } from '../links/link-entries';
import { momentText } from '../shared/task-words';
import type { TaskSubject } from './task-subject';

/** The people, jobs and items that can be linked to a task, each `checked` if linked. */
export class TaskChoices {
  private readonly client = inject(ClientService);
  private readonly userService = inject(UserService);
  private readonly schedule = inject(ScheduleService);
  private readonly genome = inject(GenomeService);

  private readonly properties = query(() => this.client.properties);
  readonly users = query(() => this.userService.users);
  readonly cards = query(() => {
    const id = this.subject.addressId();
    return id ? this.schedule.cards(id) : null;
  });
  readonly items = query(() => {
    const id = this.subject.addressId();
    return id ? this.genome.roomsObjects(id) : null;
  });

  readonly allUsers = computed(() =>
    peopleOf(
      { address_id: this.subject.addressId() },
      this.users.data() ?? this.subject.stored()?.members ?? [],
    ).map((person) => ({ ...person, ...this.subject.linkOf('CustomerMember', person.id) })),
  );
  readonly checkedUsers = computed(() => this.allUsers().filter(({ checked }) => checked));

  /** Undefined while the jobs are not known. */
  readonly listedJobs = computed(() => this.cards.data()?.flatMap(jobOfCard));
  readonly checkedJobs = computed(() => this.subject.linkedJobs(this.listedJobs() ?? []));
  readonly allJobs = computed(() => {
    if (this.cards.pending()) return [];
    const listed = this.listedJobs() ?? [];
    const property = this.properties.data()?.find(({ id }) => id === this.subject.addressId());
    return jobMenuEntries(listed, this.subject.onceLinkedJobs(listed), isoDay(0, property?.timezone));
  });

  /** A task that was moved on the board keeps the items of its former property, so those are listed too. */
  private readonly knownItems = computed(() => {
    const listed = this.items.data() ?? [];
    const linked = this.subject.stored()?.room_objects ?? [];
    return [...linked.filter(({ id }) => !listed.some((item) => item.id === id)), ...listed].map(
      ({ id, name, model }): LinkEntry & { icon_url?: string | null } => ({
        id,
        name,
        icon_url: model?.category?.default_icon_url,
        ...this.subject.linkOf('RoomObject', id),
      }),
    );
  });
  readonly checkedItems = computed(() => this.knownItems().filter(({ checked }) => checked));
  readonly allItems = computed(() => (this.items.pending() ? [] : this.knownItems()));

  constructor(readonly subject: TaskSubject) {}
}

function jobOfCard({ template, template_data: { job, booking } }: JobCard): JobEntry[] {
  if (!job || !booking) return [];
  return [
    {
      id: booking.id,
      name: momentText(job.start_datetime_local),
      detail: serviceTitle(job.service_type_details?.name ?? ''),
      checked: false,
      job_id: job.id,
      is_private: job.is_private ?? false,
      isPastJob: template === 'feedback',
      icon_url: job.service_type_details?.service_category.icon_url,
    },
  ];
}

export function jobOfBooking({ booking, service_type_details: service }: BookingDetails): JobEntry {
  const job = booking.current_job;
  return {
    id: booking.id,
    name: momentText(job.start_datetime_local),
    detail: serviceTitle(service.name),
    checked: false,
    job_id: job.id,
    is_private: job.is_private,
    isPastJob: isPastProgress(job.job_progress),
    icon_url: service.service_category.icon_url,
  };
}
