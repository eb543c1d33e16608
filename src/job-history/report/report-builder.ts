import { Injectable, inject } from '@angular/core';
import { InvoicesService } from '~/bills/shared/invoices-service';
import { buildRoomIcons, photosOf } from '~/checklists/shared/job-to-dos';
import { MediaMetadataService } from '~/checklists/shared/media-metadata';
import { ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { QueryClient } from '~/core/data/query-client';
import type { JobDetail } from '~/models/job-detail';
import type { JobToDoRoom, ToDoOption } from '~/models/job-to-do-room';
import type { SharedJob } from '~/models/shared-job';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { JobMediasProvider } from '../media/job-medias-provider';
import {
  activitiesOf,
  billsOfJob,
  durationsOf,
  nameTips,
  splitTips,
  totalFeesOf,
  withSentAt,
} from '../shared/past-job-facts';
import { TipsProvider } from '../shared/tips-provider';
import type { PastJobReportData, ReportMedia, ReportOption, ReportRoom } from './past-job-report-data';

/** The map on the page, if there is one. */
type ShownMap = { picture(): Promise<string | null> } | undefined;

/** Collects a job's report, and waits for all of it. Data that the page has just read are not read again. */
@Injectable({ providedIn: 'root' })
export class ReportBuilder {
  private readonly billing = inject(AccountBillingService);
  private readonly files = inject(MediaMetadataService);
  private readonly invoices = inject(InvoicesService);
  private readonly medias = inject(JobMediasProvider);
  private readonly queries = inject(QueryClient);
  private readonly tips = inject(TipsProvider);
  private readonly toDos = inject(ToDosProvider);

  async ofPlatformJob(job: JobDetail, map: ShownMap): Promise<PastJobReportData> {
    const [common, billingInfo, tips] = await Promise.all([
      this.ofJob(job, map),
      this.queries.fetch(this.billing.cleaningBilling(job.job.id)),
      job.homekeepers.length ? this.queries.fetch(this.tips.getCleaningTips(job.job.id)) : [],
    ]);
    return { ...common, billingInfo, ...splitTips(nameTips(tips, job)) };
  }

  async ofPrivateJob(job: JobDetail, map: ShownMap): Promise<PastJobReportData> {
    const [teamId, jobId, homekeeper] = [job.team_id, job.job.id, job.homekeepers[0]];
    const [common, invoices] = await Promise.all([
      this.ofJob(job, map),
      teamId ? this.queries.fetch(this.invoices.getInvoices({ teamId, jobId })) : [],
    ]);
    return {
      ...common,
      ...durationsOf(job.homekeeper_jobs[0]),
      pro: homekeeper && { homekeeper },
      bills: billsOfJob(invoices, jobId).map((bill) => ({
        ...bill,
        amount: bill.amount + totalFeesOf(job, bill),
      })),
    };
  }

  async ofSharedJob(shared: SharedJob, map: ShownMap): Promise<PastJobReportData> {
    const { job, address, homekeepers, homekeeper_job, billing_info } = shared;
    const amountUsedSum = (billing_info?.details ?? []).reduce(
      (sum, { amount_used }) => sum + amount_used,
      0,
    );
    const [rooms, picture] = await Promise.all([
      this.withCaptions(buildRoomIcons(shared.rooms ?? [])),
      captureMapImage(map),
    ]);
    return {
      job: { ...job, homekeepers, booking: { bookable_service: shared.service_type_details } },
      address: { address1: address?.address, address2: address?.unit },
      billingInfo: Object.keys(billing_info ?? {}).length ? { ...billing_info, amountUsedSum } : undefined,
      activities: job.activity_timelines?.map((line) => ({
        updates: (line.activity_timeline_items ?? []).map(withSentAt),
      })),
      ...splitTips(homekeeper_job?.tips ?? []),
      ...durationsOf(homekeeper_job),
      ...beforeAndAfter(shared.job_medias ?? []),
      rooms,
      map: picture,
    };
  }

  private async ofJob(job: JobDetail, map: ShownMap): Promise<PastJobReportData> {
    const [rooms, photos, picture] = await Promise.all([
      this.queries.fetch(this.toDos.getToDosForPastJob(job.job.id)).then((rooms) => this.withCaptions(rooms)),
      this.photosOfJob(job.job.id),
      captureMapImage(map),
    ]);
    const { address } = job;
    const activities = activitiesOf(job);
    return {
      job,
      address,
      timezone: address.timezone,
      activities,
      rooms,
      ...beforeAndAfter(photos),
      map: picture,
    };
  }

  private async photosOfJob(jobId: number): Promise<ReportMedia[]> {
    const medias = await this.queries.fetch(this.medias.getJobMedias([jobId]));
    return Promise.all(
      medias.map(async (media) => ({ ...media, metadata: await this.files.getMetadata(media.media_url) })),
    );
  }

  private withCaptions(rooms: readonly JobToDoRoom[]): Promise<ReportRoom[]> {
    return mapAll(rooms, async (room) => ({
      ...room,
      todos: await mapAll(room.todos, async (toDo) => ({
        ...toDo,
        options: await mapAll(toDo.options, (option) => this.withFiles(option)),
      })),
    }));
  }

  private async withFiles(option: ToDoOption): Promise<ReportOption> {
    const files = /photo|video/.test(option.value_type ?? '') ? photosOf(option) : [];
    const jsonValues = await mapAll(files, async (value) => ({
      value,
      metadata: await this.files.getMetadata(value),
    }));
    return { ...option, jsonValues };
  }
}

function beforeAndAfter(medias: readonly ReportMedia[]) {
  return {
    beforePhotos: medias.filter(({ category }) => category === 'before_job'),
    afterPhotos: medias.filter(({ category }) => category === 'after_job'),
  };
}

/** If the map cannot be copied, the report says so. */
async function captureMapImage(map: ShownMap): Promise<PastJobReportData['map']> {
  try {
    const image = await map?.picture();
    return image ? { image } : undefined;
  } catch {
    return { image: null };
  }
}

function mapAll<Item, Made>(items: readonly Item[] | null | undefined, make: (item: Item) => Promise<Made>) {
  return Promise.all((items ?? []).map(make));
}
