/*
 * Merges the text notes and photo notes of an item into one list, oldest first, and offers it as a
 * query source with a key for each item. After a note is created, `show` writes it into the cached
 * list, which saves reading the item again.
 */
import { inject, Injectable } from '@angular/core';
import { TextNotesService } from '~/checklists/shared/text-notes-service';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { AwsService } from '~/core/media/aws-service';
import type { PickedFile } from '~/core/media/picked-file';
import type { Authored, RoomObject } from '~/models/room-object';
import { PhotoNotesService } from '~/properties/shared/photo-notes/photo-notes-service';

/**
 * The two kinds come from separate lists, so an `id` identifies a note only together with its
 * `type`.
 */
export interface ItemNote extends Authored {
  type: 'text' | 'photo';
  /** The text, or the address of the photo. */
  content: string;
  /** Set if the note was sent from this page: the answer does not name the author. */
  isJustSent?: boolean;
}

/**
 * Sorts the given array in place, so callers pass one they have just built.
 */
const oldestFirst = (notes: ItemNote[]) =>
  notes.sort((a, b) => Date.parse(a.created_at) - Date.parse(b.created_at));

/** The texts and photos that people keep with an item. */
@Injectable({ providedIn: 'root' })
export class ItemNotesService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly aws = inject(AwsService);
  private readonly textNotes = inject(TextNotesService);
  private readonly photoNotes = inject(PhotoNotesService);

  /**
   * Only describes the read; a request starts when `fetch` is called. That is why `show` can call
   * this just to get the key.
   */
  notes(itemId: number): QuerySource<ItemNote[]> {
    return {
      key: ['room-objects', 'notes', itemId],
      fetch: async () => {
        const item = await this.http.get<RoomObject>(
          api`api/v1/customer/room-objects/${itemId}?includes=text_notes,photo_notes`,
        );
        return oldestFirst([
          ...(item.text_notes ?? []).map((note): ItemNote => ({ ...note, type: 'text', content: note.body })),
          ...(item.photo_notes ?? []).map((note): ItemNote => ({
            ...note,
            type: 'photo',
            content: note.photo_url,
          })),
        ]);
      },
    };
  }

  async addText(itemId: number, text: string): Promise<void> {
    const { id, created_at, body } = await this.textNotes.createTextNote('room_object', itemId, text);
    this.show(itemId, { id, created_at, type: 'text', content: body });
  }

  async addPhoto(itemId: number, photo: PickedFile): Promise<void> {
    // The upload comes first because the note stores its address and key. If it fails, no note is
    // created.
    const upload = await this.aws.uploadImageToS3(photo, `room-object/${itemId}/${Date.now()}`);
    const { id, created_at, photo_url } = await this.photoNotes.createPhotoNote({
      type: 'room_object',
      object_id: itemId,
      photo_url: upload.Location,
      s3_photo_url_key: upload.Key,
    });
    this.show(itemId, { id, created_at, type: 'photo', content: photo_url });
  }

  /**
   * Takes out an entry with the same type and id first, so a note that a fresh read already
   * brought does not appear twice. If no list is cached, the key is invalidated instead, because a
   * list with only this note would pass for the complete one.
   */
  private show(itemId: number, note: ItemNote): void {
    const { key } = this.notes(itemId);
    const others = this.queries
      .get<ItemNote[]>(key)
      ?.filter(({ id, type }) => id !== note.id || type !== note.type);
    if (others) this.queries.set(key, oldestFirst([...others, { ...note, isJustSent: true }]));
    else this.queries.invalidate(key);
  }
}
