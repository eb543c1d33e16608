import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ConciergeActionSuggestion } from '~/models/concierge-item';
import type { IssueReport, IssueReportAttachment, IssueStatus, IssueUrgency } from '~/models/issue-report';
import { ReportIssueService } from './report-issue-service';

export interface TaskFields {
  title: string;
  description: string;
  urgency: IssueUrgency;
  address_id: number;
  status: IssueStatus;
  issue_report_type_id: number;
  /** A picked day as "yyyy-MM-dd"; an unchanged day as the back end sent it. */
  due_date: string | null;
  assigned_to_concierge: boolean;
}

export type TaskChanges = Partial<TaskFields & { display_order: number | null; archived: boolean }>;

export interface NewPhoto {
  /** The key of the upload. */
  photo_url: string;
  description?: string;
  full_photo_url?: string;
}

export interface NewTask extends Partial<TaskFields> {
  homekeeper_job_id?: number | null;
  issue_report_photos: NewPhoto[];
}

/** Changes maintenance tasks. Each write resolves when the tasks on the screen show the change. */
@Injectable({ providedIn: 'root' })
export class TaskWrites {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly reports = inject(ReportIssueService);

  reportIssue(task: NewTask): Promise<IssueReport> {
    return this.write(this.http.post('api/v1/customer/issue-reports', task));
  }

  updateIssueReport(id: number, params: TaskChanges): Promise<IssueReport> {
    return this.write(this.http.put(api`api/v1/customer/issue-reports/${id}`, { params }));
  }

  resolveReportedIssue(id: number): Promise<unknown> {
    return this.write(this.http.post(api`api/v1/customer/issue-reports/${id}/resolve`, {}));
  }

  async deleteReportedIssue(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/issue-reports/${id}`);
    await this.queries.refresh(['issue-reports', 'list']);
  }

  createIssueReportActivityComment(issue_report_id: number, comment: string): Promise<unknown> {
    const entry = { issue_report_id, activity_type: 'comment', comment };
    return this.write(this.http.post('api/v1/customer/issue-report-activities', entry));
  }

  deleteIssueReportActivity(id: number): Promise<unknown> {
    return this.write(this.http.delete(api`api/v1/customer/issue-report-activities/${id}`));
  }

  /** Adds an uploaded photo. */
  async saveAttachment(issue_report_id: number, { photo_url, description }: NewPhoto): Promise<void> {
    const photo = { issue_report_id, photo_url, description };
    await settleWrite(
      () => this.http.post('api/v1/customer/issue-report-photos', photo),
      () => this.hasPhoto(issue_report_id, photo),
    );
    await this.queries.refresh(['issue-reports']);
  }

  deleteAttachment(photoId: number): Promise<unknown> {
    return this.write(this.http.delete(api`api/v1/customer/issue-report-photos/${photoId}`));
  }

  /** Gives a task exactly the photos `wanted`, when its creation is tried again. */
  async matchPhotos(taskId: number, wanted: readonly NewPhoto[]): Promise<void> {
    const { issue_report_photos: stored = [] } = await this.queries.fetch(this.reports.issueReport(taskId));
    for (const photo of stored) {
      if (!wanted.some((upload) => isOf(photo, upload))) await this.deleteAttachment(photo.id);
    }
    for (const upload of wanted) {
      if (!stored.some((photo) => isOf(photo, upload))) await this.saveAttachment(taskId, upload);
    }
  }

  /** Resolves with the id of the link. */
  async addIssueReportAttachment(link: IssueReportAttachment): Promise<number> {
    const answer = await this.write<{ attachment_id?: number; id: number }>(
      this.http.post('api/v1/customer/issue-report-attachments', link),
    );
    return answer.attachment_id ?? answer.id;
  }

  deleteIssueReportAttachment(attachmentId: number): Promise<unknown> {
    return this.write(this.http.delete(api`api/v1/customer/issue-report-attachments/${attachmentId}`));
  }

  async getActionSuggestions(issue_report_id: number): Promise<ConciergeActionSuggestion[]> {
    const { data } = await this.http.ask<{
      data: { concierge_action_suggestions: ConciergeActionSuggestion[] };
    }>('api/v1/customer/ai/trigger-feature', {
      feature: 'concierge_action_suggestion',
      data: { issue_report_id },
    });
    return data.concierge_action_suggestions;
  }

  private async hasPhoto(taskId: number, upload: NewPhoto): Promise<boolean> {
    const { issue_report_photos: photos } = await this.reports.issueReport(taskId).fetch();
    return !!photos?.some((photo) => isOf(photo, upload));
  }

  private async write<T>(request: Promise<T>): Promise<T> {
    const answer = await request;
    await this.queries.refresh(['issue-reports']);
    return answer;
  }
}

/** Compares by the upload's own key, which the back end may have made part of an address. */
const isOf = (photo: { photo_url: string }, upload: NewPhoto): boolean =>
  photo.photo_url.includes(upload.photo_url);
