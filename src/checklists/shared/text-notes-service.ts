import { Injectable, inject } from '@angular/core';
import { HttpClientService } from '~/core/http/http-client-service';
import type { TextNote } from '~/models/to-do-card';

/** Texts on a card of a checklist or on an item of a property. */
@Injectable({ providedIn: 'root' })
export class TextNotesService {
  private readonly http = inject(HttpClientService);

  async createTextNote(
    type: 'address_task_group' | 'room_object',
    object_id: number,
    body: string,
  ): Promise<TextNote> {
    const reply = await this.http.post<TextNote[] | { text_notes: TextNote[] } | TextNote>(
      'api/v1/customer/text-notes',
      {
        text_notes: [{ type, object_id, body }],
      },
    );
    const [note] = ['text_notes' in reply ? reply.text_notes : reply].flat();
    if (!note) throw new Error('Something went wrong. Please Try again');
    return note;
  }
}
