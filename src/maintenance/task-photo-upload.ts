import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { environment } from '~/core/environment/environment';
import { AttachmentService, PHOTOS } from '~/core/media/attachment-service';
import { CameraProvider } from '~/core/media/camera-provider';
import type { NewPhoto } from './shared/task-writes';

const FOLDER = 'issue-reports';

/** Uploads a photo: taken with the camera in the phone app, picked as a file elsewhere. */
@Injectable({ providedIn: 'root' })
export class TaskPhotoUpload {
  private readonly attachments = inject(AttachmentService);
  private readonly camera = inject(CameraProvider);

  /** Rejects with `PickCancelled` if no photo is picked, and with a message if it is neither PNG nor JPEG. */
  async addAttachment(): Promise<NewPhoto> {
    const { filename, fileKey } = Capacitor.isNativePlatform()
      ? await this.attachments.upload(await this.camera.getImg(), FOLDER)
      : await this.attachments.addAttachment(FOLDER, PHOTOS);
    return { photo_url: fileKey, description: filename };
  }
}

/** The address of a photo. The back end may send only the key of its upload. */
export function photoAddress({ photo_url }: { photo_url: string }): string {
  return /^(https?:|\/)/.test(photo_url) ? photo_url : environment.aws_s3_bucket_url + photo_url;
}
