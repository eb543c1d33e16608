import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { AwsService, type FileOrigin } from '~/core/media/aws-service';
import { throwPickFailure } from '~/core/media/camera-provider';
import type { PhotoExif } from '~/core/media/photo-exif';
import { resizeImage } from '~/core/media/resize-image';
import { UtilService } from '~/core/util/util-service';
import type { JobMedia, MediaCategory, NewJobMedia } from '~/models/job-media';
import { withoutHeic } from '~/ui-kit/elements/file-upload/read-picked-media';

/**
 * Reads and stores the photos and videos from before and after a job. Uploading shows its progress, but saves nothing
 * yet: pass its result to `saveJobMedias`.
 */
@Injectable({ providedIn: 'root' })
export class JobMediasProvider {
  private readonly aws = inject(AwsService);
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  getJobMedias(jobIds: readonly number[]): QuerySource<JobMedia[]> {
    return {
      key: ['job-media', jobIds.join()],
      fetch: () => this.http.get(api`api/v1/customer/job-medias/?${{ job_ids: jobIds }}`),
    };
  }

  /** Resolves once the lists on the screen show the media. */
  async saveJobMedias(jobId: number, medias: readonly NewJobMedia[]): Promise<void> {
    await settleWrite(
      () => this.http.post('api/v1/customer/job-medias', { job_id: jobId, job_medias: medias }),
      () => this.haveArrived(jobId, medias),
    );
    await this.queries.refresh(['job-media']);
  }

  /** Compares the files' names, which are unique: the back end may have changed the addresses. */
  private async haveArrived(jobId: number, medias: readonly NewJobMedia[]): Promise<boolean> {
    const stored = await this.getJobMedias([jobId]).fetch();
    return medias.every(({ media_url }) => {
      const name = media_url.split('/').at(-1) ?? media_url;
      return stored.some((media) => media.media_url.includes(name));
    });
  }

  async deleteJobMedia(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/job-medias/${id}`);
    await this.queries.refresh(['job-media']);
  }

  /** Uploads a photo. `file` and `exif` only say when and where it was taken. */
  async saveBeforeAfterPhoto(
    dataUrl: string,
    jobId: number,
    category: MediaCategory,
    file?: FileOrigin,
    exif?: PhotoExif | null,
  ): Promise<NewJobMedia> {
    this.util.showInfo('Your photo(s) are being uploaded. This may take a while.');
    try {
      const photo = await resizeImage(withoutHeic(dataUrl));
      const { Location } = await this.aws.uploadImageToS3(photo, newKey(jobId, 'jpeg'), file, exif);
      this.util.showSuccess('Your photo(s) have been uploaded.');
      return { media_url: Location, media_format: 'photo', category };
    } catch (error) {
      this.util.showError('An error occurred while uploading your photo(s).');
      throw error;
    }
  }

  /** Uploads a video, given as its bytes or by its path on the phone. */
  async uploadAndSaveVideo(
    video: Blob | { path: string },
    jobId: number,
    category: MediaCategory,
    file?: FileOrigin,
    exif?: PhotoExif | null,
  ): Promise<NewJobMedia> {
    this.util.showInfo('Your video(s) are being uploaded. This may take a while.');
    try {
      const bytes = video instanceof Blob ? video : await readFromPhone(video.path);
      const upload = await this.aws.saveJobMediaToAws(bytes, 'video', newKey(jobId, 'mp4'), file, exif);
      if (!upload) throw new Error('The file could not be uploaded. Please try again.');
      this.util.showSuccess('Your video(s) have been uploaded.');
      return { media_url: upload.Location, media_format: 'video', category };
    } catch (error) {
      this.util.showError('An error occurred while uploading your video(s).');
      throw error;
    }
  }

  /** Records and uploads a video. Rejects with `PickCancelled` if the person closes the camera. */
  async takeBeforeAfterVideo(category: MediaCategory, jobId: number): Promise<NewJobMedia> {
    const { Camera } = await import('@capacitor/camera');
    const { uri, webPath } = await Camera.recordVideo({}).catch(throwPickFailure);
    return this.uploadAndSaveVideo({ path: uri ?? webPath ?? '' }, jobId, category);
  }
}

function newKey(jobId: number, ending: 'jpeg' | 'mp4'): string {
  const halves = Array.from(crypto.getRandomValues(new BigUint64Array(2)), (half) => half.toString(36));
  return `jobs/${jobId}/job-medias/${halves.join('')}.${ending}`;
}

async function readFromPhone(path: string): Promise<Blob> {
  return (await fetch(Capacitor.convertFileSrc(path))).blob();
}
