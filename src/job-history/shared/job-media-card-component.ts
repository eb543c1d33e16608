import { Component, computed, inject, input, signal } from '@angular/core';
import { MediaFactsComponent } from '~/checklists/shared/media-facts-component';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { CameraProvider } from '~/core/media/camera-provider';
import { PickCancelled } from '~/core/media/file-picker-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { JobMedia, MediaCategory, NewJobMedia } from '~/models/job-media';
import type { JobPro } from '~/models/job-pro';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FileUploadComponent } from '~/ui-kit/elements/file-upload/file-upload-component';
import type { PickedMedia } from '~/ui-kit/elements/file-upload/picked-media';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { VideoComponent } from '~/ui-kit/layout/video/video-component';
import { JobMediasProvider } from '../media/job-medias-provider';

const PHOTO_FAILURE = 'Error uploading photo. Please try again.';

/**
 * Shows, adds and removes the photos and videos from before or after a job.
 *
 *     <app-job-media-card [jobId]="job.id" category="before_job" [pros]="job.homekeepers" />
 */
@Component({
  selector: 'app-job-media-card',
  imports: [
    CardComponent,
    ErrorMessageComponent,
    FileUploadComponent,
    ImageComponent,
    LoadErrorComponent,
    LoaderComponent,
    MediaFactsComponent,
    PhotoNoteComponent,
    TextComponent,
    TranslatePipe,
    VideoComponent,
  ],
  templateUrl: './job-media-card-component.html',
  styleUrl: './job-media-card-component.scss',
  host: { role: 'region', '[attr.aria-label]': 'title()' },
})
export class JobMediaCardComponent {
  private readonly camera = inject(CameraProvider);
  private readonly confirmService = inject(ConfirmService);
  private readonly jobMediasProvider = inject(JobMediasProvider);
  private readonly util = inject(UtilService);

  readonly jobId = input.required<number>();
  readonly category = input.required<MediaCategory>();
  /** The job's pros. Their names replace "Pro" on their uploads. */
  readonly pros = input<readonly Pick<JobPro, 'id' | 'name'>[]>();
  /** Stands after "None Added": what the checklist asks for. */
  readonly emptyHint = input('');

  protected readonly isNativeMobile = this.util.isCordova();
  protected readonly title = computed(() =>
    translate(this.category() === 'before_job' ? 'Before Photos / Videos' : 'After Photos / Videos'),
  );
  protected readonly all = query(() => this.jobMediasProvider.getJobMedias([this.jobId()]));
  protected readonly medias = computed(() =>
    this.all.data()?.filter(({ category }) => category === this.category()),
  );
  /** The files that are being uploaded. */
  protected readonly arriving = signal<readonly Promise<NewJobMedia>[]>([]);
  protected readonly recordingFailure = signal('');

  protected uploadedBy({ uploaded_by_type, uploaded_by_id }: JobMedia): string {
    if (uploaded_by_type !== 'User') return translate('You');
    return this.pros()?.find(({ id }) => id === uploaded_by_id)?.name ?? translate('Pro');
  }

  protected uploadPhoto(items: PickedMedia[]): Promise<void> {
    const uploads = items.map(({ url, file, exif }) =>
      this.jobMediasProvider.saveBeforeAfterPhoto(url ?? '', this.jobId(), this.category(), file, exif),
    );
    return this.save(uploads).catch(() => this.util.showError(PHOTO_FAILURE));
  }

  protected uploadVideo(items: PickedMedia[]): Promise<void> {
    const uploads = items.flatMap(({ file }) =>
      file ? [this.jobMediasProvider.uploadAndSaveVideo(file, this.jobId(), this.category(), file)] : [],
    );
    return this.save(uploads).catch(() => this.util.showError('Error uploading video. Please try again.'));
  }

  protected async takePhoto(): Promise<void> {
    try {
      const { dataUrl } = await this.camera.getImg();
      if (dataUrl) await this.uploadPhoto([{ url: dataUrl }]);
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.util.showError(PHOTO_FAILURE);
    }
  }

  protected async takeVideo(): Promise<void> {
    this.recordingFailure.set('');
    try {
      await this.save([this.jobMediasProvider.takeBeforeAfterVideo(this.category(), this.jobId())]);
    } catch (error) {
      if (error instanceof PickCancelled) return;
      this.util.showError('Error taking video. Please try again.');
      this.recordingFailure.set(errorMessage(error));
    }
  }

  protected async removePhoto({ id, media_format }: JobMedia): Promise<void> {
    await this.confirmService.confirm({
      title: media_format === 'photo' ? 'Remove photo?' : 'Remove video?',
      backText: 'Go Back',
      confirmText: 'Remove',
      isDestructive: true,
      confirmAction: () =>
        this.jobMediasProvider
          .deleteJobMedia(id)
          .catch(() => this.util.showError('Error removing photo. Please try again.')),
    });
  }

  /** Saves all successful uploads in one request, then rejects if any upload has failed. */
  private async save(uploads: Promise<NewJobMedia>[]): Promise<void> {
    const jobId = this.jobId();
    const arrived: NewJobMedia[] = [];
    this.arriving.update((others) => [...others, ...uploads]);
    try {
      await Promise.allSettled(uploads.map(async (upload) => arrived.push(await upload)));
      if (arrived.length) await this.jobMediasProvider.saveJobMedias(jobId, arrived);
      await Promise.all(uploads);
    } finally {
      this.arriving.update((all) => all.filter((upload) => !uploads.includes(upload)));
    }
  }
}
