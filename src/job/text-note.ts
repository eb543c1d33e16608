import type { JobNote } from '~/models/job-note';
import type { ScheduleWrites } from '~/schedule/shared/schedule-writes';

/** Makes `text` the booking's note in place of `note`; without a text there is none afterwards. */
export async function saveTextNote(
  writes: ScheduleWrites,
  booking_id: number,
  note: JobNote | undefined,
  text: string,
): Promise<void> {
  if (note && text) await writes.updateJobNote(note.id, { text });
  else if (note) await writes.deleteJobNote(note.id);
  else if (text) await writes.createJobNote({ booking_id, text });
}

export const textNotes = (notes: readonly JobNote[] | null | undefined): JobNote[] =>
  notes?.filter(({ type }) => type === 'text') ?? [];
