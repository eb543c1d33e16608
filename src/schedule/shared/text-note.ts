import type { JobNote } from '~/models/job-note';
import type { ScheduleWrites } from './schedule-writes';

/**
 * Changes the booking's note from `before`, its text when the person began, to `entered`. An empty text removes the
 * note. What others have written meanwhile stays above `entered`.
 */
export async function saveTextNote(
  writes: ScheduleWrites,
  booking_id: number,
  note: JobNote | undefined,
  { before, entered }: { before: string; entered: string },
): Promise<void> {
  const stored = note?.text ?? '';
  const isOthers = stored !== before;
  // Saves nothing if the note already ends with the text: only an earlier answer was lost.
  if (entered === before || entered === stored || (isOthers && stored.endsWith(`\n${entered}`))) return;
  const text = isOthers ? [stored, entered].filter(Boolean).join('\n') : entered;
  if (note && text) await writes.updateJobNote(note.id, { text });
  else if (note) await writes.deleteJobNote(note.id);
  else if (text) await writes.createJobNote({ booking_id, text });
}

export const textNotes = (notes: readonly JobNote[] | null | undefined): JobNote[] =>
  notes?.filter(({ type }) => type === 'text') ?? [];
