import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { AwsService, type UploadData, type UploadResult } from '~/core/media/aws-service';
import { generateUniqueId } from '~/core/window/generate-unique-id';
import type { PhotoNote } from '~/models/photo-note';
import type { AddressPhotoKind } from './address-photos';

/** A photo that lies in the object store, with what it is attached to. */
export interface NewPhotoNote extends Pick<PhotoNote, 'type' | 'object_id' | 'photo_url'> {
  s3_photo_url_key?: string;
  caption?: string | null;
}

/** The back end answers a creation in any of these forms. */
type CreatedNotes = PhotoNote[] | { photo_notes: PhotoNote[] } | PhotoNote;

/** Photos with captions in the object store and at the back end. Pages that edit several use `PhotoList`. */
@Injectable({ providedIn: 'root' })
export class PhotoNotesService {
  private readonly http = inject(HttpClientService);
  private readonly aws = inject(AwsService);
  private readonly queries = inject(QueryClient);

  /** `folder` says what the photo shows: "access", "item/12". */
  uploadPictureToS3(photo: UploadData, addressId: number, folder: string): Promise<UploadResult> {
    // A unique name: photos taken in the same moment must not replace each other.
    return this.aws.uploadImageToS3(photo, `${addressId}/${folder}/${generateUniqueId()}`);
  }

  /** Saves a photo of the property itself, by the `Key` of its upload. The caption follows through `photoCaption`. */
  async saveAddressPhotoNote(addressId: number, type: AddressPhotoKind, key: string): Promise<PhotoNote> {
    const body = { s3_photo_url_key: key, type };
    const note = await this.http.post<PhotoNote>(
      api`api/v1/customer/addresses/${addressId}/photo-notes`,
      body,
    );
    this.queries.invalidate(addressQueryKeys.all);
    return note;
  }

  /** Resolves with the notes in the order given. */
  async createPhotoNotes(notes: NewPhotoNote[]): Promise<PhotoNote[]> {
    const reply = await this.http.post<CreatedNotes>('api/v1/customer/photo-notes', { photo_notes: notes });
    this.queries.invalidate(addressQueryKeys.all);
    if (Array.isArray(reply)) return reply;
    return 'photo_notes' in reply ? reply.photo_notes : [reply];
  }

  async createPhotoNote(note: NewPhotoNote): Promise<PhotoNote> {
    const [created] = await this.createPhotoNotes([note]);
    if (!created) throw new Error('Something went wrong. Please Try again');
    return created;
  }

  async photoCaption(id: number, caption: string): Promise<void> {
    await this.http.put(api`api/v1/customer/photo-notes/${id}`, { caption });
    this.queries.invalidate(addressQueryKeys.all);
  }

  async deletePhotoNotes(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/photo-notes/${id}`);
    this.queries.invalidate(addressQueryKeys.all);
  }
}
