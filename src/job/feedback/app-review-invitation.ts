import { Injectable, inject } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { FeedbackCleaningService } from './feedback-cleaning-service';
import { type ReviewPlatform, reviewStoreOf } from './review-store';

/** Invites a pleased customer to review the application, if the back end says that it is time. */
@Injectable({ providedIn: 'root' })
export class AppReviewInvitation {
  private readonly feedbackCleaning = inject(FeedbackCleaningService);
  private readonly util = inject(UtilService);

  /** Resolves once the invitation is answered, with false if there was none. Never rejects, because it is an extra. */
  async offer(): Promise<boolean> {
    const { platform, name } = reviewStoreOf(navigator.userAgent);
    const invitation = await this.prepare(platform).catch(() => null);
    if (!invitation) return false;

    const question = translate('Would you like to post a review on {name}?', { name });
    const answer = await this.util.showAlert('Post a Review', question, false, [
      { text: 'Cancel', role: 'cancel' },
      { text: 'Post', role: 'confirm' },
    ]);
    if (answer === 'confirm') {
      // Doesn't wait: browsers open a tab only right after a press.
      this.feedbackCleaning.recordClickedAppReviewLink(invitation.id, new Date()).catch(() => undefined);
      await this.util.openUrl(invitation.url).catch(() => undefined);
    } else {
      this.util.showSuccess('Thanks For Your Feedback!');
    }
    return true;
  }

  private async prepare(platform: ReviewPlatform) {
    const { ask_for_review, review_page: page } = await this.feedbackCleaning.getAppReviewData(platform);
    if (!ask_for_review) return null;
    const { id } = await this.feedbackCleaning.recordSawAppReviewLink(
      page.id,
      'client_app_loved_it',
      new Date(),
    );
    return { id, url: page.url };
  }
}
