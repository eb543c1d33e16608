/*
 * Talks to the back end about feedback on a pro's part in a job and about app reviews. Reads are
 * returned as query sources for the caller to run, while writes go out at once. Both kinds of
 * feedback pass through `submit`, which marks the stored copies as outdated after a successful
 * write.
 */
import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type {
  AppReviewAttempt,
  AppReviewInformation,
  FeedbackType,
  JobFeedback,
} from '~/models/job-feedback';
import { type Answers, firstNameOf, type ProJobIds } from './job-feedback';
import type { ReviewPlatform } from './review-store';

/**
 * Reading, starting and submitting share this address and differ only in the HTTP method. Job 3
 * and part 5 give `api/v1/customer/cleanings/3/feedbacks/5`.
 */
const pathOf = ({ jobId, hkJobId }: ProJobIds) =>
  api`api/v1/customer/cleanings/${jobId}/feedbacks/${hkJobId}`;

/** Reads and sends the feedback on a pro's part in a job, and the invitation to review the application. */
@Injectable({ providedIn: 'root' })
export class FeedbackCleaningService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  getFeedbackForCleaning(jobId: number, hkJobId: number) {
    return this.getFeedback({ jobId, hkJobId });
  }

  getFeedback(proJob: ProJobIds): QuerySource<JobFeedback & { homekeeper: { firstName: string } }> {
    return {
      key: ['feedback', proJob.jobId, proJob.hkJobId],
      fetch: async () => {
        // The pro is taken out and put back with a `firstName`, so pages needn't split the name or
        // handle a missing one.
        const { homekeeper, ...feedback } = await this.http.get<JobFeedback>(pathOf(proJob));
        return { ...feedback, homekeeper: { ...homekeeper, firstName: firstNameOf(homekeeper) } };
      },
    };
  }

  /** Like `getFeedback`, but never a copy from before the page opened, which may lack the latest answers. */
  getFreshFeedback(proJob: ProJobIds): ReturnType<typeof this.getFeedback> {
    const source = this.getFeedback(proJob);
    // The longer key keeps this copy apart from the one of `getFeedback`: ['feedback', 3, 5]
    // becomes ['feedback', 3, 5, 'fresh']. With `keep` at 0 it isn't held for a later page.
    return { ...source, key: [...source.key, 'fresh'], keep: 0 };
  }

  startFeedback(jobId: number, hkJobId: number, type: FeedbackType): Promise<void> {
    return this.sendFeedback({ job_id: jobId, homekeeper_job_id: hkJobId, type });
  }

  /**
   * Posts to begin the feedback and invalidates nothing, unlike `submit`, which puts the content.
   */
  private async sendFeedback(start: { job_id: number; homekeeper_job_id: number; type: FeedbackType }) {
    await this.http.post(pathOf({ jobId: start.job_id, hkJobId: start.homekeeper_job_id }), start);
  }

  /**
   * Sends the text even if it is empty, so praise without a review is possible.
   */
  submitMorePositiveFeedback(proJob: ProJobIds, text: string): Promise<void> {
    return this.submit(proJob, {
      type: 'positive',
      job_id: proJob.jobId,
      homekeeper_job_id: proJob.hkJobId,
      to_dos: [],
      feedback: { type: 'positive', text },
      blacklist_homekeeper: false,
      replace_preferred_homekeeper: false,
    });
  }

  /** Pass `completed` with the last answers of a complaint. */
  async submitMoreNegativeFeedback(proJob: ProJobIds, answers: Answers, completed: true | null = null) {
    const feedback = { type: 'negative' };
    // `completed` stays null for answers given along the way, which keeps them apart from the
    // final ones.
    await this.submit(proJob, { homekeeper_job_id: proJob.hkJobId, feedback, answers, completed });
    // Comes after the write, so a failed submission leaves the stored pros alone. A block changes
    // what the lists of pros should show.
    if (answers['blacklist_hk']) this.queries.invalidate(['pros']);
  }

  getAppReviewData(platform: ReviewPlatform): Promise<AppReviewInformation> {
    return this.http.get(api`api/v1/customer/app-reviews/information?${{ platform }}`);
  }

  recordSawAppReviewLink(pageId: number, source: string, moment: Date): Promise<AppReviewAttempt> {
    // Returns the attempt, whose id is needed later by `recordClickedAppReviewLink`.
    return this.http.post('api/v1/customer/app-reviews', {
      app_review_page_id: pageId,
      source,
      prompted_at: moment.toISOString(),
    });
  }

  async recordClickedAppReviewLink(attemptId: number, moment: Date): Promise<void> {
    await this.http.put(api`api/v1/customer/app-reviews/${attemptId}`, {
      app_review_attempt_id: attemptId,
      review_at: moment.toISOString(),
    });
  }

  private async submit(proJob: ProJobIds, feedback: object): Promise<void> {
    await this.http.put(pathOf(proJob), feedback);
    // The feedback key stops at the job, so it isn't tied to one pro's part or to the fresh copy.
    // Jobs and the schedule are included because they may show whether feedback was given.
    this.queries.invalidate(['feedback', proJob.jobId], ['jobs'], ['schedule']);
  }
}
